import { type FleetInfo, mostSpareTables, withFees } from '@/features/product/hire'
import { loadProduct } from '@/features/product/useOptionSheet'
import { $mHelper, type Id, int } from '@/utils'
import { readData, readHandOff } from './handOff'

/**
 * The items of a prepared order for the number that staff have agreed. The fees of a hired car and the
 * possible spare tables depend on it.
 */
export async function forNumber(params: unknown, terms: { num: number; product_id: Id }) {
  const [first, ...others] = readHandOff(params)
  const data = readData(first?.item.data)
  if (!data.sku_id) return params
  const trip = data.fleet_info as FleetInfo | undefined
  const spare = int(data.table)
  const product = trip || spare ? await loadProduct({ id: terms.product_id }) : undefined
  const { num } = terms
  const next: Record<string, unknown> = { ...data, num }
  if (product && trip) next.fleet_info = withFees(product, trip, num)
  if (product && spare) {
    const table = Math.min(spare, mostSpareTables(product, num))
    if (table < spare) $mHelper.toast(`${num}桌最多备${table}桌，备桌数已改`)
    next.table = table
  }
  return [{ ...first, item: { ...first.item, data: next } }, ...others]
}
