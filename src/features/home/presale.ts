/** What is left of the price, in tenths; full price where there is nothing to compare with. */
export function discountBadge(price: unknown, marketPrice: unknown): string {
  const tenths = (Number(price) / Number(marketPrice)) * 10
  return `${(Number.isFinite(tenths) && tenths > 0 ? tenths : 1).toFixed(1)}折`
}
