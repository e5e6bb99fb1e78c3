/*
 * Guards the tables that the rest of the app looks things up in: the page registry and the server
 * paths. The registry's two forms are brought to one shape and compared, then its paths are
 * checked for duplicates and its tabs for matching pages. The path cases pair exports with the
 * same or a similar name from different modules, where a wrong import would still compile.
 */
import { expect, test } from 'vitest'
import * as content from '@/api/content'
import * as contract from '@/api/contract'
import * as member from '@/api/member'
import * as merchantCentre from '@/api/merchantCentre'
import * as merchants from '@/api/merchants'
import * as shop from '@/api/shop'
import { pageList, registry } from '@/pages'

test('both forms of the page registry tell the same', () => {
  const { pages, subPackages } = pageList()
  // Pages of a sub-package are listed relative to its root, so the root is put in front. The app
  // part of a style is spread last and wins over the general keys; disableSwipeBack is left out of
  // the comparison.
  const listed = [
    ...pages,
    ...subPackages.flatMap(({ root, pages }) =>
      pages.map(({ path, style }) => ({ path: `${root}/${path}`, style })),
    ),
  ].map(({ path, style: { app, disableSwipeBack, ...style } }) => ({
    path: `/${path}`,
    window: { ...style, ...app },
  }))
  expect(listed).toEqual(registry.pages.map(({ path, window }) => ({ path, window })))
})

test('a path opens one page, and every tab has its page', () => {
  const paths = registry.pages.map((page) => page.path)
  // Keeps a path only where it is not the first of its kind, so a failure names the duplicates.
  expect(paths.filter((path, i) => paths.indexOf(path) !== i)).toEqual([])
  const tabs = registry.pages.filter((page) => page.meta.isTabBar).map((page) => page.path)
  // The tab bar writes its paths without the leading slash. Both sides are sorted, as only
  // membership counts here.
  expect(tabs.sort()).toEqual(registry.tabBar.list.map((item) => `/${item.pagePath}`).sort())
})

test.each([
  ["the buyer's order", member.orderDetail, '/quon-shop/v1/member/'],
  ["the shop's view of an order", merchants.orderDetail, '/quon-shop/v1/merchant/'],
  ["the member's contracts", contract.contracts, '/quon-shop/v1/common/contract/'],
  ["the shop's contracts", shop.contracts, '/quon-shop/v1/product/contract/'],
  ["a shop's withdrawal", merchants.withdrawCreate, '/merchants/v1/'],
  ["a promoter's withdrawal", merchantCentre.withdrawCreate, '/quon-distribution/v1/'],
  ['a post', member.articleDetail, '/qv-article/article/detail'],
  ['an article', content.articleDetail, '/qv-article/article/view'],
])('%s is asked for at its own area of the server', (_, path, area) => {
  expect(path.startsWith(area)).toBe(true)
})
