import { $mAssetsPath } from '@/utils/assetsPath'
import { int, isOne, type Num } from '@/utils/values'
import type { ProductRow } from './types'

/** The badge of a product card. The first one that applies is shown. */
export function badgeOf(row: ProductRow): string | undefined {
  const { distribution, presale, virtual, pinkage } = $mAssetsPath
  if (isOne(row.is_open_commission)) return distribution
  if (isOne(row.is_open_presell)) return presale
  if (isOne(row.is_virtual)) return virtual
  return isOne(row.shipping_type) ? pinkage : undefined
}

/** Shortens a number of sales for a card. */
export const filterTotalSales = (count?: Num | null) =>
  Number(count) > 10000 ? `${(Number(count) / 10000).toFixed(2)}w` : String(count || 0)

/** Icons for how busy a day is, from free to full. */
export const PLAN_MARKS = ['i-tabler-circle', 'i-tabler-circle-half-2', 'i-tabler-circle-filled']

/** The icon for a product's day, or an empty string if it has no schedule book. */
export function planMark({ plan_book_id, plan_status_type }: ProductRow): string {
  if (!int(plan_book_id)) return 'i-tabler-info-circle'
  return PLAN_MARKS[Math.min(2, Math.max(0, int(plan_status_type?.type)))]
}
