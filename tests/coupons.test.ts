/*
 * Drives the coupon and red packet pages as a shopper or a merchant and checks what the simulated
 * platform has stored afterwards. A typical test opens a page under one account, creates a coupon
 * type from a shared draft through the API, then receives, edits or spends it and reads the result
 * from the screen or from `platform.db`. Direct API calls act for the account that the latest
 * `open` signed in, so opening a page comes before them. The later tests replace the platform's
 * answers with sparse ones to see what the pages make of absent fields.
 */
import dayjs from 'dayjs'
import { expect, test, vi } from 'vitest'
import { couponList, couponReceive, myCouponList, orderProductVirtualView } from '@/api/member'
import { couponEditing } from '@/api/merchantCentre'
import { orderItemsCreate } from '@/api/shop'
import { withQuery } from '@/kit'
import { $http } from '@/utils'
import { findOrRefuse } from '../platform/core'
import { moneyOf, topUp } from './accounts'
import { declineResend, enter, holding, open, page } from './app'
import { inDays } from './days'
import { last } from './samples'
import { faults, platform } from './setup'

const [SHOPPER, OWNER] = ['13800000001', '13800000003']

/**
 * The numbers are strings here, while the stored type holds real numbers, as the checks on `count`
 * and `money` show. With two coupons in stock and one per member, a second try by the same member
 * meets the personal limit before the stock runs out.
 */
const draft = {
  title: '客房券',
  type: '1',
  money: '50',
  at_least: '100',
  count: '2',
  max_fetch: '1',
  get_start_time: `${inDays(-10)} 09:00`,
  get_end_time: `${inDays(100)} 09:00`,
  term_of_validity_type: '1',
  fixed_term: '7',
  is_public: '1',
  is_show: '0',
  status: '1',
  range_type: '2',
  product_ids: ['8', '9'],
}
const create = async (fields = {}) =>
  (await $http.post<{ id: number }>(couponEditing, { ...draft, ...fields })).data.id
const typeOf = (id: number) => platform.db.couponTypes.find((each) => each.id === id)
const card = (title: string) => holding('.coupon-card', title)
const nameOf = (id: number) => platform.db.products.find((each) => each.id === id)?.name ?? ''

test('a coupon for two products is received once, and both sides see it', async () => {
  await open('/pages/merchant/coupon/list', { as: OWNER })
  const id = await create()

  await open(`/pages/user/coupon/detail?id=${id}`, { as: SHOPPER })
  expect(page.text()).toMatch(new RegExp(`可领时间 ?${inDays(-10)} ~ ${inDays(100)}`))

  await open('/pages/user/coupon/list?merchant_id=1', { as: SHOPPER })
  // Both taps start before either has finished, so a double tap must not yield two coupons. Stock
  // would allow it, since `count` is 2. The count of 3 on the shopper's page further down would be
  // 4 if both had gone through.
  await Promise.all([page.tap(card('客房券')), page.tap(card('客房券'))])
  await page.tap(card('客房券'))
  expect(page.toast()).toBe('该优惠券不可领取')

  await open('/pages/user/coupon/coupon?type=1', { as: SHOPPER })
  expect(page.text()).toContain('可用 (3)')
  // The draft has a `fixed_term` of 7 that runs from the day of receipt, so a coupon received
  // today shows the date seven days ahead.
  expect(card('客房券').textContent).toContain(inDays(7))
  await page.tap('商品')
  for (const product of [8, 9]) expect(page.text()).toContain(nameOf(product))

  await open('/pages/merchant/coupon/use', { as: OWNER })
  expect(card('客房券').textContent).toContain('未使用')
  await page.tap('已使用')
  expect(page.text()).toContain('暂无数据')
})

