/*
 * Follows orders through their whole life, from preview and checkout to payment, shipping, refund
 * and rating. Shoppers' steps go through the API as member 1, while steps of the shop such as
 * ship() or answerRefund() are called directly on the database. Payment takes two steps: pay()
 * begins one and settle() ends it at the cashier, except that a payment from the balance is done
 * at once. The sums count on a member who starts with no balance and 320 points.
 */
import dayjs from 'dayjs'
import { afterEach, expect, test, vi } from 'vitest'
import {
  answerRefund,
  friendPays,
  handOut,
  receiveReturn,
  ship,
} from '../../platform/areas/orders/backstage'
import { orderFee } from '../../platform/areas/orders/fees'
import { finishOrder, receiveMoney, refundLine } from '../../platform/areas/orders/rules'
import type { Order } from '../../platform/areas/orders/samples'
import * as common from '../../src/api/common'
import * as member from '../../src/api/member'
import * as merchants from '../../src/api/merchants'
import * as shop from '../../src/api/shop'
import { moneyOf, pointsOf, topUp } from '../accounts'
import { FREE_DAY } from '../days'
import { last } from '../samples'
import { platform } from '../setup'
import { ask } from './ask'

const get = (path: string, fields?: object) => ask(1, 'GET', path, fields)
const post = (path: string, fields?: object) => ask(1, 'POST', path, fields)

/**
 * Products are found by position, so this holds while their ids run from 1 without gaps.
 */
const product = (id: number) => platform.db.products[id - 1]
const me = () => platform.db.members[0]
const order = (id: unknown) => platform.db.orders.find((each) => each.id === id) as Order
const lastOrder = () => last(platform.db.orders)

// The items as the pages send them: cakes to be shipped, and a photographer for a day.
const cakes = { type: 'buy_now', data: { sku_id: 3700, num: 2 }, shipping_type: 2, pickup_id: 1 }
const day = { plan: dayjs(FREE_DAY).format('YYYY-M-D'), ampm: '9:00' }
const photos = { type: 'buy_now', data: JSON.stringify({ sku_id: 2200, num: 1, ...day }) }
/**
 * The item is spread after the default address, so a test can name another one. The list travels
 * as JSON text inside the body.
 */
const create = (...items: object[]) =>
  post(shop.orderItemsCreate, {
    items: JSON.stringify(items.map((item) => ({ item: { address_id: 1, ...item } }))),
  })
/**
 * Type 1 opens a WeChat payment, 2 an Alipay one, and 5 takes the money from the balance.
 */
const pay = (order_group: string, data: object, pay_type = 1) =>
  post(common.payCreate, { order_group, pay_type, data: JSON.stringify(data) })
const settle = (id: string, result = 'paid') => post('/cashier/settle', { id, result })

// Restores the clock even when a test fails halfway, so that a shifted time does not reach the
// next test.
afterEach(() => void vi.useRealTimers())

test('two shops in one checkout, paid partly from the balance', async () => {
  topUp(me(), 1000)
  const { data } = await create(
    cakes,
    { ...photos, invoice_id: 2, invoice_content: '婚庆服务', use_point: 100 },
    {
      type: 'buy_now',
      data: { sku_id: 3600, num: 1 },
      shipping_type: 1,
      company_id: 2,
      coupon_id: 1,
    },
  )
  // 176 for pickup; 4299 less 1 of points plus 6 % tax; 128 less a coupon of 10, plus 12 of freight
  expect(data.pay_money).toBe((176 + 4299 - 1 + 257.94 + 128 - 10 + 12).toFixed(2))
  expect(data.orders).toHaveLength(3)
  expect(pointsOf(me())).toBe(220)

  const { config } = (await pay('orderUniteBatch', { out_trade_no: data.id })).data
  const cashier = await get('/cashier/payment', { id: config.payment })
  // The cashier asks for what the balance of 1000 does not cover, here 3861.94.
  expect(cashier.data.money).toBe((Number(data.pay_money) - 1000).toFixed(2))
  expect((await get(merchants.orderPayMapDetail, { out_trade_no: data.id })).code).toBe(404)

  await settle(config.payment)
  expect(data.orders.map(({ id }: Order) => order(id).order_status)).toEqual([1, 1, 1])
  expect(moneyOf(me())).toBe(0)
  const paid = (await get(merchants.orderPayMapDetail, { out_trade_no: data.id })).data
  expect(paid).toMatchObject({ pay_money: data.pay_money, payment_explain: '预存款+微信支付' })
})

