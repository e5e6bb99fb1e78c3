import { readRoute, useStack, withQuery } from '@/kit'

/** A page to open: its path, or a whole route, and further query values. */
export interface Route {
  route: string
  query?: object
}

/** Addresses that links of the platform still use, and the pages that took their place. */
export const MOVED: Record<string, string> = {
  '/pages/forums/detail': '/pages/article/articlepage/detail',
  '/pages/user/account/levelEquity': '/pages/user/account/level',
  '/pages/index/notice/notice': '/pages/public/notice/notice',
  '/pages/discover/add': '/pages/discover/person/add',
  '/pages/merchant/merchant/index': '/pages/marketing/merchant/index',
}

/** Writes every route in one form, whatever form the caller or the server gave it. */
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
