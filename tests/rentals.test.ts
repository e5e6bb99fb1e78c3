/*
 * Follows a bike rental from the scanned code through deposit and ride to settlement, refund and
 * invoice. The first tests check the arithmetic of the settlement and the deposit on plain
 * objects; the later ones switch between rider and staff by opening pages under another phone
 * number, or post to the platform directly to play a colleague or to get past the page's own
 * checks. Fees on the page are in yuan, while the platform's records hold cents, and the order at
 * index 14 is the one with id 15.
 */
import { expect, test, vi } from 'vitest'
import { refundMoney, refundPass, repairCycle } from '@/api/bike'
import { orderDetail, orderInvoiceCreate } from '@/api/member'
import type { Order } from '@/features/order/types'
import { depositOf, orderedItem } from '@/features/rental/deposit'
import {
  asCounted,
  byFee,
  byMinutes,
  deskActions,
  settlementChecks,
} from '@/features/rental/settlement'
import type { RentalOrder } from '@/features/rental/types'
import { withQuery } from '@/kit'
import { $http } from '@/utils'
import { add } from '../platform/core'
import { moneyOf } from './accounts'
import { declineResend, go, open, page, shows } from './app'
import { last } from './samples'
import { loseNextAnswer, platform, respondWith } from './setup'

const [rider, staff] = ['13800000002', '13800000004']
const scanned = (sku_id: number) =>
  withQuery('/pages/cycle/order', {
    data: { type: 'buy_now', data: JSON.stringify({ sku_id, isfleet: 2 }) },
  })

/**
 * The figures agree with each other: 40 minutes at 0.50 cost 20.00, which leaves 80.00 of the
 * 100.00 deposit.
 */
const counted = {
  pay_money: '100.00',
  just_unit_fee: 0.5,
  just_fee_clock: 40,
  just_fee: '20.00',
  calc_refund_money: '80.00',
  merchant_config: { minute_limit: 10 },
}
test.each([
  [byMinutes, '30', '30 15.00 85.00', undefined],
  [byMinutes, '29', '29 20.00 80.00', '您只能修改10分钟'],
  [byMinutes, '300', '300 100.00 0.00', undefined],
  [byMinutes, '', ' 20.00 80.00', '请填写正确的使用时间'],
  [byFee, '25', '50.00 25 75.00', undefined],
  [byFee, '101', '202.00 101 0.00', '扣款不能超过押金'],
  [byFee, '-1', '40 -1 80.00', '请填写正确的扣款'],
])('%o with "%s" gives "%s"', (type, text, figures, refusal) => {
  const typed = type(counted, asCounted(counted), text)
  expect(`${typed.minutes} ${typed.fee} ${typed.refund}`).toBe(figures)
  expect(settlementChecks(counted, typed).find(Boolean)).toBe(refusal)
})

/**
 * At 0.50 a minute 300 minutes cost 150.00, so the server's refund is negative and must show as
 * 0.00. A typed fee of 100 keeps the 300.00 minutes: converting it would give 200, far more than
 * 10 below the count.
 */
const long = { ...counted, just_fee_clock: 300, just_fee: '150.00', calc_refund_money: '-50.00' }
test.each([
  ['300 150.00 0.00', asCounted(long)],
  ['295 100.00 0.00', byMinutes(long, asCounted(long), '295')],
  ['300.00 100 0.00', byFee(long, asCounted(long), '100')],
])('a ride that costs more than its deposit is settled as "%s"', (figures, typed) => {
  expect(`${typed.minutes} ${typed.fee} ${typed.refund}`).toBe(figures)
  expect(settlementChecks(long, typed).find(Boolean)).toBeUndefined()
})

test("a settlement opens with the server's refund, and is not offered again for ids as texts", () => {
  // The refund is taken as sent and not worked out again, which would give 80.00.
  expect(asCounted({ ...counted, calc_refund_money: '75.00' }).refund).toBe('75.00')
  const product = [{ id: '7', refund_status: '5' }]
  const settled = { ...counted, order_status: '1', just_product_order_id: '7', product }
  expect(deskActions(settled as unknown as RentalOrder)).toEqual([])
  const returned = { ...settled, product: [], brand2_id: '3' }
  expect(deskActions(returned as unknown as RentalOrder)).toEqual([])
})

