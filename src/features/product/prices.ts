import { asRecord, fromCents, int, type Num, toCents } from '@/utils/values'
import type { Product, ProductMarketing, ProductRow, Sku } from './types'

/** The kind of purchase, which determines the price. */
export type BuyMode = 'buy_now' | 'discount' | 'group_buy' | 'wholesale' | 'bargain'

/**
 * Whether this kind of purchase can go into the cart. Groups and bargains are ordered separately.
 */
export const isCartMode = (mode: BuyMode = 'buy_now') => mode === 'buy_now' || mode === 'discount'

/** The terms of the campaign for which the product was requested. */
export const marketingOf = ({ marketing }: Product) => asRecord<ProductMarketing>(marketing)

/** The fields that identify a discount or flash sale to the checkout and the cart. */
export const saleFields = ({ marketing_type, marketing_id }: Product, mode: BuyMode) =>
  mode === 'discount' ? { marketing_type, marketing_id } : {}

/** The price of a SKU in a group. It can be 0.00, which stands for none if the product has no groups. */
export const groupPrice = ({ marketing_type }: Product, { wholesale_price }: Sku) =>
  marketing_type === 'wholesale' || Number(wholesale_price) > 0 ? wholesale_price : undefined

/** The price of a SKU before campaign discounts and member prices. */
export function skuPrice(product: Product, sku: Sku, mode: BuyMode = 'buy_now'): Num {
  if (Number(product.plus_buy_discount) > 0) return product.plus_buy_discount as Num
  return (mode === 'wholesale' ? groupPrice(product, sku) : undefined) ?? sku.price
}

/**
 * The price in cents after a discount. `discount` is the per cent that remains to be paid, and the
 * campaign decides on the rounding.
 */
function discountCents(price: Num, marketing: ProductMarketing): number {
  const { discount, decimal_reservation_number: decimals } = marketing
  if ((discount ?? '') === '') return toCents(price)
  const step = { 0: 100, 1: 10 }[Number.parseInt(String(decimals), 10)] ?? 1
  return Math.round((toCents(price) * Number(discount)) / 100 / step) * step
}

/** The price in the option sheet, which is this member's price for one piece. */
export function shownPrice(product: Product, price: Num, mode: BuyMode = 'buy_now'): string {
  if (Number(product.presell_price) > 0) return fromCents(toCents(product.presell_price))
  const marketing = marketingOf(product)
  let cents = toCents(price)
  if (mode === 'discount') cents = discountCents(price, marketing)
  // Without a step, `ladder` can also be an empty list.
  if (mode === 'group_buy') cents = toCents(marketing.ladder?.price ?? price)
  return fromCents(Math.round((cents * (100 - memberDiscount(product))) / 100))
}

/** The per cent that the member's card deducts. */
export const memberDiscount = ({ memberDiscount: off }: Product) =>
  Number(asRecord(off).discount) || 0

/**
 * The points that a piece costs, either in addition to money or, if `only` is set, instead of it.
 * `text` is empty if it costs none.
 */
export function pointPrice({ point_exchange_type, point_exchange }: Partial<ProductRow>) {
  const type = int(point_exchange_type)
  // Outside the points mall, a row may lack the amount. The checkout always shows it.
  const points = int(point_exchange) || ''
  if (type === 4) return { only: true, text: points ? `${points}积分` : '积分兑换' }
  return { only: false, text: type === 2 ? `+${points}积分` : '' }
}