test('the preview tells what the order will cost', async () => {
  const items = [{ merchant_id: 5, item: { type: 'buy_now', data: { sku_id: 3700, num: 2 } } }]
  const { data } = await get(shop.orderItemsPreview, { items: JSON.stringify(items), mode: '' })
  const [{ preview }] = data.items
  const { product_money, shipping_money } = preview.preview
  const { data: bare } = await get(shop.orderItemsPreview, { items: JSON.stringify(items[0].item) })
  // Items may come as a list with their shop or as a single bare item. Both forms must give the
  // same preview.
  expect(bare.items[0]).toEqual(data.items[0])

  // A GET turns its fields into query text with String(), so the nested data has to be made JSON
  // first.
  const off = await get('/quon-shop/v1/order/order/marketing-coupon', {
    ...items[0].item,
    data: JSON.stringify(items[0].item.data),
    coupon_id: preview.coupons[0].id,
  })
  const made = await create({
    ...items[0].item,
    address_id: data.address.id,
    shipping_type: 1,
    company_id: preview.company[0].id,
    coupon_id: preview.coupons[0].id,
    options: preview.preview.options,
  })
  // The price shown beforehand, less the discount that the coupon request returned, has to match
  // what the order then charges.
  const sum = Number(product_money) + Number(shipping_money) - off.data
  expect(made.data.pay_money).toBe(sum.toFixed(2))
})

test('every submission makes an order, and closing it gives its stock back', async () => {
  const { stock } = product(37).sku[0]
  // Two identical requests at once are two orders, not a repeat of one: 2 + 2 pieces leave the
  // stock, and closing the first returns just its own 2.
  const [first] = await Promise.all([create(cakes), create(cakes)])
  expect(product(37).sku[0].stock).toBe(stock - 4)
  await get(shop.orderClose, { id: first.data.id })
  expect(product(37).sku[0].stock).toBe(stock - 2)
})

/**
 * The latitudes are valid, so a row fails by its longitudes alone: 'x' is no number, and 1e9 lies
 * outside the globe.
 */
const car = (way: object) => ({
  type: 'buy_now',
  data: {
    sku_id: 2900,
    num: 1,
    ...day,
    fleet_info: { from_latitude: 32, to_latitude: 32, ...way },
  },
})
// '2x' must be refused as a whole. A lenient parse would read it as 2 and sell two pieces.
test.each([
  ['请选择购买数量', { ...cakes, data: { sku_id: 3700, num: 0 } }],
  ['请选择购买数量', { ...cakes, data: { sku_id: 3700, num: -2 } }],
  ['请填写正确的数量', { ...cakes, data: { sku_id: 3700, num: 1.5 } }],
  ['请填写正确的数量', { ...cakes, data: { sku_id: 3700, num: '2x' } }],
  ['库存不足', { ...cakes, data: { sku_id: 3700, num: 1e9 } }],
  ['请选择出发地和目的地', car({ from_longitude: 'x', to_longitude: 118 })],
  ['请选择出发地和目的地', car({ from_longitude: 118, to_longitude: 1e9 })],
])('what does not fit makes no order: %s', async (why, item) => {
  const count = platform.db.orders.length
  expect((await create(item)).message).toContain(why)
  expect(platform.db.orders).toHaveLength(count)
})