test('a code chooses the bike, and nothing for its rider', () => {
  const bike = { type: 'buy_now', data: '{"sku_id":1}', isfleet: 2, stock: 1 }
  const echoed = { ...bike, use_point: 500, coupon_id: 7, staff_id: 1 }
  expect(orderedItem(echoed)).toEqual(bike)
})

/**
 * The cheapest result wins: 85 percent of 9.99 is 8.4915, charged as 8.50, and beats 8.99 from one
 * yuan off. A coupon from 10 upwards does not apply to 9.99, and one worth 20 stops at zero.
 */
const share = { id: 1, type: 2, money: 0, discount: 85, at_least: 0 }
test.each([
  [[share, { ...share, id: 2, type: 1, money: 1 }], '8.50'],
  [[{ ...share, at_least: 10 }], '9.99'],
  [[share, { ...share, id: 2, type: 1, money: 20 }], '0.00'],
])('a deposit of 9.99 with the coupons %j costs %s', (coupons, amount) => {
  const preview = { product_money: '9.99', shipping_money: 0 }
  expect(depositOf({ preview, coupons }, 'buy_now', 0).amount).toBe(amount)
})

test('points that cover a deposit to the last cent are all used', () => {
  const preview = { product_money: '7.00', shipping_money: 0, point: 100 }
  // In floating point 100 * 0.07 is a trace above 7, so a bare comparison with the price would
  // allow only 99 points.
  const terms = { preview, max_use_point: 100, point_config: { convert_rate: 0.07 } }
  expect(depositOf(terms, 'buy_now', 100).points).toBe(100)
})

test.each([['/pages/cycle/order?data=broken'], [scanned(1)], [scanned(90001)]])(
  'a broken code, an unknown bike and one in use are refused: %s',
  async (route) => {
    await open(route, { as: rider })
    expect(page.text()).toContain('扫码无效，请换车扫码！')
  },
)

test('a rental goes from the scanned code to a deposit that comes back once', async () => {
  const payer = platform.db.members[1]
  const before = moneyOf(payer)
  await open(scanned(90002), { as: rider })
  await page.tap('前往支付')
  const order = last(platform.db.orders)
  const desk = `/pages/cycle/order/detail?id=${order.id}`

  await open(desk, { as: staff })
  await page.tap('湖滨码头')
  await page.tap('允许付款')

  await open(`/pages/user/money/pay?order_id=${order.id}`, { as: rider })
  await page.tap('确认支付')
  await vi.waitFor(() => expect(page.text()).toContain('已付订单'))
  // Moves the payment back by 39.5 minutes, in seconds, so that the 35 typed at the desk lies
  // within the 10 minutes staff may take off.
  order.pay_time -= 39.5 * 60
  await page.tap('还车')
  await page.tap('确定')
  expect(page.text()).toContain('工作人员确认码')

  await open(desk, { as: staff })
  await page.tap(page.all('.page-foot .van-button--primary')[0])
  await page.type('分钟', '35')
  await page.tap('确定结账')
  expect(page.text()).toMatch(/扣款 ?¥17.50 ?使用时间 ?35分钟 ?退款金额 ?¥82.50/)
  // The amounts are right (35 * 0.5 = 17.5 and 100 - 17.5 = 82.5), so only the earlier settlement
  // can be the reason for the refusal.
  const again = { fleet_hour: 35, fleet_hour_fee: 17.5, refund_balance_money: 82.5, brand2_id: 1 }
  await expect(
    $http.post(withQuery(refundMoney, { id: order.lines[0].id }), again),
  ).rejects.toThrow('已结账')
  expect(moneyOf(payer)).toBe(before - 17.5)

  await open('/pages/order/order', { as: rider })
  const title = add(platform.db.invoices, { ...platform.db.invoices[0], member_id: payer.id })
  const asked = { order_id: order.id, invoice_id: title.id, invoice_content: '婚庆服务' }
  await $http.post(orderInvoiceCreate, asked)
  await open('/pages/set/invoice/list', { as: rider })
  expect(page.text()).toContain('开票金额:¥17.50')
})

test("a bike's order line leads back to its ride, also without a route", async () => {
  await open('/pages/order/order', { as: '13800000007' })
  const { data } = await $http.get<Order>(orderDetail, { id: 15 })
  respondWith(orderDetail, { ...data, product: [{ ...data.product[0], route: undefined }] })
  await go('/pages/order/detail?id=15')
  await page.tap(data.product[0].product_name)
  // The ride is addressed by the id of the order line, not by the order's own id 15.
  expect([page.path, page.query?.id]).toEqual(['/pages/cycle/order', String(data.product[0].id)])
})

