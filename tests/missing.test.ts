/*
 * Opens pages with answers that lack a record, and checks that they show the rest, or else an
 * error with a retry that works.
 */
import { expect, test, vi } from 'vitest'
import { matchmakerEdit } from '@/api/dating'
import { memberInfo, myCouponList, notifyIndex } from '@/api/member'
import { distributionMemberIndex } from '@/api/promoter'
import { orderProductExpressDetails, productCateCustom } from '@/api/shop'
import { open, page, shows } from './app'
import { faults, respondWith } from './setup'

const SHOPPER = '13800000001'
const cate = { id: 1, title: '婚宴酒店' }
const coupon = { id: 1, title: '满减券', type: 1, money: '5.00', at_least: '50.00' }

// Each row replaces one answer with null, an empty list or an incomplete record. The expected text
// lies outside the gap, so it only appears if the page got past it.
test.each([
  ['a member', memberInfo, null, '/pages/profile/profile', '全部订单'],
  ["a coupon's type", myCouponList, [coupon], '/pages/user/coupon/coupon', '满减券'],
  [
    'a promoter',
    distributionMemberIndex,
    { promoter: [] },
    '/pages/distribution/apply',
    '暂无申请记录',
  ],
  [
    'a matchmaker',
    matchmakerEdit,
    { model: null },
    '/pages/user/userinfo/matchmaker',
    '开通婚介会员',
  ],
  ['a layout', productCateCustom, { list: [cate] }, '/pages/store/category/all-cate', '婚宴酒店'],
  [
    'one of the things that notices are about',
    notifyIndex,
    [{ notify_id: 1 }, { notify_id: 2, notify: { id: 2, title: '优惠券到账' } }],
    '/pages/notify/notify',
    '优惠券到账',
  ],
])('the server sends no record of %s', async (_, url, data, route, text) => {
  respondWith(url, data)
  await open(route, { as: SHOPPER })
  await shows(text)
  expect(page.text()).not.toContain('内容不存在')
})

// A null inside the list cannot be skipped here: the page has to fail visibly, not stay blank.
test.each([
  [
    '/pages/order/shipping/shipping?id=3',
    orderProductExpressDetails,
    { count: 1, data: [null] },
    '商品信息',
  ],
  ['/pages/user/coupon/coupon', myCouponList, [null], '满减券'],
])(
  '%s cannot show its record, says so, and shows it after a retry',
  async (route, url, data, text) => {
    // Keeps the expected errors out of the test output and records that one was logged.
    const logged = vi.spyOn(console, 'error').mockReturnValue()
    vi.spyOn(console, 'warn').mockReturnValue()
    respondWith(url, data)
    await open(route, { as: SHOPPER })
    await shows('加载失败')
    expect(logged).toHaveBeenCalled()

    // From here the platform answers normally again, so the retry gets a real record.
    faults.clear()
    await page.tap('重新加载')
    await shows(text)
    expect(page.text()).not.toContain('加载失败')
  },
)