test('the editor saves what the picker hands back, and issues more only once', async () => {
  await open('/pages/merchant/coupon/edit?type=add', { as: OWNER })
  await page.tap('部分商品')
  await page.tap('提交')
  expect(page.toast()).toBe('请选择参与商品')
  const id = await create({ product_ids: ['8'] })

  await open(`/pages/merchant/coupon/edit?type=edit&id=${id}`, { as: OWNER })
  await page.tap(page.all('.van-cell').pop() as HTMLElement)
  // Product 8 is already pressed because the type was created with it, so the first unpressed
  // entry is a different product. Two stored ids then prove that the picker returned the earlier
  // choice together with the new one.
  const [picked] = page.all('[aria-pressed="false"]')
  await page.tap(picked)
  await page.tap('确认')
  await page.tap('提交')
  expect(typeOf(id)?.product_ids).toHaveLength(2)

  await open(`/pages/merchant/coupon/edit?type=edit&id=${id}`, { as: OWNER })
  // Two inputs share this placeholder: the first shows what has been issued, the second takes what
  // is to be added. The draft's 2 plus 5 gives 7, whereas applying the addition twice would give
  // 12.
  const [issued, more] = page.all('[placeholder=数量]') as HTMLInputElement[]
  enter(more, '5')
  await declineResend('提交')
  expect(issued.value).toBe('7')
  expect(typeOf(id)?.count).toBe(7)
})

// Each row spoils one aspect of an otherwise valid draft, so the expected message can only come
// from that rule. A discount of 100 lies just outside the range of 1 to 99.
test.each([
  [{ product_ids: ['37'] }, '商品不存在'],
  [{ type: '2', discount: '100' }, '折扣率为1到99的整数'],
  [{ money: '-5' }, '面额必须是金额'],
  [{ get_end_time: '2019-01-01 09:00' }, '结束时间必须晚于开始时间'],
])('a coupon type with %o is refused', async (fields, reason) => {
  await open('/pages/merchant/coupon/list', { as: OWNER })
  await expect(create(fields)).rejects.toThrow(reason)
})

test('a coupon that somebody holds cannot be made worse', async () => {
  await open('/pages/merchant/coupon/list', { as: OWNER })
  const id = await create()
  await $http.post(couponReceive, { id })
  // Sends the complete draft again with the given changes. Dropping product 9 takes something from
  // a holder and is refused, while raising the value from 50 to 60 is accepted.
  const change = (fields: object) =>
    $http.put(withQuery(couponEditing, { id }), { ...draft, ...fields })
  await expect(change({ product_ids: ['8'] })).rejects.toThrow('已有会员领取')
  await change({ money: '60' })
  expect(typeOf(id)?.money).toBe(60)
})

test('the daily cap counts all members, and ends at midnight', async () => {
  await open('/pages/merchant/coupon/list', { as: OWNER })
  const id = await create({ max_day_fetch: '1' })
  await $http.post(couponReceive, { id })

  await open('/pages/user/coupon/list', { as: SHOPPER })
  // The shopper holds none of these coupons and one of the two is still in stock, so only the
  // daily cap, used up by the owner, can refuse this.
  await expect($http.post(couponReceive, { id })).rejects.toThrow('今日已领完')
  const [first] = platform.db.coupons.filter(({ type_id }) => type_id === id)
  // `fetch_time` counts seconds, so this moves the owner's receipt to 23:59:59 yesterday. It then
  // no longer counts towards today's cap of 1, and the same request succeeds.
  first.fetch_time = dayjs().startOf('day').unix() - 1
  await $http.post(couponReceive, { id })
})

test('a coupon for one day is spent at any time of it, once, on its products', async () => {
  await open('/pages/merchant/coupon/list', { as: OWNER })
  // Start and end are both midnight at the beginning of today. The end therefore has to stand for
  // the whole day, or the coupon would have expired before it could be spent.
  const today = dayjs().format('YYYY-MM-DD 00:00')
  const id = await create({
    term_of_validity_type: '0',
    start_time: today,
    end_time: today,
    get_end_time: dayjs().format('YYYY-MM-DD 23:59'),
  })
  await open('/pages/user/coupon/list', { as: SHOPPER })
  await page.tap(card('客房券'))
  const coupon_id = platform.db.coupons.find(({ type_id }) => type_id === id)?.id
  const buy = (sku_id: number, num = 1) => {
    // The planned day is 40 days ahead although the coupon is valid today only, so its validity is
    // judged by the day of the purchase.
    const data = { sku_id, num, plan: inDays(40), ampm: '晚宴' }
    const item = { type: 'buy_now', data, address_id: 1, coupon_id }
    return $http.post(orderItemsCreate, { items: JSON.stringify([{ merchant_id: 1, item }]) })
  }
  await expect(buy(100)).rejects.toThrow('优惠券不可用')
  await buy(900)
  expect(last(platform.db.orders).pay).toBe(75000)
  // The previous order has spent the coupon, so a further order for the same article cannot use
  // it.
  await expect(buy(900, 2)).rejects.toThrow('优惠券不可用')
})