test('an add-on is cheap once, beside other goods', async () => {
  platform.db.cartItems = []
  // Bought alone, the add-on costs its ordinary 19.90, although the request claims the offer.
  const alone = { ...cakes, data: { sku_id: 4200, num: 1, plus_buy_id: 1 } }
  expect((await create(alone)).data.pay_money).toBe('19.90')
  await post(shop.cartItemCreate, { sku_id: 4200, num: 1 })
  await post(shop.cartItemCreate, { sku_id: 4200, num: 1, plus_buy_id: 1 })
  const [goods, addOn] = platform.db.cartItems
  // The add-on's cart line is named twice on purpose. The result of 29.80 is 19.90 for the goods
  // plus 9.90 for one add-on, so the repeat is neither charged nor delivered at the low price.
  const item = { ...cakes, type: 'cart', data: [goods, addOn, addOn].map(({ id }) => id).join() }
  const { data } = await get(shop.orderItemsPreview, { items: JSON.stringify(item) })
  const { options } = data.items[0].preview.preview
  expect((await create({ ...item, options })).data.pay_money).toBe('29.80')
})

test('cart lines become one order and leave the cart', async () => {
  platform.db.cartItems = []
  await post(shop.cartItemCreate, { sku_id: 3700, num: 1 })
  await post(shop.cartItemCreate, { sku_id: 4200, num: 2 })
  await post(shop.cartItemCreate, { sku_id: 4300, num: 1 })
  const [a, b] = platform.db.cartItems
  const { data } = await create({ ...cakes, type: 'cart', data: `${a.id},${b.id}` })
  // 88 + 2 * 19.90 makes 127.80. The third line was not named and stays in the cart.
  expect(data.pay_money).toBe((88 + 2 * 19.9).toFixed(2))
  expect(platform.db.cartItems.map((item) => item.sku_id)).toEqual([4300])
})

test('when one part is gone, nothing is taken', async () => {
  const book = platform.db.books.find((each) => each.id === product(22).plan_book_id)
  // With a limit of one, the first photo order uses up the day, and the next checkout fails on its
  // second item.
  if (book) book.limit = 1
  expect((await create(photos)).code).toBe(200)
  // The records are changed in place, so the state is kept as text. A reference would later be
  // compared with itself.
  const before = JSON.stringify([platform.db.products, platform.db.coupons, platform.db.orders])
  // The cakes, the coupon and the points come before the item that fails. A checkout that took
  // them as it went along would leave them taken.
  const answer = await create({ ...cakes, coupon_id: 1, use_point: 50 }, photos)
  expect(answer.message).toContain('已被预定')
  expect(JSON.stringify([platform.db.products, platform.db.coupons, platform.db.orders])).toBe(
    before,
  )
  expect(pointsOf(me())).toBe(320)

  // Closing the first order must give the booked day back, or the same order could not be made
  // again.
  await get(shop.orderClose, { id: lastOrder().id })
  expect((await create(photos)).code).toBe(200)
})

test.each([
  ['已售罄', () => Object.assign(product(37).sku[0], { stock: 0 })],
  ['库存不足', () => Object.assign(product(37).sku[0], { stock: 1 })],
  ['已下架', () => Object.assign(product(37), { product_status: 0 })],
  ['的价格已变动', () => Object.assign(product(37).sku[0], { price: 99 })],
])('goods that changed since the preview are named: %s', async (why, change) => {
  // The options carry what the preview showed. They let the platform notice a price that has
  // changed since, which the bare item could not tell.
  const { data } = await get(shop.orderItemsPreview, { items: JSON.stringify(cakes) })
  change()
  const { options } = data.items[0].preview.preview
  const { message } = await create({ ...cakes, options })
  expect(message).toContain(`“${product(37).name}”${why}`)
})

test('an order is charged once, whichever way comes first', async () => {
  topUp(me(), 1000)
  const { data } = await create(cakes)
  // Both payments are begun before either is finished, as from two open windows.
  const [wechat, alipay] = [
    await pay('order', { order_id: data.id }),
    await pay('order', { order_id: data.id }, 2),
  ]
  const other = JSON.parse(alipay.data.config.config).payment
  await settle(wechat.data.config.payment, 'cancelled')
  // A cancelled payment is final. Settling it again reports its status and leaves the order
  // unpaid.
  expect((await settle(wechat.data.config.payment)).data.status).toBe('cancelled')
  expect(order(data.id).order_status).toBe(0)

  const twice = await Promise.all([1, 2].map(() => pay('order', { order_id: data.id }, 5)))
  // Two payments from the balance race. One wins and the other gets 409, in no fixed order, hence
  // the sort. The balance falls once, from 1000 to 824.
  expect(twice.map((each) => each.code).sort()).toEqual([200, 409])
  expect(moneyOf(me())).toBe(824)
  // The Alipay payment begun earlier is still open at the cashier and is refused now that the
  // order is paid.
  expect((await settle(other)).message).toContain('已支付')
  expect(order(data.id).receipts).toHaveLength(1)
})

