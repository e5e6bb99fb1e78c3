/*
 * Covers orders from the side of the shop and its staff: lists, price changes, count-downs,
 * payment, refunds and presets. The tests act through the page or send requests with `$http` as
 * whoever is signed in, then compare the page with the rows of the platform. Many first change a
 * row directly to set up a case. `faults` and `respondWith` take the platform's place where a test
 * needs a certain response.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { evaluateCreate, orderRefundApply } from '@/api/member'
import { authedOrderDetail, authedOrderUpdatePrice } from '@/api/merchants'
import { orderClose, orderItemsCreate, orderPresettingCreate } from '@/api/shop'
import { withQuery } from '@/kit'
import { $http } from '@/utils'
import { revise } from '../platform/areas/contracts/rules'
import { topUp } from './accounts'
import { declineResend, open, page, settled, shows } from './app'
import { memberWith } from './samples'
import { faults, platform, respondWith } from './setup'

const [owner, staff] = ['13800000003', '13800000004']
/**
 * Order ids start at 1 and follow the order of the rows. The result is the row itself, so
 * assigning to it changes the platform, and later reads see what a request has written.
 */
const stored = (id: number) => platform.db.orders[id - 1]

test('staff see paid orders first, and only those of their shop', async () => {
  await open('/pages/staff/apply/order/order', { as: staff })
  // Gives those of the three orders whose number is on the page. Order 8 has to stay out under
  // both filters.
  const listed = () => [8, 12, 14].filter((id) => page.text().includes(stored(id).order_sn))
  expect(listed()).toEqual([12])
  await page.tap('不限')
  expect(listed()).toEqual([12, 14])
})

test('a shop’s search finds what it has sold', async () => {
  await open('/pages/merchant/order/order', { as: owner })
  await page.type('搜索商户的订单', '何俊杰')
  await page.tap(page.all('[aria-label=搜索]')[0])
  expect([12, 13].filter((id) => page.text().includes(stored(id).order_sn))).toEqual([13])
})

test('a second price change keeps the first, and the freight', async () => {
  // The platform counts in hundredths, so 900 is a freight of 9.00. `pay` includes the freight and
  // has to grow with it.
  stored(14).amounts.freight = 900
  stored(14).pay += 900
  await open('/pages/staff/apply/order/detail?id=14', { as: staff })
  await page.tap('修改价格')
  await page.type('改后价格', '-1')
  await page.tap('保存')
  expect(page.toast()).toBe('请填写正确的价格')
  await page.type('改后价格', '1356')
  // Leaving the form must not lose the typed price. On return it still shows 1356 against the
  // former 1376, a change of -20.00.
  await page.back()
  await page.tap('修改价格')
  expect(page.text()).toContain('改价幅度为:-20.00元')
  await page.tap('保存')
  await page.tap('修改价格')
  await page.type('运费', '5')
  await page.tap('保存')
  // The sum is the changed line, the untouched line and the new freight of 5.00, which replaces
  // the 9.00 instead of adding to it. The first line keeps its -2000 although the second save was
  // about the freight.
  expect(stored(14)).toMatchObject({ pay: 135600 + 80000 + 500, lines: [{ adjust: -2000 }, {}] })
})

test('the form opens with the present prices and follows them', async () => {
  const lines = ['-20.00', '0.00'].map((adjust_money, id) => ({
    id,
    product_name: '',
    // the amount before the staff's price changes, which is what some servers may send
    real_money: '100.00',
    product_money: id ? '100.00' : '80.00',
    adjust_money,
  }))
  const order = { id: 14, order_status: 0, authedOptions: { orderUpdatePrice: 1 }, product: lines }
  respondWith(authedOrderDetail, { ...order, shipping_money: '9.00' })
  await open('/pages/staff/apply/order/detail?id=14', { as: staff })
  await page.tap('修改价格')
  const typed = () => page.all('.van-popup input').map((field) => (field as HTMLInputElement).value)
  expect(typed()).toEqual(['80.00', '100.00', '9.00'])

  // `order.product` is this same array, so the next response carries the new line. Only the
  // freight has to be given anew.
  Object.assign(lines[1], { product_money: '90.00', real_money: null, adjust_money: '-10.00' })
  respondWith(authedOrderDetail, { ...order, shipping_money: '5.00' })
  await page.pullDown()
  expect(typed()).toEqual(['80.00', '90.00', '5.00'])
})

