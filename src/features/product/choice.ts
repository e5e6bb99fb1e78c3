import { int, isOne } from '@/utils/values'
import { allowsSpares } from './hire'
import { pointPrice } from './prices'
import type { Product, Sku } from './types'

/** The options chosen so far. */
export interface Draft {
  sku?: Sku
  /** the day and the label of the time part */
  planDate: string
  planTime: string
  /** the location of the member's event */
  location: string
  /** the kilometres of a hired car's trip, which may be 0; '' until the trip is measured */
  distance: number | string
}

/** The first option that is still missing, in the order of the sheet, or '' if none is. */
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

/** Whether a purchase needs more than a variant and a number: a day, a place or a trip. */
export const needsDetails = (product: Product) =>
  [product.is_plan, product.is_location_required, product.is_fleet].some(isOne)

/** The product for a sheet that asks for the variant only. */
export const withoutDetails = (product: Product): Product => ({
  ...product,
  is_plan: 0,
  is_location_required: 0,
  is_fleet: 0,
  is_table: 0,
})

/**
 * Whether a product can be put into the cart. Bookings, hired cars, banquets with spare tables, presales
 * and products for points cannot: a line of the cart holds no day, no trip and no spare tables.
 */
export const fitsCart = (product: Product) =>
  ![product.is_plan, product.is_fleet].some(isOne) &&
  !allowsSpares(product) &&
  !(Number(product.presell_price) > 0) &&
  !pointPrice(product).text

/** The maximum quantity. `most` applies if the product has no limit of its own. */
export function mostPieces(product: Product, sku: Sku | undefined, most = 0): number {
  const stock = int(sku?.stock ?? product.stock)
  return Math.min(int(product.max_buy) || most || stock, stock)
}