test('of the orders of one checkout those are paid that still wait', async () => {
  const { data } = await create(cakes, photos)
  const [{ id }, other] = data.orders
  await settle((await pay('order', { order_id: id })).data.config.payment)
  const trade = { out_trade_no: data.id }
  const { config } = (await pay('orderBatch', trade)).data
  // The first order was paid on its own, so the payment for the whole checkout asks for the 4299
  // of the other one.
  expect((await settle(config.payment)).data).toMatchObject({ money: '4299.00', status: 'paid' })
  expect([order(id), order(other.id)].map(({ receipts }) => receipts.length)).toEqual([1, 1])
  // The detail still adds up the whole checkout, though it was paid in two parts.
  expect((await get(merchants.orderPayMapDetail, trade)).data).toMatchObject({
    pay_money: data.pay_money,
  })
})

test('a deposit that was begun in two windows is not taken for the rest', async () => {
  const { price } = product(12).sku[0]
  // Half the price makes the deposit and the rest equal, so the amount cannot tell them apart. A
  // second deposit would pass for the rest if the payment did not record which part it was begun
  // for.
  product(12).presell_price = price / 2
  const { data } = await create({ type: 'presell_buy', data: { sku_id: 1200, num: 1 } })
  const begin = () => pay('order', { order_id: data.id })
  const begun = [await begin(), await begin()]
  const ends = []
  for (const { data: sent } of begun) ends.push((await settle(sent.config.payment)).message)
  expect(ends).toEqual(['OK', '这笔款项已支付，请勿重复支付'])
  // Status 202 means that the deposit is in and the rest is due. The array also fixes the number
  // of receipts at one.
  expect(order(data.id)).toMatchObject({ order_status: 202, receipts: [{}] })
})

test('a coupon comes back with the last refund of its order', async () => {
  topUp(me(), 1000)
  const { data } = await create({ ...cakes, coupon_id: 1 })
  await pay('order', { order_id: data.id }, 5)
  const paid = order(data.id)
  // A second line without money gives the order two refunds. The coupon stays bound to it after
  // the first and is released, with 0, after the last.
  paid.lines.push({ ...paid.lines[0], id: 9999, money: 0 })
  const uses = paid.lines.map((line) => {
    refundLine(platform.db, paid, line)
    return platform.db.coupons[0].use_order_id
  })
  expect(uses).toEqual([paid.id, 0])
})

test('a level rises with a completed order, falls with its refund and ends with the card', async () => {
  const holder = platform.db.members[1]
  const level = async () => (await ask(holder.id, 'GET', member.memberInfo)).data.memberLevel?.name
  // Amounts here are in cents, so this is an order of 35,000 yuan. It is made and paid directly,
  // since just its effect on the level matters.
  const bought = orderFee(platform.db, holder, {
    merchant_id: 1,
    title: '',
    picture: '',
    route: '',
    amount: 3500000,
  })
  receiveMoney(platform.db, bought, { payer_id: holder.id, balance: 0, outside: 3500000 }, '')
  finishOrder(platform.db, bought)
  expect(await level()).toBe('铂金会员')
  refundLine(platform.db, bought, bought.lines[0])
  expect(await level()).toBe('黄金会员')
  // An end of 1 second after the epoch is long past, so the card has expired and the member has no
  // level, whatever was spent.
  Object.assign(holder.member_card ?? {}, { end_time: 1 })
  expect(await level()).toBeUndefined()
})

