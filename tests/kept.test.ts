/*
 * Follows things that belong to a member through several pages and checks who may still see or use
 * them: service codes, bookmarks and uploaded files. Tests change the platform either through its
 * own order rules or through the pages, and then open a page, often as somebody else, to see the
 * result. Two tables check the plain functions that read a code's remark and build the address of
 * a console.
 */
import { expect, test, vi } from 'vitest'
import { productVirtualVerificationVerify } from '@/api/member'
import { consoleAddress } from '@/features/console/address'
import { openObjectStore } from '@/features/file/objectStore'
import { accessOf } from '@/features/virtual/code'
import { $http } from '@/utils'
import { transport } from '@/utils/transport'
import { receiveMoney, refundLine } from '../platform/areas/orders/rules'
import { findOrRefuse } from '../platform/core'
import { go, open, page } from './app'
import { platform } from './setup'

const [SHOPPER, STAFF, GUEST] = ['13800000001', '13800000004', '13800000007']

test('a paid service issues codes that last for its pieces, and end with a refund', async () => {
  const { db } = platform
  const order = findOrRefuse(db.orders, 14)
  // The whole price is paid from outside and nothing from the balance. The codes are looked up
  // only after this step because the payment issues them.
  receiveMoney(db, order, { payer_id: 7, balance: 0, outside: order.pay }, '微信支付')
  const [rooms, suite] = db.virtualCodes.filter((each) => each.order_id === order.id)
  refundLine(db, order, order.lines[1])

  await open('/pages/staff/virtual/index', { as: STAFF })
  const writeOff = ({ code }: { code: string }) =>
    $http.post(productVirtualVerificationVerify, { code })
  await writeOff(rooms)
  await writeOff(rooms)
  // The code of the rooms is good for two uses, so the third attempt is the first to be refused.
  // The suite was never used, and its code is refused because of the refund.
  await expect(writeOff(rooms)).rejects.toThrow('该核销码已使用')
  await expect(writeOff(suite)).rejects.toThrow('该服务已退款')

  await open(`/pages/staff/virtual/detail?id=${rooms.id}`, { as: STAFF })
  expect(page.text()).toMatch(/已使用次数 ?2.*核销日期/)
  await open('/pages/user/virtual/index', { as: GUEST })
  await page.tap('已失效')
  expect(page.text()).toContain(order.lines[1].product_name)
  // Somebody without a right to the code reads that it does not exist, not that access is denied.
  await open(`/pages/staff/virtual/detail?id=${rooms.id}`, { as: SHOPPER })
  expect(page.text()).toContain('虚拟码不存在')
})

const cloud = { cloud_address: 'a', cloud_password: 'b' }
const download = { text_download_resources: 'c' }
// Cloud and download data together give three lines, the download alone gives one, and its copied
// text keeps the password label with nothing behind it. A remark that is no JSON gives no lines
// instead of an error, and a course gives none even for valid data.
test.each([
  ['shop', JSON.stringify({ ...cloud, ...download }), 3, '网盘地址：a 网盘密码：b'],
  ['shop', JSON.stringify(download), 1, '下载地址：c 解压密码：'],
  ['shop', 'no JSON', 0, ''],
  ['course', JSON.stringify(cloud), 0, ''],
])('the remark of a %s code, %s', (group, remark, lines, copy) => {
  const access = accessOf({ group, remark })
  expect([access.lines.length, access.copy]).toEqual([lines, copy])
})

test('a followed shop is swiped away, and the collected products stay', async () => {
  await open('/pages/user/collection/collection', { as: SHOPPER })
  await page.tap('店铺')
  await page.tap(page.all('[aria-label="删除"]')[0])
  const left = platform.db.collects.filter((each) => each.member_id === 1)
  // `toMatchObject` also compares the length of an array, so exactly one followed shop may be
  // left.
  expect(left.filter((each) => each.topic_type === 'merchant')).toMatchObject([{ topic_id: 4 }])
  await page.tap('商品')
  expect(page.all('[aria-label="删除"]')).toHaveLength(3)
})

test('a bookmark that is removed in the list above its product is gone there, too', async () => {
  const id = platform.db.collects.find((each) => each.member_id === 1)?.topic_id
  await open(`/pages/product/product?id=${id}`, { as: SHOPPER })
  expect(page.text()).toContain('已收藏')
  // Uses `go` and not `open`, because the product page must stay below the list for `page.back()`
  // to return to it.
  await go('/pages/user/collection/collection')
  // The buttons are collected once, before the first removal, so the loop does not depend on a
  // list that shrinks while it runs.
  for (const button of page.all('[aria-label="删除"]')) await page.tap(button)
  await page.back()
  expect(page.text()).not.toContain('已收藏')
  await page.tap('收藏')
  // Empties the bookmarks behind the page's back. The page still shows 已收藏, and a tap on it must
  // end without the bookmark although the platform no longer has one.
  platform.db.collects = []
  await page.tap('已收藏')
  expect(page.text()).not.toContain('已收藏')
})

test('the object store gets no member’s token and no key twice; a refusal is a failure', async () => {
  await open('/pages/user/file/index', { as: SHOPPER })
  const keys: unknown[] = []
  const { send } = transport
  const spy = vi.spyOn(transport, 'send').mockImplementation(async (request) => {
    // Only uploads carry a `FormData` body. Everything else goes on to the real `send`, which was
    // taken from `transport` before the spy replaced it.
    if (!(request.body instanceof FormData)) return send(request)
    expect(request.headers).toEqual({})
    const key = request.body.get('key')
    // `push` returns the new length, so the first two uploads get 1 and 2 and succeed, and the
    // third gets 3 and an error. The status is 200 each time, so the failure shows only in the
    // data.
    return { status: 200, data: keys.push(key) < 3 ? { key } : { error: 'bad token' } }
  })
  const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.now())
  // With the clock stopped and the first two random values both 0, neither time nor chance can
  // tell the two uploads apart. Their keys must differ all the same.
  const dice = vi.spyOn(Math, 'random').mockReturnValueOnce(0).mockReturnValueOnce(0)
  const { handleUploadFile } = openObjectStore()
  const upload = () => handleUploadFile(new File(['x'], 'a.png'), () => {})
  // Both uploads start before either has finished, which is when equal keys would be most likely.
  const [first, second] = await Promise.all([upload(), upload()])
  for (const each of [clock, dice]) each.mockRestore()
  expect(first).toMatch(/\/member1_imgDu_\d+_100\.jpg$/)
  expect(second).not.toBe(first)
  await expect(upload()).rejects.toThrow('网络错误')
  spy.mockRestore()
})

// An address must use https to be opened. One that merely begins with this page's own origin
// belongs to another host, so comparing the beginnings would not be enough.
test.each([
  ['https://office.example', 'https://office.example/a?token=t'],
  ['http://office.example', ''],
  [`${location.origin}.evil.example`, ''],
  ['', ''],
])('a console at "%s" is opened as "%s"', (site, address) => {
  expect(consoleAddress(site, '/a', { token: 't' })).toBe(address)
})
