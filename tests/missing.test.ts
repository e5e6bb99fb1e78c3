import { expect, test } from 'vitest'
import { matchmakerEdit } from '@/api/dating'
import { memberInfo, myCouponList } from '@/api/member'
import { distributionMemberIndex } from '@/api/promoter'
import { open, page, shows } from './app'
import { respondWith } from './setup'

const SHOPPER = '13800000001'
const coupon = { id: 1, title: '满减券', type: 1, money: '5.00', at_least: '50.00' }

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
])('the server sends no record of %s', async (_, url, data, route, text) => {
  respondWith(url, data)
  await open(route, { as: SHOPPER })
  await shows(text)
  expect(page.text()).not.toContain('内容不存在')
})
