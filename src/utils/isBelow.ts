import { useStack } from '@/kit'
import type { Route } from './router'
import { asRecord, type Id, sameId } from './values'

/**
 * Whether this page lies directly below the current one. Going back to it keeps what was typed there,
 * and leaves no second copy on the stack.
 */
export function isBelow({ route, query }: Route) {
  const page = useStack().below.value
  const fields = Object.entries(asRecord<Record<string, Id>>(query))
  return page?.entry.path === route && fields.every(([name, id]) => sameId(page.query[name], id))
}
