import { $mAssetsPath } from '@/utils/assetsPath'
import { int, isOne, type Num } from '@/utils/values'
import type { ProductRow } from './types'

export interface RowPrice {
  now: Num
  /** before the price, such as "券后" */
  label?: string
  /** after the price: that dearer choices exist */
  more?: string
  /** for members with a card */
  isMember?: boolean
  /** what others pay (`isMember`), else the struck market price */
  before?: Num
}

/** A product's own price; nothing where the merchant quotes on request. */
export function plainPrice(row: ProductRow): RowPrice | undefined {
  if (int(row.is_close_price)) return undefined
  const { price, market_price: market } = row
  return { now: price, before: Number(market) > Number(price) ? market : undefined }
}

/** The price that the grid tells: what the product costs with this member's card or a coupon. */
export function rowPrice(row: ProductRow): RowPrice | undefined {
  const plain = plainPrice(row)
  if (!plain) return undefined
  const { price, more_price_text: more, member_discount_price: member = 0 } = row
  if (Number(member) > 0 && Number(member) < Number(price))
    return { now: member, isMember: true, before: price, more }
  const { coupon_after_money: after = 0, coupon_after_label: label } = row
  return Number(after) > 0 ? { ...plain, now: after, label, more } : { ...plain, more }
}

/** The badge of a card: the first that applies. */
export function badgeOf(row: ProductRow): string | undefined {
  const { distribution, presale, virtual, pinkage } = $mAssetsPath
  if (isOne(row.is_open_commission)) return distribution
  if (isOne(row.is_open_presell)) return presale
  if (isOne(row.is_virtual)) return virtual
  return isOne(row.shipping_type) ? pinkage : undefined
}

/** A count of sales, short enough for a card. */
export const filterTotalSales = (count: Num = 0) =>
  Number(count) > 10000 ? `${(Number(count) / 10000).toFixed(2)}w` : String(count)

/** How booked a day is, from free to busy. */
export const PLAN_MARKS = ['i-tabler-circle', 'i-tabler-circle-half-2', 'i-tabler-circle-filled']

/** The mark of a bookable product's day; a product without a schedule book has none to tell. */
export function planMark({ plan_book_id, plan_status_type }: ProductRow): string {
  if (!int(plan_book_id)) return 'i-tabler-info-circle'
  return PLAN_MARKS[Math.min(2, Math.max(0, int(plan_status_type?.type)))]
}
