import { asRecord, fromCents, int, type Num, toCents } from '@/utils/values'
import type { Product, ProductMarketing, ProductRow, Sku } from './types'

/** The way of buying, which decides the price. */
export type BuyMode = 'buy_now' | 'discount' | 'group_buy' | 'wholesale' | 'bargain'

/** Only single prices go into the cart: groups and bargains are ordered by themselves. */
export const isCartMode = (mode: BuyMode = 'buy_now') => mode === 'buy_now' || mode === 'discount'

/** The terms of the campaign that the product was asked for. */
export const marketingOf = ({ marketing }: Product) => asRecord<ProductMarketing>(marketing)

/** The fields by which checkout and cart are told of a discount or a flash sale. */
export const saleFields = ({ marketing_type, marketing_id }: Product, mode: BuyMode) =>
  mode === 'discount' ? { marketing_type, marketing_id } : {}

/** What a SKU costs before campaigns and member prices. */
export function skuPrice(product: Product, sku: Sku, mode: BuyMode = 'buy_now'): Num {
  if (Number(product.plus_buy_discount) > 0) return product.plus_buy_discount as Num
  return mode === 'wholesale' && Number(sku.wholesale_price) > 0
    ? (sku.wholesale_price as Num)
    : sku.price
}

/** Cents of a price of which `discount` per cent are paid, rounded as the campaign says. */
function discountCents(price: Num, marketing: ProductMarketing): number {
  const { discount, decimal_reservation_number: decimals } = marketing
  if (!Number(discount)) return toCents(price)
  const step = { 0: 100, 1: 10 }[Number.parseInt(String(decimals), 10)] ?? 1
  return Math.round((toCents(price) * Number(discount)) / 100 / step) * step
}

/** The price on the sheet: what this member pays for one piece of the SKU. */
export function shownPrice(product: Product, price: Num, mode: BuyMode = 'buy_now'): string {
  if (Number(product.presell_price) > 0) return fromCents(toCents(product.presell_price))
  const marketing = marketingOf(product)
  let cents = toCents(price)
  if (mode === 'discount') cents = discountCents(price, marketing)
  if (mode === 'group_buy' && marketing.ladder) cents = toCents(marketing.ladder.price)
  return fromCents(Math.round((cents * (100 - memberDiscount(product))) / 100))
}

/** Per cent that the member's card takes off. */
export const memberDiscount = ({ memberDiscount: off }: Product) =>
  Number(asRecord(off).discount) || 0

/** The points that a piece costs beside its money, or (`only`) in place of it; no `text` for none. */
export function pointPrice({ point_exchange_type, point_exchange }: Partial<ProductRow>) {
  const type = int(point_exchange_type)
  // Only the rows of the points mall are sure to name the amount. Checkout always does.
  const points = int(point_exchange) || ''
  if (type === 4) return { only: true, text: points ? `${points}积分` : '积分兑换' }
  return { only: false, text: type === 2 ? `+${points}积分` : '' }
}