test('a deposit order whose response is lost is not sent again unasked', async () => {
  await open(scanned(90002), { as: rider })
  await declineResend('前往支付')
  expect(page.path).toBe('/pages/cycle/order')
})

test('a long ride is settled, and the page shows that although the response is lost', async () => {
  const order = platform.db.orders[14]
  // Five more hours at 0.50 a minute cost over 150 yuan, so the fee must stop at the deposit that
  // was paid.
  order.pay_time -= 5 * 3600
  await open(`/pages/cycle/order/detail?id=${order.id}`, { as: staff })
  await page.tap(page.all('.page-foot .van-button--primary')[0])
  loseNextAnswer()
  await page.tap('确定结账')
  await shows('本次提交可能已经成功')
  await page.back()
  expect(order.rental?.settled?.fee).toBe(order.pay)
  expect(page.all('.page-foot')).toEqual([])
})

test('a rental that a colleague has settled meanwhile is not refunded again', async () => {
  const [{ id }] = platform.db.orders[14].lines
  await open('/pages/cycle/order/detail?id=15', { as: staff })
  await page.tap(page.all('.page-foot .van-button--primary')[0])
  // The spy also counts the colleague's own request below, so one call in all means that the page
  // sent none.
  const post = vi.spyOn($http, 'post')
  const body = { fleet_hour: 44, fleet_hour_fee: 22, refund_balance_money: 78, brand2_id: 1 }
  await $http.post(withQuery(refundMoney, { id }), body)
  await page.tap('确定结账')
  await shows('该订单已结账')
  expect(post).toHaveBeenCalledTimes(1)
  expect(page.all('.page-foot')).toEqual([])
  post.mockRestore()
})

// The first tap settles nothing and asks instead. Afterwards the new count gives 15 minutes for
// 7.50, or the typed 36 minutes give 18.00.
test.each([
  ['the new amounts once they were seen', '', '确定结账', 7.5],
  ['what was typed if that is confirmed', '36', '保存我的', 18],
])('a repair time saved by a colleague meanwhile settles %s', async (_, typed, answer, fee) => {
  const { id, rental } = platform.db.orders[14]
  await open('/pages/cycle/order/detail?id=15', { as: staff })
  await page.tap(page.all('.page-foot .van-button--primary')[0])
  if (typed) await page.type('分钟', typed)
  await $http.post(withQuery(repairCycle, { id }), { consign_time_adjust: 24 })
  await page.tap('确定结账')
  expect(rental?.settled).toBeNull()
  await page.tap(answer)
  expect(rental?.settled?.fee).toBe(fee * 100)
})

test('who only serves the rental desk sees its rentals, and no other order', async () => {
  platform.db.staff[0].auth.orders = []
  await open('/pages/staff/apply/order/order', { as: staff })
  const listed = platform.db.orders.filter(({ order_sn }) => page.text().includes(order_sn))
  expect(listed.map(({ id }) => id)).toEqual([15])
})

test('a deposit gets no invoice, which would take the settlement from its staff', async () => {
  await open('/pages/order/order', { as: '13800000007' })
  await expect($http.post(orderInvoiceCreate, { order_id: 15 })).rejects.toThrow('还车结账后')
})

// Each row breaks one rule and keeps the others. 20 minutes for 10 with 90 back add up but are too
// far below the count; 44 minutes cost 22, not 1; and a fee of 22 leaves 78, not 100.
test.each([
  [20, 10, 90, '您只能修改10分钟'],
  [44, 1, 99, '费用与使用时间不符'],
  [44, 22, 100, '退款金额有误'],
])(
  'the platform refuses %i minutes for %i yuan with %i back',
  async (fleet_hour, fleet_hour_fee, refund_balance_money, refusal) => {
    const [{ id }] = platform.db.orders[14].lines
    await open('/pages/cycle/order/order', { as: staff })
    await $http.post(refundPass, { id })
    const body = { fleet_hour, fleet_hour_fee, refund_balance_money, brand2_id: 1 }
    await expect($http.post(withQuery(refundMoney, { id }), body)).rejects.toThrow(refusal)
  },
)