test('an unpaid order closes after its time and gives everything back', async () => {
  // Just Date is replaced. Real timers and promises keep working, so the awaited requests can
  // still finish.
  vi.useFakeTimers({ toFake: ['Date'] })
  const { data } = await create({ ...cakes, coupon_id: 1, use_point: 100 })
  const { config } = (await pay('order', { order_id: data.id })).data
  vi.setSystemTime(Date.now() + 31 * 60_000)
  // The payment was begun in time but ends after the order's deadline, and it must be refused
  // rather than revive the order.
  expect((await settle(config.payment)).message).toBe('订单已关闭，不能支付')
  expect((await get(member.orderDetail, { id: data.id })).data.order_status).toBe('-4')
  expect(pointsOf(me())).toBe(320)
  expect(platform.db.coupons[0].use_order_id).toBe(0)
})

test.each([
  ['GET', member.orderDetail, { id: 11 }],
  ['GET', shop.orderClose, { id: 11 }],
  ['GET', member.orderTakeDelivery, { id: 10 }],
  ['DELETE', member.orderDelete, { id: 10 }],
  ['GET', member.peerPayOrderDetail, { id: 11 }],
  ['GET', shop.orderProductExpressDetails, { id: 10 }],
  ['POST', member.orderInvoiceCreate, { order_id: 10, invoice_id: 1, invoice_content: '婚庆服务' }],
  ['POST', member.orderCustomerRefundApply, { id: 11 }],
  ['POST', common.payCreate, { order_group: 'order', pay_type: 5, data: '{"order_id":11}' }],
  ['GET', member.addressDetail, { id: 3 }],
  ['DELETE', member.addressDelete, { id: 3 }],
])('%s %s refuses what belongs to another member', async (method, path, fields) => {
  // With ample balance, a refusal cannot come from a lack of money. It has to come from the check
  // of ownership, and the answer is 404, as for a record that does not exist.
  topUp(me(), 99999)
  const before = JSON.stringify([platform.db.orders, platform.db.addresses])
  expect((await ask(1, method, path, fields)).code).toBe(404)
  expect(JSON.stringify([platform.db.orders, platform.db.addresses])).toBe(before)
})

test('a service’s code is not written off while its group is not full', async () => {
  const { code } = platform.db.virtualCodes.find((each) => each.order_id === 12) ?? {}
  // Puts the order into a group that still has free places. The owner of the shop asks, so rights
  // are not the reason for the refusal.
  platform.db.groups[2].places[0].order_id = 12
  const { message } = await ask(3, 'POST', member.productVirtualVerificationVerify, { code })
  expect(message).toContain('拼团还未满员')
})

test('a service’s code is written off once, and only by the shop that sold it', async () => {
  const { code } = platform.db.virtualCodes.find((each) => each.order_id === 12) ?? {}
  const writeOff = async (id: number) =>
    (await ask(id, 'POST', member.productVirtualVerificationVerify, { code })).message
  const [buyer, owner, staff] = [2, 3, 4]
  // The buyer gets the same answer as for an unknown code, although the code is real. The order of
  // the calls matters: this attempt must not use the code up, or the staff's would fail.
  expect(await writeOff(buyer)).toBe('核销码不存在')
  expect(await writeOff(staff)).toBe('OK')
  expect(await writeOff(owner)).toBe('该核销码已使用')
})

test('another member’s address or coupon makes no order', async () => {
  expect((await create({ ...cakes, address_id: 3 })).message).toBe('收货地址不存在')
  expect((await create({ ...cakes, coupon_id: 4 })).message).toBe('优惠券不可用或已失效')
})

test('money goes back the way it came, and once', async () => {
  topUp(me(), 100)
  const { data } = await create({ ...cakes, coupon_id: 1 }, photos)
  // The cakes cost 176 - 10 = 166. The balance covers 100 and the cashier takes 66, which the
  // receipt keeps apart so that a refund can go back the same two ways.
  const { config } = (await pay('orderUnite', { order_id: data.orders[0].id })).data
  await settle(config.payment)
  const { lines, receipts } = order(data.orders[0].id)
  expect(receipts).toMatchObject([{ payer_id: 1, balance: 10000, outside: 6600 }])

  const apply = () => post(member.orderRefundApply, { id: lines[0].id, refund_type: '1' })
  await apply()
  expect((await apply()).message).toBe('该商品暂不能申请售后')
  // A refusal closes the request, so the buyer may apply again. While one is open, a second is
  // turned down.
  answerRefund(platform.db, lines[0].id, false, '已在制作')
  await apply()
  answerRefund(platform.db, lines[0].id, true)
  expect(() => answerRefund(platform.db, lines[0].id, true)).toThrow()
  expect(moneyOf(me())).toBe(100)
  // The receipt keeps what is still held, not what was once paid, so a full refund brings both
  // parts down to 0. With its only line refunded, the order is closed.
  expect(receipts).toMatchObject([{ payer_id: 1, balance: 0, outside: 0 }])
  expect(order(data.orders[0].id).order_status).toBe(-4)
})

