/*
 * Checks how notices are routed, listed, deleted and marked as read. Apart from the route table,
 * which calls listedRoute directly, the tests open the notice page as one member and act on it by
 * taps. What the page and its tab badge then show is compared with the rows in
 * platform.db.notices. Seeding has to come before open(), since the page loads its list from those
 * rows.
 */
import { expect, test, vi } from 'vitest'
import { notifyIndex } from '@/api/member'
import { listedRoute } from '@/features/notices/routes'
import { tabBar, useStack } from '@/kit'
import { $http, $mStore } from '@/utils'
import type { Notice } from '../platform/areas/notices/samples'
import { open, page, settled } from './app'
import { faults, platform } from './setup'

const member = '13800000001'
const badge = () => tabBar.badges[3]

/**
 * Clones the first stored notice, so at least one must exist. Ids rise from 1, and fields are
 * spread last, so they win over the generated id and title.
 */
function fill(count: number, fields: Partial<Notice> = {}) {
  const [sample] = platform.db.notices
  platform.db.notices = Array.from({ length: count }, (_, at) => ({
    ...sample,
    id: at + 1,
    title: `第${at + 1}条`,
    ...fields,
  }))
}
const titles = () => page.all('.font-600').map((each) => each.textContent?.trim())

test.each([
  [{ target_type: 'order_consign', target_id: 7 }, '/pages/order/detail?id=7'],
  [{ target_type: 'coupon_give', target_id: 7 }, '/pages/user/coupon/coupon?type=1'],
  [
    { target_type: 'staff_plan_add', target_id: 7, paramsQuery: 'id=3&bid=2' },
    '/pages/staff/apply/plan/history?rid=7&id=3&bid=2',
  ],
  [{ target_type: 'something_new', target_id: 7 }, '/pages/index/index'],
  [
    { target_type: 'order_consign', action: 'custom', params: { url: '/pages/set/set' } },
    '/pages/set/set',
  ],
  [{ target_type: 'order_consign', action: 'custom', params: [] as [] }, ''],
])('a notice about %o leads to %s', (notice, route) => {
  expect(listedRoute(notice)).toBe(route)
})

test('no notice is lost when some are deleted before the list goes on', async () => {
  fill(23)
  await open('/pages/notify/notify', { as: member })
  expect(badge()).toBe('23')
  // The button is looked up again for each tap because the list changes after a deletion. Three
  // deletions move later rows forward, so asking for the next page by number alone would skip
  // some.
  for (let each = 0; each < 3; each++) await page.tap(page.all('[aria-label="删除"]')[0])
  expect(badge()).toBe('20')
  await page.scrollToEnd()
  await page.scrollToEnd()
  await page.scrollToEnd()
  expect(titles()).toEqual(platform.db.notices.map(({ title }) => title).reverse())
})

test('a deleted notice does not come back with an older response', async () => {
  fill(2, { is_read: true })
  await open('/pages/notify/notify', { as: member })
  // This answer is taken before the deletion and still holds both notices.
  const { data } = await $http.get(notifyIndex, { page: 1 })
  let arrive = () => {}
  const late = new Promise<void>((resolve) => {
    arrive = resolve
  })
  faults.set(notifyIndex, () => late.then(() => Response.json({ code: 200, data })))
  useStack().current.value?.emit('pullDown')
  // A plain click returns at once, while the refresh is still held back. The newest notice stands
  // first, so 第2条 goes.
  page.all('[aria-label="删除"]')[0].click()
  await vi.waitFor(() => expect(titles()).toEqual(['第1条']))
  arrive()
  await settled()
  expect(titles()).toEqual(['第1条'])
})

test('a notice is marked as read before it opens, or stays closed', async () => {
  fill(2, { action: 'custom', url: '/pages/set/set' })
  await open('/pages/notify/notify', { as: member })
  // With the read request failing, the tap must leave the page where it is.
  faults.set('/notify/read', async () => Response.error())
  await page.tap('第1条')
  expect(page.path).toBe('/pages/notify/notify')
  faults.clear()
  await page.tap('第1条')
  expect(page.path).toBe('/pages/set/set')
  expect(platform.db.notices.map(({ is_read }) => is_read)).toEqual([true, false])
  await page.back()
  // One of the two notices was opened, so one unread mark remains and the badge agrees.
  expect([page.all('[aria-label="未读"]').length, badge()]).toEqual([1, '1'])
})

test('after a sign-out nothing of the member is left on the tab', async () => {
  await open('/pages/notify/notify', { as: member })
  expect(page.text()).toContain('优惠券到账')
  $mStore.logout()
  await settled()
  expect(page.text()).not.toContain('优惠券到账')
  expect(page.text()).not.toContain('全部清空')
  expect(badge()).toBeUndefined()
})
