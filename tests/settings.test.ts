/*
 * Covers the settings pages: cache, sign-out, push switches, closing the account, texts, feedback,
 * reports and invoice titles. Most tests open a page as the same shopper, act on it, and then look
 * at local storage, `$mStore` or the platform's rows. Where a request has to fail or wait, an
 * entry in `faults` answers it, and clearing the entries brings the platform back within the same
 * test.
 */
import { expect, test, vi } from 'vitest'
import { keepFleetInfo, readFleetInfo } from '@/features/product/hire'
import { storage, useStack } from '@/kit'
import { pickImages } from '@/kit/device/media'
import { $mStore } from '@/utils'
import { isInDoubt, markSent } from '@/utils/sentMarks'
import { themeList } from '@/utils/themes'
import { open, page } from './app'
import { faults, platform, respondWith } from './setup'

// Only `pickImages` is replaced, and the rest of the module stays real. Vitest moves this call
// above the imports, so the pages get the replacement as well.
vi.mock('@/kit/device/media', async (original) => ({
  ...(await original<object>()),
  pickImages: vi.fn(),
}))

const shopper = '13800000001'
/**
 * The HTTP status is 200 and only the `code` in the body refuses. As a function it makes a new
 * response for each request, because a body can be read only once.
 */
const refusal = () => Promise.resolve(Response.json({ code: 400, message: '稍后再试', data: null }))

test('clearing the cache keeps the newest member record, the theme and payments in doubt', async () => {
  await open('/pages/set/set', { as: shopper })
  // This name is set only in the store, so a record fetched at sign-in would not have it.
  $mStore.setUserInfo({ ...$mStore.userInfo, nickname: '新名字' })
  $mStore.setThemeColor(themeList[2])
  storage.set('localIndexCacheData', { rows: [] })
  markSent('pay')
  const token = $mStore.accessToken

  await page.tap('清除缓存')
  await page.tap('确定')

  // Only the cached page data goes. The sign-in, the member record, the theme and the mark of an
  // unclear payment have to survive.
  expect(storage.get('localIndexCacheData')).toBeUndefined()
  expect(storage.get('accessToken')).toBe(token)
  expect(storage.get('userInfo')).toMatchObject({ nickname: '新名字' })
  expect(storage.get('themeColor')).toMatchObject({ name: themeList[2].name })
  expect(isInDoubt('pay')).toBe(true)
})

test('who signs out leaves nothing of theirs on the phone', async () => {
  await open('/pages/set/set', { as: shopper })
  keepFleetInfo({ ...readFleetInfo(), address_from_details: '湖南路16号' })
  await page.tap('退出登录')
  await page.tap('确定')
  await vi.waitFor(() => expect(page.path).toBe('/pages/profile/profile'))
  // All values are searched, whatever their key, for the street, the name and the number of the
  // member.
  const kept = Object.keys(localStorage).map((key) => localStorage.getItem(key))
  expect(kept.join()).not.toMatch(/湖南路|晓雨|13800000001/)
})

test('the back button refuses what a dialog asks, then leaves the page', async () => {
  await open('/pages/set/set', { as: shopper })
  storage.set('localIndexCacheData', { rows: [] })
  await page.tap('清除缓存')
  // The dialog has to be open before the back button is used, or the first `back` would already
  // leave the page.
  await vi.waitFor(() => expect(page.text()).toContain('确定要清除缓存吗'))
  await page.back()
  expect([page.path, storage.get('localIndexCacheData')]).toEqual(['/pages/set/set', { rows: [] }])
  await page.back()
  expect(page.path).toBe('/pages/index/index')
})

test('a push switch stands where the platform has it', async () => {
  // `push` is the object inside the member's row, so it shows what the platform has stored at any
  // moment.
  const { push } = platform.db.members[0]
  await open('/pages/set/set', { as: shopper })
  const [, targeted] = page.all('.van-switch')
  const isOn = () => targeted.getAttribute('aria-checked') === 'true'

  faults.set('up-config', refusal)
  await page.tap(targeted)
  // After a refusal the switch has to return to off, in line with the stored 0.
  expect([isOn(), push.recommand, page.toast()]).toEqual([false, 0, '稍后再试'])
  faults.clear()
  await page.tap(targeted)
  // `push.all` is checked as well, because saving one switch must not turn off the other.
  expect([isOn(), push.recommand, push.all]).toEqual([true, 1, 1])
})