test('an order that was paid meanwhile keeps its prices', async () => {
  await open('/pages/staff/apply/order/detail?id=14', { as: staff })
  await page.tap('修改价格')
  await page.type('改后价格', '1356')
  // The page still shows the order as unpaid. The save has to notice the payment before it writes,
  // which the spy on `put` proves.
  stored(14).order_status = 1
  const put = vi.spyOn($http, 'put')
  await page.tap('保存')
  expect(page.toast()).toBe('订单已付款，不能再改价')
  expect(put).not.toHaveBeenCalled()
  put.mockRestore()
})

test('a price change that is sent again after a lost response is made once', async () => {
  await open('/pages/staff/apply/order/detail?id=14', { as: staff })
  await page.tap('修改价格')
  await page.type('改后价格', '1356')
  await declineResend('保存')
  await page.tap('保存')
  await page.tap('再次提交')
  // The platform handled the first request although its response was lost. Applying the change
  // twice would not leave -2000, which is 1356 less 1376 in hundredths.
  expect([page.toast(), stored(14).lines[0].adjust]).toEqual(['改价成功！', -2000])
})

test('staff without the right change no price', async () => {
  platform.db.staff[0].auth.orders = ['orderView']
  await open('/pages/staff/apply/order/detail?id=14', { as: staff })
  expect(page.text()).toContain(stored(14).order_sn)
  expect(page.text()).not.toContain('修改价格')
  // Hiding the button is not enough. This request goes past the page, so the platform itself has
  // to refuse it.
  const url = withQuery(authedOrderUpdatePrice, { id: 14 })
  await expect($http.put(url, { shipping_money: 5 })).rejects.toThrow('暂无权限')
})

test.each([
  // This case comes first, because the next one sets the clocks right again.
  ['waits for the server’s clock if this phone’s is fast', 0, 60, 0],
  ['closes an order that is still unpaid', 0, 0, 1],
  ['leaves an order that was paid meanwhile', 1, 0, 0],
])('the end of a count-down %s', async (_, order_status, fast, times) => {
  // The fake clock also moves along with real time, so that waits inside the page can end while it
  // opens.
  vi.useFakeTimers({ shouldAdvanceTime: true })
  onTestFinished(() => void vi.useRealTimers())
  const closed = vi.fn(async () => Response.json({ code: 200, data: null }))
  faults.set(orderClose, closed)
  // The countdown starts with the first response, however long the page takes to open.
  let close_time = 0
  const asked = vi.fn(async () => {
    const first = !close_time
    close_time ||= Date.now() / 1000 + 3
    const order = { ...stored(14), product: [], close_time }
    // According to this phone's clock, the second order had expired before the page opened.
    const late = { ...order, id: 99, close_time: 1 }
    // The first response shows the order as unpaid. Later ones show the status of the table row,
    // so 1 means that it was paid during the count-down.
    const data = [{ ...order, order_status: first ? 0 : order_status }, late]
    // The `date` header is how the page can learn the server's time. With `fast` at 60, the server
    // is a minute behind this phone.
    const date = new Date(Date.now() - fast * 1000).toUTCString()
    return Response.json({ code: 200, data }, { headers: { date } })
  })
  faults.set('merchant/order/index', asked)
  await open('/pages/merchant/order/order', { as: owner })
  // Twelve seconds are well past the three that the order has left. With the fast phone, about 63
  // remain by the server's clock, so nothing may be closed yet.
  await vi.advanceTimersByTimeAsync(12_000)
  await settled()
  // A request to close the second order would count here too and make the numbers too high.
  expect(closed).toHaveBeenCalledTimes(times)
})

test('what a shop deletes stays with its buyer', async () => {
  stored(14).order_status = -4
  await open('/pages/merchant/order/order', { as: owner })
  await page.tap('删除订单')
  await vi.waitFor(() => expect(page.text()).not.toContain(stored(14).order_sn))
  // The order has left the shop's list, but the row is not marked as deleted.
  expect(stored(14).is_deleted).toBe(0)
})