test('clearing expired coupons does not make them available again', async () => {
  await open('/pages/user/coupon/coupon?type=3', { as: SHOPPER })
  await page.tap('清空失效优惠券')
  await page.tap('确定')
  await expect.poll(page.text).toContain('暂无优惠券')
  // The cleared coupon is gone from the list but still counts as received, so the limit of one per
  // member holds.
  await expect($http.post(couponReceive, { id: 3 })).rejects.toThrow('每人限领1张')
})

test('a red packet is paid once, from the balance as it is after topping up', async () => {
  const owner = findOrRefuse(platform.db.members, 3)
  topUp(owner, 50)
  await open('/pages/merchant/redpack/edit?type=add', { as: OWNER })
  await page.type('红包名称', '开业')
  await page.type('红包金额', '2')
  for (const choice of ['100元', '百年好合', '提交']) await page.tap(choice)
  expect(page.toast()).toBe('您的余额不足')

  await page.tap('去充值')
  // This adds to the 50 already there, making 250. One packet of 100 leaves 150, and a second
  // payment would leave 50. The editor was opened before the top-up, so it has to take up the new
  // balance after the return.
  topUp(owner, 200)
  await page.back()
  await declineResend('提交')
  expect(page.text()).toContain('当前余额:150.00元')
  expect(moneyOf(owner)).toBe(150)
})

/**
 * Makes the platform answer `url` with a successful response around `data`. Set it before opening
 * a page that loads from there.
 */
const answer = (url: string, data: unknown) =>
  faults.set(url, async () => Response.json({ code: 200, message: '', data }))

test('an edit sends no field that the coupon type came without', async () => {
  // The same address serves loading and saving, so this one answer covers both. The product list
  // in `options` deliberately differs from the one in `model`, and the one in `options` is what
  // gets sent.
  const { max_fetch: _, status: __, is_show: ___, ...model } = draft
  answer(couponEditing, { model, options: { isNew: 0, product_ids: ['8'] } })
  const put = vi.spyOn($http, 'put')
  await open('/pages/merchant/coupon/edit?type=edit&id=1', { as: OWNER })
  await page.type('名称', '套房券')
  await page.tap('提交')
  // `toEqual` ignores keys whose value is undefined, but a default filled in for `max_fetch`,
  // `status` or `is_show` would fail here.
  expect(put.mock.lastCall?.[1]).toEqual({ ...model, title: '套房券', product_ids: ['8'] })
  put.mockRestore()
})

test.each([
  ['/pages/user/coupon/list', couponList, { models: [{ id: 1, type: '1' }] }, '立即领取'],
  ['/pages/user/coupon/coupon', myCouponList, { models: [{ id: 1, title: '喜糖券' }] }, '喜糖券'],
  ['/pages/user/virtual/detail?id=1', orderProductVirtualView, [], '虚拟码不存在'],
])('%s reads a sparse response', async (route, url, data, text) => {
  answer(url, data)
  await open(route, { as: SHOPPER })
  expect(page.text()).toContain(text)
})

// The string '0' is truthy in JavaScript, so a plain truth test on `cardUsable` would wrongly hand
// out the coupon in the second row.
test.each([
  [undefined, false],
  ['0', false],
  [2, true],
  [true, true],
])("a members' coupon is given with cardUsable %s: %s", async (cardUsable, isGiven) => {
  answer(couponList, {
    models: [{ id: 1, type: '1', is_vip_only: '1' }],
    memberInfo: { cardUsable },
  })
  answer(couponReceive, null)
  await open('/pages/user/coupon/list', { as: SHOPPER })
  await page.tap('立即领取')
  expect(page.toast()).toBe(isGiven ? '领取成功' : '会员专用，请成为会员')
})
