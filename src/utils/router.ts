import { readRoute, useStack, withQuery } from '@/kit'

/** A page to open. `route` may already contain a query, into which `query` is merged. */
export interface Route {
  route: string
  query?: object
}

/** Normalises a route, so that the same page and query always give the same string. */
function write({ route, query }: Route): string {
  const { path, query: own } = readRoute(route)
  return withQuery(path, { ...own, ...query })
}

export const $mRouter = {
  push: (to: Route) => useStack().push(write(to)),
  redirectTo: (to: Route) => useStack().redirectTo(write(to)),
  reLaunch: (to: Route) => useStack().reLaunch(write(to)),
  switchTab: (to: Route) => useStack().push(write(to)),
  back: () => useStack().back(),
  endDetour: (to: Route, isDetour: (path: string) => boolean) =>
    useStack().endDetour(write(to), isDetour),
}