test('a shop acts for its buyer, who hears of it, but leaves them what is their own', async () => {
  // Order 5 now belongs to the owner's shop.
  stored(5).merchant_id = 1
  await open('/pages/merchant/order/detail?id=5', { as: owner })
  await page.tap('确认收货')
  expect(stored(5).order_status).toBe(3)
  expect(page.text()).not.toMatch(/评价\?|我要评价|批量评价|申请开票/)
  const evaluate = JSON.stringify([{ order_product_id: stored(5).lines[0].id }])
  // The shop may confirm the receipt for its buyer, but for a review the order counts as not
  // found.
  await expect($http.post(evaluateCreate, { evaluate })).rejects.toThrow('订单不存在')

  await $http.post(orderRefundApply, { id: stored(5).lines[0].id })
  const told = platform.db.notices.filter(({ title }) => title.startsWith('商家已代您'))
  // One notice is for the receipt and one for the refund, and both go to the buyer, not to the
  // shop.
  expect(told.map(({ member_id }) => member_id)).toEqual([1, 1])
  await page.pullDown()
  await shows('退款申请中')
  expect(page.text()).not.toContain('取消退款')

  await open('/pages/merchant/order/detail?id=14', { as: owner })
  await page.tap('好友代付')
  // The amount is made of the lines of 1376.00 and 800.00.
  expect(page.text()).toContain('立即支付 ¥2176.00')
})

test('a shop that pays for its customer signs nothing, and stays on its own pages', async () => {
  // `Object.assign` returns the row itself, so `order` shows the later payment.
  const order = Object.assign(stored(14), { contract_count: 1 })
  topUp(memberWith(owner), 9999)
  const pay = async () => {
    await open('/pages/merchant/order/detail?id=14', { as: owner })
    await page.tap('立即支付')
  }
  await pay()
  await shows('买家签署合同后才能支付')
  expect(page.path).toBe('/pages/user/money/pay')

  Object.assign(order, { contract_count: 0, isfleet: 2, staff_id: 1 })
  await pay()
  await page.tap('确认支付')
  await shows('支付成功！')
  expect([page.path, order.order_status]).toEqual(['/pages/user/money/success', 1])
})

test('a preset that could not be saved keeps what was typed', async () => {
  await open('/pages/staff/apply/presetting/detail?id=1', { as: staff })
  await page.type('客户要付的金额', '3000.1')
  // The difference is 3000.1 less the former 4128.
  expect(page.text()).toContain('幅度：-1127.9元')
  faults.set('presetting/update', async () => new Response('', { status: 500 }))
  await page.tap('保存')
  faults.clear()
  // Nothing is typed again, so the stored amount can only come from what the form kept after the
  // failure.
  await page.tap('保存')
  expect(platform.db.presets[0].real_money).toBe(3000.1)
})

test('the contract that staff signed for a preset comes with its order', async () => {
  const { db } = platform
  db.products[7].contract_id = 4
  await open('/pages/staff/apply/presetting/index', { as: staff })
  const item = { type: 'buy_now', data: { sku_id: 800, num: 1 } }
  const wish = {
    product_id: 8,
    sku_id: 800,
    real_money: 200,
    money_remark: '定金',
    params: [{ item }],
  }
  await $http.post(orderPresettingCreate, wish)
  revise(db.contracts[1], { sign_b: 'b.png' })

  // This also changes who is signed in: the order below is sent by the buyer, no longer by staff.
  await open('/pages/order/order', { as: '13800000001' })
  const items = [{ ...item, options: { presetting: db.presets[1].code } }]
  const { data } = await $http.post<{ id: number }>(orderItemsCreate, { items })
  expect(stored(data.id)).toMatchObject({ contract_count: 1, lines: [{ contract_id: 3 }] })
  // The order has a contract row of its own, id 3. The signature given on `contracts[1]` has to
  // arrive there, with the preset's 200 as `pre_money`.
  expect(db.contracts[2]).toMatchObject({
    pre_money: '200.00',
    money: '688.00',
    name_a: '林晓雨',
    sign_b: 'b.png',
  })
})
