import { readRoute, useStack, withQuery } from '@/kit'

/** A page to open. `route` may already contain a query, into which `query` is merged. */
export interface Route {
  route: string
  query?: object
}

/** Old paths that the server's links still use, and the pages that replaced them. */
export const MOVED: Record<string, string> = {
  '/pages/forums/detail': '/pages/article/articlepage/detail',
  '/pages/user/account/levelEquity': '/pages/user/account/level',
  '/pages/index/notice/notice': '/pages/public/notice/notice',
  '/pages/discover/add': '/pages/discover/person/add',
  '/pages/merchant/merchant/index': '/pages/marketing/merchant/index',
}

/** Normalises a route, so that the same page and query always give the same string. */
function write({ route, query }: Route): string {
  const asked = readRoute(route)
  return withQuery(MOVED[asked.path] ?? asked.path, { ...asked.query, ...query })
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
