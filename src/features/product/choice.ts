import { int, isOne } from '@/utils/values'
import { pointPrice } from './prices'
import type { Product, Sku } from './types'

/** What was chosen so far. */
export interface Draft {
  sku?: Sku
  /** day and label of the time part */
  planDate: string
  planTime: string
  /** the member's event place */
  location: string
  /** kilometres of a hired car's way, which may be 0; '' as long as it wasn't measured */
  distance: number | string
}

/** What a choice still lacks, in the order in which the sheet asks for it; '' when it is whole. */
export function lacking(product: Product, draft: Draft): string {
  const { sku, planDate, planTime, location, distance } = draft
  const isPlan = isOne(product.is_plan)
  if (!sku) return '请选择规格'
  if (isPlan && !planDate) return '请选择使用日期'
  if (isOne(product.is_location_required) && !location) return '请输入举办地点'
  if (isPlan && !planTime) return '请选择时段'
  if (isOne(product.is_fleet) && distance === '') return '请选择出发地和目的地'
  return int(sku.stock) < 1 ? '库存不足' : ''
}

/** What is booked for a day, ordered ahead or paid with points is bought at once or not at all. */
export const fitsCart = (product: Product) =>
  !isOne(product.is_plan) && !(Number(product.presell_price) > 0) && !pointPrice(product).text

/** Most pieces that can be chosen; `most` holds where the product sets no limit of its own. */
export function mostPieces(product: Product, sku: Sku | undefined, most = 0): number {
  const stock = int(sku?.stock ?? product.stock)
  return Math.min(int(product.max_buy) || most || stock, stock)
}
