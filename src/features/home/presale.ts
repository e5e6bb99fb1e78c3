/** The price in tenths of the market price, as a badge. Without a market price it is "1.0折". */
export function discountBadge(price: unknown, marketPrice: unknown): string {
  const tenths = (Number(price) / Number(marketPrice)) * 10
  return `${(Number.isFinite(tenths) && tenths > 0 ? tenths : 1).toFixed(1)}折`
}