test('shipped goods come back before their money does', async () => {
  topUp(me(), 1000)
  const { data } = await create({ ...cakes, shipping_type: 1 })
  await pay('order', { order_id: data.id }, 5)
  ship(platform.db, data.id, '中通快递', 'ZT1')
  const express = (await get(shop.orderProductExpressDetails, { id: data.id })).data
  expect(express).toMatchObject({ count: 1, data: [{ express_no: 'ZT1', shipping_type: '1' }] })

  const [{ id }] = order(data.id).lines
  await post(member.orderRefundApply, { id, refund_type: '2', refund_reason: '不喜欢' })
  const parcel = { id, refund_shipping_company: '顺丰速运', refund_shipping_code: 'SF1' }
  expect((await post(member.orderProductSalesReturn, parcel)).message).toBe('商家还未要求退回商品')
  // For a refund of type 2, agreeing just asks for the goods back. The money moves when
  // receiveReturn() confirms that they have arrived, which is why the balance is read after the
  // parcel is sent.
  answerRefund(platform.db, id, true)
  await post(member.orderProductSalesReturn, parcel)
  const left = moneyOf(me())
  receiveReturn(platform.db, id)
  // the freight is not refunded
  expect(moneyOf(me())).toBe(left + 176)
  expect((await post(member.closeOrderRefundApply, { id })).message).toBe('没有可以取消的售后申请')
})

test('what a buyer wanted back but has to keep leaves in a second parcel', async () => {
  const { lines } = Object.assign(order(3), { order_status: 1 })
  // Returns the sample order to the state before shipping, so that ship() finds both lines without
  // a parcel.
  for (const line of lines) line.parcel = null
  const numbers = () => lines.map((line) => line.parcel?.express_no)
  await post(member.orderRefundApply, { id: lines[0].id })
  ship(platform.db, 3, '中通快递', 'ZT1')
  // The line with an open refund request is left out of the parcel. After the refusal it goes into
  // the next one, and the line already sent keeps its number.
  expect(numbers()).toEqual([undefined, 'ZT1'])
  answerRefund(platform.db, lines[0].id, false)
  ship(platform.db, 3, '顺丰速运', 'SF1')
  expect(numbers()).toEqual(['SF1', 'ZT1'])
})

test('a coupon that its member holds can be spent, though no second one can be taken', async () => {
  const mine = (await get(member.myCouponList, { state: 1 })).data
  // Two flags share one name: the held coupon's own says that it is held, and the one inside
  // couponType says that no further one can be taken.
  expect(mine).toContainEqual(
    expect.objectContaining({
      type_id: 1,
      is_get: 1,
      couponType: expect.objectContaining({ is_get: 0 }),
    }),
  )
})

test('a picked-up order is rated once and may be added to', async () => {
  const { pickup, lines } = order(6)
  expect(() => handOut(platform.db, 6, '000000')).toThrow('自提码不正确')
  handOut(platform.db, 6, pickup?.pickup_code ?? '')
  const said = { order_product_id: lines[0].id, scores: 2, content: '偏甜', covers: ['/a.png'] }
  // One submission rates the same line twice and is refused as a whole. Nothing of it is stored,
  // as the single rating below still succeeds.
  const twice = await post(member.evaluateCreate, { evaluate: JSON.stringify([said, said]) })
  expect(twice.message).toBe('该商品已评价')
  const rate = () => post(member.evaluateCreate, { evaluate: JSON.stringify([said]) })
  expect([(await rate()).code, (await rate()).message]).toEqual([200, '该商品已评价'])
  const more = { order_product_id: lines[0].id, again_content: '放凉后更好吃', again_covers: '[]' }
  await post(member.evaluateAgain, more)
  const filter = { product_id: 38, explain_type: 1, has_again: 1, has_cover: 1 }
  const { models } = (await get(shop.evaluateList, filter)).data
  // The added comment joins the existing rating instead of making a second one, so the filtered
  // list has a single entry.
  expect(models).toMatchObject([{ content: '偏甜', again_content: '放凉后更好吃' }])
})