test('closing the account signs out only when the platform has taken the wish', async () => {
  await open('/pages/set/set', { as: shopper })
  const close = async () => {
    await page.tap('注销账号')
    await page.tap('确定')
  }
  faults.set('opinion/create', refusal)
  await close()
  // The refused wish must leave the member signed in, so that they can try again, as the second
  // `close` does.
  expect($mStore.hasLogin).toBe(true)
  faults.clear()
  await close()
  expect([$mStore.hasLogin, page.path]).toEqual([false, '/pages/profile/profile'])
  expect(platform.db.opinions.at(-1)).toMatchObject({ member_id: 1, contact_way: shopper })
})

/**
 * One address can ask for several fields, joined by commas. The same three give a text to the shop
 * owner and none to a visitor.
 */
const copyright = 'copyright_companyname,copyright_desc,copyright_url'
test.each([
  ['an agreement by its setting', '', 'protocol_privacy', '我们收集的信息'],
  ['the rights of the own shop', '13800000003', copyright, '版权所有'],
  ['nothing for a visitor', '', copyright, '暂无说明'],
])('the text page shows %s', async (_, as, field, text) => {
  await open(`/pages/set/about/detail?field=${field}&title=说明`, { as })
  await vi.waitFor(() => expect(page.text()).toContain(text))
})

test('feedback waits for its pictures and keeps the order of choice', async () => {
  const files = ['one', 'two'].map((name) => ({
    path: `blob:${name}`,
    file: new File([name], name),
    size: 3,
    name,
  }))
  vi.mocked(pickImages).mockResolvedValue(files)
  // Each upload leaves its `resolve` here, in the order in which the uploads began, so the test
  // decides when each one ends.
  const uploads: ((url: string) => void)[] = []
  faults.set('file/images', async () => {
    const url = await new Promise<string>((resolve) => uploads.push(resolve))
    return Response.json({ code: 200, message: 'OK', data: { url } })
  })

  await open('/pages/set/feedback/feedback', { as: shopper })
  await page.type('请详细描述', '日历打不开')
  // There is no `await` yet, because the tap cannot finish before the uploads do.
  const sending = page.tap(page.all('[aria-label="添加图片"]')[0])
  await vi.waitFor(() => expect(uploads).toHaveLength(2))
  // The second picture arrives first, and the form is sent while the first is still on its way.
  // The covers must nevertheless follow the order of choice, and the feedback must not leave
  // without `/one.jpg`.
  uploads[1]('/two.jpg')
  page.all('form')[0].dispatchEvent(new Event('submit', { cancelable: true }))
  uploads[0]('/one.jpg')
  await sending

  expect(platform.db.opinions.at(-1)).toMatchObject({
    content: '日历打不开',
    covers: ['/one.jpg', '/two.jpg'],
  })
  expect(page.path).not.toBe('/pages/set/feedback/feedback')
})

test.each(['7', 1])(
  'a report marks and sends the type %j that the platform offers',
  async (value) => {
    respondWith('opinion/type', { type: [{ value, name: '虚假信息' }] })
    await open('/pages/set/report/report?mode=1&id=3&title=某人', { as: shopper })
    // Nothing was tapped so far, so the page has to mark the offered type by itself, whether its
    // value is text or a number.
    expect(page.all('[aria-checked="true"]')).toHaveLength(1)
    await page.tap('提交')
    expect(platform.db.reports.at(-1)).toMatchObject({ type: String(value), mode: 1, mode_id: 3 })
  },
)

test('an invoice title is added, held without being picked, then handed to the page below', async () => {
  await open('/pages/set/invoice/invoice?source=1', { as: shopper })
  // Stands for what the page below exposes, so the test can see which title is handed over.
  const below = { invoiceItem: null }
  const opener = useStack().below.value
  if (opener) opener.exposed.value = below

  await page.tap('新增发票')
  await page.tap('公司')
  await page.type('发票抬头', '锦绣文化')
  await page.tap('提交')
  expect(page.toast()).toBe('发票税号不能为空')
  await page.type('发票税号', '91440300MA5D')
  await page.tap('提交')
  const titles = () => platform.db.invoices.filter((each) => each.title === '锦绣文化')
  expect(titles()).toMatchObject([{ type: 1, duty_paragraph: '91440300MA5D' }])

  const row = page.all('button').find((each) => each.textContent?.includes('锦绣文化')) as Element
  // A press without a release counts as a long one, and this opens the question about deleting.
  row.dispatchEvent(new Event('pointerdown'))
  await vi.waitFor(() => expect(page.text()).toContain('确定要删除该发票吗'))
  // The tap that ends the long press must not pick the title. Only the separate tap further down
  // hands it over and returns to the opener.
  await page.tap(row)
  expect(below.invoiceItem).toBeNull()
  await page.tap('取消')
  expect(titles()).toHaveLength(1)

  await page.tap(row)
  expect(below.invoiceItem).toMatchObject({ title: '锦绣文化', type: 1 })
  expect(useStack().current.value).toBe(opener)
})
