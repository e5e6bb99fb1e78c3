import { $mRouter, asRecord } from '@/utils'
import { isBelow } from '@/utils/isBelow'
import type { Route } from '@/utils/router'

/** Both pages show a sheet of any kind. */
const SHEET_PAGES = ['/pages/staff/stock/odetail', '/pages/store/cook/odetail']

/**
 * Closes a picker that has saved an existing sheet or order, and shows that record. The picker must
 * not stay open, because it would save whatever is picked next over the same record.
 */
export function showEdited(to: Route) {
  const paths = SHEET_PAGES.includes(to.route) ? SHEET_PAGES : [to.route]
  const { id } = asRecord(to.query)
  return paths.some((route) => isBelow({ route, query: { id } }))
    ? $mRouter.back()
    : $mRouter.redirectTo(to)
}