test('a presale takes its deposit, then the rest', async () => {
  const due = async () => (await get(member.orderDetail, { id: 7 })).data
  // The rest is 24,800 of a total of 26,800, so 2,000 were paid as the deposit. After the second
  // payment pay_money reports the two together.
  expect(await due()).toMatchObject({ order_status: '202', final_payment_money: '24800.00' })
  const { config } = (await pay('order', { order_id: 7 })).data
  expect((await get('/cashier/payment', { id: config.payment })).data.money).toBe('24800.00')
  await settle(config.payment)
  expect(await due()).toMatchObject({ order_status: '1', pay_money: '26800.00' })
})

test('a friend pays what the buyer asked for, without seeing where it goes', async () => {
  // The friend cannot use the buyer's own page, which answers 404. The buyer opens it first, and
  // the friend then reads the order through a different address.
  expect((await ask(2, 'GET', shop.peerPayDetail, { id: 9 })).code).toBe(404)
  await get(shop.peerPayDetail, { id: 9 })
  const seen = await ask(2, 'GET', member.peerPayOrderDetail, { id: 9, order_id: 9 })
  // The street is looked for in the whole answer as text, so it must not appear in any field.
  expect(JSON.stringify(seen.data)).not.toContain('湖南路')
  friendPays(platform.db, 9, 2)
  expect(order(9)).toMatchObject({ order_status: 1, receipts: [{ payer_id: 2 }] })
})

test('staff prepare an order at a price of their own, for one use', async () => {
  const params = [{ merchant_id: 1, item: { type: 'buy_now', data: { sku_id: 800, num: 1 } } }]
  // The agreed quantity of 2 differs from the 1 in the link's items. The agreed price is for the
  // whole order, not for a piece.
  const wish = { product_id: 8, sku_id: 800, num: 2, real_money: '1000', params }
  expect((await post(shop.orderPresettingCreate, wish)).message).toBe('您暂无权限')
  const { options } = (await ask(4, 'POST', shop.orderPresettingCreate, wish)).data
  const link = { items: JSON.stringify(params), mode: `ps**${options.code}` }
  const { preview } = (await get(shop.orderItemsPreview, link)).data.items[0]
  // Editing the link does not change what was agreed.
  const dear = { ...params[0].item, data: { sku_id: 500, num: 9, table: 9 } }
  // The options from the preview tie the order to the agreement, so the sku, number and tables
  // sent here do not count, and the price stays 1000.
  const made = await create({ ...dear, options: preview.preview.options })
  expect(made.data.pay_money).toBe('1000.00')
  // The agreement is used up by the order, so the same link cannot give the price a second time.
  expect((await get(shop.orderItemsPreview, link)).message).toBe('该预设订单已使用')
})

test('topping up and cards cost what the platform asks', async () => {
  const pays = async (group: string, data: object) =>
    settle((await pay(group, data)).data.config.payment)
  await pays('recharge', { money: 500 })
  // Topping up 500 brings a bonus of 20. A negative sum is refused, as it would otherwise draw on
  // the balance.
  expect(moneyOf(me())).toBe(520)
  expect((await pay('recharge', { money: -5 })).message).toBe('请输入正确的充值金额')
  const card = await pays('memberCard', { member_card_id: 1, validity: 'year', money: 1 })
  // The request claims a price of 1, but the cashier asks 238: the platform looks the price up and
  // ignores the one sent.
  expect(card.data.money).toBe('238.00')
  expect(me().member_card?.status).toBe(1)
  expect((await get(member.memberInfo)).data.account.user_growth).toBe(1000)
})
