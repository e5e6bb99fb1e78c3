import { $mAssetsPath } from '@/utils/assetsPath'
import { int, isOne, type Num } from '@/utils/values'
import type { ProductRow } from './types'

/** The badge of a card: the first that applies. */
export function badgeOf(row: ProductRow): string | undefined {
  const { distribution, presale, virtual, pinkage } = $mAssetsPath
  if (isOne(row.is_open_commission)) return distribution
  if (isOne(row.is_open_presell)) return presale
  if (isOne(row.is_virtual)) return virtual
  return isOne(row.shipping_type) ? pinkage : undefined
}

/** A count of sales, short enough for a card. */
export const filterTotalSales = (count?: Num | null) =>
  Number(count) > 10000 ? `${(Number(count) / 10000).toFixed(2)}w` : String(count || 0)

/** How booked a day is, from free to busy. */
export const PLAN_MARKS = ['i-tabler-circle', 'i-tabler-circle-half-2', 'i-tabler-circle-filled']

/** The mark of a bookable product's day; a product without a schedule book has none to tell. */
export function planMark({ plan_book_id, plan_status_type }: ProductRow): string {
  if (!int(plan_book_id)) return 'i-tabler-info-circle'
  return PLAN_MARKS[Math.min(2, Math.max(0, int(plan_status_type?.type)))]
}
