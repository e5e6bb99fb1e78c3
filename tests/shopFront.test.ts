/*
 * Covers what visitors and owners see of a shop: its front, posts, site and shared links. `shown`
 * reads the page's content alone, while `page.text()` is used where a button or dialog counts too.
 * The native shell is replaced by a value that a test can change at any time.
 */
import { expect, test, vi } from 'vitest'
import { versionsIndex } from '@/api/common'
import { customIndexList } from '@/api/shop'
import { sharePicture } from '@/features/shop/shop'
import { storage } from '@/kit'
import { go, open, page, shows } from './app'
import { faults, platform, respondWith } from './setup'

/**
 * The mock's factory can run before ordinary constants of this module exist, so the object has to
 * be hoisted with it. The getter reads `shell` at each access, so later changes count.
 */
const phone = vi.hoisted(() => ({ shell: '' }))
vi.mock('@/kit/device/native', () => ({
  get nativeShell() {
    return phone.shell
  },
}))

const owner = '13800000003'
const shown = () => page.all('.page-content')[0].textContent ?? ''

test("a shop shows itself, also where the server hands out the platform's layout", async () => {
  // The request is repeated without its query. The platform therefore does not learn which shop is
  // meant and returns its own layout.
  faults.set(customIndexList, async () =>
    platform.fetch(new Request(`http://local/api${customIndexList}`)),
  )
  await open('/pages/store/index?mchid=6')
  expect(shown()).toContain('云裳礼服馆')
  expect(shown()).toContain('缎面拖尾主纱')
  expect(shown()).not.toContain('龙凤喜饼')
})

test('a shop whose layout fails to load shows its standard page, page by page', async () => {
  faults.set(customIndexList, () => Promise.reject(new TypeError('offline')))
  // One more product makes the shop's list longer than its first page, so this name may appear
  // only after scrolling.
  platform.db.products.push({ ...platform.db.products[36], id: 900, name: '第十一件' })
  await open('/pages/store/index?mchid=5')
  // The standard page steps in silently, without an error message.
  expect(page.toast()).toBe('')
  expect(shown()).not.toContain('第十一件')
  await page.scrollToEnd()
  expect(shown()).toContain('第十一件')
})

test.each([
  [1, owner, true],
  [5, owner, false],
  [1, undefined, false],
])('a link opens the posts of shop %i; for %s it offers to post: %s', async (id, as, mayPost) => {
  await open(`/pages/store/index?mchid=${id}&tab=-1`, { as })
  expect(page.text().includes('发布动态')).toBe(mayPost)
  expect(shown().includes('昨晚锦绣厅')).toBe(id === 1)
})

test.each([
  [owner, '/pages/merchant/agent/agent'],
  ['13800000001', '/pages/merchant/applyform'],
])("the owner's view leads %s to %s", async (as, path) => {
  await open('/pages/merchant/agent/agent', { as })
  expect(page.path).toBe(path)
})

test('the owner who comes back from an editor finds the change', async () => {
  await open('/pages/merchant/agent/agent', { as: owner })
  await page.tap('点击预览自己的首页')
  expect(page.query).toEqual({ mchid: '1' })
  // The change is made while the preview covers the owner's view, so that view has to load again
  // on return.
  platform.db.merchants[0].title = '锦绣新馆'
  await page.back()
  expect(shown()).toContain('锦绣新馆')
})

test("what the owner publishes stands in the shop's posts", async () => {
  await open('/pages/store/index?mchid=1&tab=-1', { as: owner })
  await page.tap('发布动态')
  await page.type('请输入内容...', '草坪今天开放参观')
  await page.tap('发布')
  await expect.poll(shown).toContain('草坪今天开放参观')
})

test.each([
  ['public/notice/detail?id=1', '3BXL'],
  ['store/category/category?mchid=1', '3BXL'],
  ['dating/list?cate_id=1', '3BXL'],
  // The registration decides itself between its link's code and an earlier one.
  ['public/register?type=1', undefined],
])('a shared link to %s remembers its promoter for the sign-in: %s', async (route, code) => {
  await open(`/pages/${route}&promo_code=3BXL`)
  expect(storage.get('promoCode')).toBe(code)
})

test("a shop's site keeps to its own products and announcements", async () => {
  await open('/pages/marketing/merchant/index?id=1')
  await page.tap('全部')
  expect(shown()).not.toContain('龙凤喜饼')
  await page.tap('首页')
  await page.tap('店铺公告')
  expect(shown()).not.toContain('国庆假期')
  await page.tap('查看详情')
  expect(page.text()).toContain('店铺公告 发布于')
})

// Only the width in a thumbnail instruction changes, here from 800 to 100. Another query stays as
// it is.
test.each([
  ['/a.png?imageMogr2/thumbnail/800x', '/a.png?imageMogr2/thumbnail/100x'],
  ['/a.png?v=2', '/a.png?v=2'],
])('the logo %s is shared as %s', (logo, shared) => expect(sharePicture(logo)).toBe(shared))

test('an update that the app needs is asked for on a shop front, too', async () => {
  respondWith(versionsIndex, { id: 9, version: '9.0.0', title: '新版本', is_forced: 1 })
  await open('/')
  // The first page opened without a shell, so the question about the update has to come from the
  // shop front.
  phone.shell = 'android'
  await go('/pages/store/index?mchid=1')
  await shows('新版本 9.0.0')
  // The update is forced, so the back button must not close the dialog.
  await page.back()
  expect(page.text()).toContain('立即更新')
})
