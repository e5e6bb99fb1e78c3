import { useStack } from '@/kit'
import { $mRouter, asRecord, sameId } from '@/utils'
import type { Route } from '@/utils/router'

/** Both pages show a sheet of any kind. */
const SHEET_PAGES = ['/pages/staff/stock/odetail', '/pages/store/cook/odetail']

function isBelow({ route, query }: Route) {
  const page = useStack().below.value
  const paths = SHEET_PAGES.includes(route) ? SHEET_PAGES : [route]
  return !!page && paths.includes(page.entry.path) && sameId(page.query.id, asRecord(query).id)
}

/**
 * Closes a picker that has saved an existing sheet or order, and shows that record. The picker must
 * not stay open, because it would save whatever is picked next over the same record.
 */
export const showEdited = (to: Route) => (isBelow(to) ? $mRouter.back() : $mRouter.redirectTo(to))
