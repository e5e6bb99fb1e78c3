import { expect, onTestFinished, test, vi } from 'vitest'
import { payCreate } from '@/api/common'
import { orderDetail } from '@/api/member'
import { orderPayMapDetail } from '@/api/merchants'
import { orderFreightFee, orderItemsCreate, orderItemsPreview } from '@/api/shop'
import { figuresOf, realAmount } from '@/features/checkout/amounts'
import { asOrderLine } from '@/features/checkout/rows'
import type { Block, Preview } from '@/features/checkout/types'
import { lineCount } from '@/features/order/rules'
import type { CheckoutEntry } from '@/features/product/checkout'
import { storage, useStack, withQuery } from '@/kit'
import { $http, $mHelper, $mPayment, $mRouter, $mStore } from '@/utils'
import type { Payment } from '@/utils/payment'
import { transport } from '@/utils/transport'
import { hireFees, invoiceTax, toCents, total, usedPoints } from '../platform/amounts'
import { takeSlot } from '../platform/areas/books/slots'
import { signIn } from '../platform/areas/members/record'
import { friendPays } from '../platform/areas/orders/backstage'
import { closeOrder } from '../platform/areas/orders/rules'
import { type Order, orders } from '../platform/areas/orders/samples'
import { kilometres } from '../platform/areas/regions/rules'
import { moneyOf, topUp } from './accounts'
import { declineResend, enter, go, holding, open, page, settled, shows } from './app'
import { FREE_DAY } from './days'
import { memberWith } from './samples'
import { faults, loseNextAnswer, platform, respondWith } from './setup'

const shopper = '13800000001'
const rich = '13800000002'

const entry = (merchant_id: number, sku_id: number, more: object = {}, type = 'buy_now') =>
  ({ merchant_id, item: { type, data: { sku_id, num: 1, ...more } } }) as CheckoutEntry
const cakes = entry(5, 3700, { num: 2 })
const photos = entry(3, 2200, { plan: FREE_DAY, ampm: '9:00' })
const checkout = (entries: CheckoutEntry[], as = shopper) =>
  open(withQuery('/pages/order/create/order', { data: entries }), { as })

const made = () => platform.db.orders.slice(orders().length)
const order = (id: number) => platform.db.orders.find((each) => each.id === id) as Order
const arrive = (path: string) => vi.waitFor(() => expect(page.path).toBe(path))
const PAY = '/pages/user/money/pay'
const RESULT = '/pages/user/money/success'

const block = (fields: object) =>
  ({
    products: [{ point_exchange_type: '1' }],
    point_config: { convert_rate: 0.01 },
    shippingMoney: 0,
    discountAmount: 0,
    ...fields,
  }) as unknown as Block
const goods = (product_money: unknown, point = 0) => ({ preview: { product_money, point } })
const invoiced = (rate: unknown) => ({
  invoice: { order_invoice_tax: rate },
  invoiceItem: { id: 1 },
})
const offset = (use_point: number) => ({ max_use_point: 1e6, isUsePoint: true, use_point })

test.each<[string, string, object[], number]>([
  [
    'tax on what the coupon leaves',
    '103.4',
    [{ ...goods(100), discountAmount: 10, shippingMoney: 8, ...invoiced('6') }],
    0,
  ],
  ['a tax rate with decimals', '105.37', [{ ...goods('102.50'), ...invoiced(2.8) }], 0],
  ['cents stay', '19.99', [goods('19.99')], 0],
  ['what lies beyond cents is dropped', '12.34', [goods(12.345)], 0],
  ['no needless zeros', '12.5', [goods('12.50')], 0],
  ['three tenths', '0.3', [goods('0.10'), goods(0.1), goods('0.10')], 0],
  ['never below nothing', '0.00', [{ ...goods(5), discountAmount: 8 }], 0],
  [
    'points pay no more than is left',
    '0.00',
    [{ ...goods(10), discountAmount: 9, ...offset(500) }],
    500,
  ],
  [
    'one balance of points for all shops',
    '197',
    [
      { ...goods(100), ...offset(200) },
      { ...goods(100), ...offset(200) },
    ],
    300,
  ],
  [
    'points that are the price are gone',
    '99.5',
    [{ ...goods(100), ...offset(200) }, goods(0, 250)],
    300,
  ],
])('%s: %s', (_, sum, blocks, points) => {
  const all = blocks.map(block)
  expect(realAmount(all, figuresOf(all, { isFull: false, points }))).toBe(sum)
})

test('the figures of a shop follow the rule by which the platform charges', () => {
  for (const [money, coupon, wanted, rate] of [
    [368, 12.5, 300, 6],
    [0.99, 0, 50, 13],
    [59760, 300, 4200, 2.8],
    [88.88, 88.88, 10, 6],
  ]) {
    const cents = { goods: toCents(money), coupon: toCents(coupon) }
    const point = usedPoints(wanted, 4200, cents.goods, cents.coupon)
    const tax = invoiceTax(rate, cents.goods, cents.coupon)
    const due = total({ ...cents, point, tax, freight: 900, hire: 0 }) / 100
    const max_use_point = Math.floor(cents.goods / 10)
    const shown = block({
      ...goods(money),
      ...invoiced(rate),
      ...offset(wanted),
      max_use_point,
      discountAmount: coupon,
      shippingMoney: '9.00',
    })
    expect(Number(realAmount([shown], figuresOf([shown], { isFull: false, points: 4200 })))).toBe(
      due,
    )
  }
})

const shownSum = () => Number(page.text().match(/实付款 ¥([\d.]+)/)?.[1])

const [from, to] = [
  { longitude: 118.78, latitude: 32.04 },
  { longitude: 118.4, latitude: 32.3 },
]
const km = kilometres(from, to)
function hire() {
  const car = platform.db.products.find((each) => each.is_fleet) as (typeof platform.db.products)[0]
  const fees = hireFees(car, { km, hours: 6 }, 1)
  storage.set('fleet_info', {
    address_from_details: '家',
    address_to_details: '酒店',
    from_longitude: from.longitude,
    from_latitude: from.latitude,
    to_longitude: to.longitude,
    to_latitude: to.latitude,
    distance_km: km,
    fleet_hour: 6,
    distance_fee: fees.distance / 100,
    hour_fee: fees.hour / 100,
  })
  return entry(4, car.sku[0].id, { plan: FREE_DAY, ampm: '8:00', isplan: 1, isfleet: 1 })
}

test.each<[string, () => CheckoutEntry[], string[]]>([
  ['goods to another province, with a coupon', () => [cakes], ['点击使用优惠券', '喜糖满减券']],
  ['a presale in full', () => [entry(2, 1200, {}, 'presell_buy')], ['全款预定']],
  ['a deposit', () => [entry(2, 1200, {}, 'presell_buy')], []],
  ['a hired car', () => [hire()], []],
])('what the page shows is charged: %s', async (_, entries, taps) => {
  await checkout(entries())
  for (const text of taps) await page.tap(text)
  const shown = shownSum()
  await page.tap('提交订单')
  await arrive(PAY)
  expect(made().map(({ pay }) => pay / 100)).toEqual([shown])
  expect(page.text()).toContain(`支付金额¥${shown.toFixed(2)}`)
})

test('a service is ordered without delivery, also if all numbers come as texts', async () => {
  const { send } = transport
  const asText = (_: string, value: unknown) => (typeof value === 'number' ? `${value}` : value)
  const sent = vi.spyOn(transport, 'send').mockImplementation(async (request) => {
    const { status, data } = await send(request)
    return { status, data: JSON.parse(JSON.stringify(data), asText) }
  })
  onTestFinished(() => sent.mockRestore())
  await checkout([photos])
  await page.tap('提交订单')
  await arrive(PAY)
  const order = sent.mock.calls.find(([{ url }]) => url.endsWith(orderItemsCreate))?.[0]
  expect(JSON.stringify(order?.body)).toMatch(/shipping_type\W+5/)
})

test('points serve two shops once, and two taps make each order once', async () => {
  await checkout([cakes, photos])
  for (const row of page.all('.van-switch')) await page.tap(row)
  expect(page.text()).toContain('可用320积分抵用3.20元')
  const submit = page.all('.page-foot button')[0]
  submit.click()
  submit.click()
  await arrive(PAY)
  await settled()
  expect(made().map(({ merchant_id, amounts }) => [merchant_id, amounts.point])).toEqual([
    [5, 320],
    [3, 0],
  ])
  expect(page.text()).toContain('¥4496.80')
})

/** The platform handles the request, but the response never reaches the app. */
function loseAnswer(path: string) {
  const { fetch } = platform
  platform.fetch = async (request) => {
    const answer = await fetch(request)
    if (!request.url.includes(path)) return answer
    platform.fetch = fetch
    throw new TypeError('offline')
  }
}

test('after a lost response the checkout leads to the orders, and asks before a second one', async () => {
  await checkout([cakes])
  await declineResend('提交订单')
  await go(withQuery('/pages/order/create/order', { data: [entry(5, 3700)] }))
  await page.tap('提交订单')
  await shows('再次提交可能造成重复')
  await page.back()
  expect(made()).toHaveLength(1)

  await checkout([cakes])
  loseAnswer(orderItemsCreate)
  await page.tap('提交订单')
  await shows('本次提交可能已经成功')
  await page.tap(document.querySelector('.van-dialog__confirm') as Element)
  await arrive('/pages/order/order')
  await shows(made()[1].order_sn)
})

test.each<[string, () => Promise<Response>]>([
  ['a success', async () => Response.json({ code: 200, message: '', data: { id: 1 } })],
  ['a refusal', async () => Response.json({ code: 422, message: '库存不足', data: null })],
  ['no response', () => Promise.reject('timeout')],
])('whoever signs in next sees nothing of a late checkout: %s', async (_, answer) => {
  await checkout([cakes])
  let arrive = (_: Promise<Response>) => {}
  const isSent = new Promise<void>((sent) => {
    faults.set(orderItemsCreate, () => {
      sent()
      return new Promise((resolve) => {
        arrive = resolve
      })
    })
  })
  const submitting = page.tap('提交订单')
  await isSent
  $mStore.logout()
  $mStore.login(signIn(platform.db, memberWith(rich)))
  $mRouter.reLaunch({ route: '/pages/set/helper/index' })
  arrive(answer())
  await submitting
  expect(page.toast()).toBe('')
  expect(page.text()).not.toContain('可能已经成功')
})

test('a deleted address leaves its list and the checkout, also when the answer is lost', async () => {
  const address = () => holding('button', '湖南路16号3幢201')
  await checkout([cakes])
  await page.tap(address())
  address().dispatchEvent(new Event('pointerdown'))
  await shows('确定要删除该收货地址吗')
  loseNextAnswer()
  await page.tap('确定')
  await vi.waitFor(() => expect(page.toast()).toBe('删除成功'))
  expect(address()).toBeUndefined()
  await page.back()
  await shows('请选择有效地址')
})

test.each([
  ['an empty list', []],
  ['a record without lists', { is_contain_gift: 0, selected_ids: null, selected_names: null }],
])('a new address changes the freight when the gifts come as %s', async (_, gift) => {
  await checkout([cakes])
  const items = page.query?.data
  const { data } = await $http.get<Preview>(orderItemsPreview, { items })
  Object.assign(data.items[0].preview.preview, { options: { gift } })
  respondWith(orderItemsPreview, data)
  respondWith(orderFreightFee, { shipping_money: '35.00' })
  await checkout([cakes])
  await page.tap(holding('button', '湖南路16号3幢201'))
  await page.tap(holding('button', '津泰路88号'))
  await shows('¥35.00')
})

test('a link spends no points and chooses no invoice for the buyer', async () => {
  const choices = { use_point: 300, invoice_id: 2, invoice_content: '婚庆服务' }
  await checkout([{ ...cakes, item: { ...cakes.item, ...choices } }])
  await page.tap('提交订单')
  await arrive(PAY)
  expect(made()).toMatchObject([{ point: 0, invoice: null }])
})

test('spare tables that are charged show beside a line whose gift flag is the text "0"', () => {
  const line = { gift_flag: '0', num: 20 } as never
  expect(lineCount(asOrderLine(line, block({ istable: 1, table: 2, isTableMoney: 1 })))).toBe(
    ' x 20+备2',
  )
})

const product = (id: number) => platform.db.products[id - 1]
test.each<[string, () => unknown, string]>([
  ['sold out', () => Object.assign(product(37).sku[0], { stock: 0 }), '已售罄重新加载'],
  ['dearer by now', () => Object.assign(product(37).sku[0], { price: 99 }), '实付款 ¥223'],
])('goods that are %s are told, and the page shows how things stand', async (_, change, shown) => {
  await checkout([cakes])
  change()
  await page.tap('提交订单')
  await vi.waitFor(() => expect(page.text()).toContain(shown))
  expect(page.toast() + page.text()).toMatch(/“龙凤喜饼双盒装”(已售罄|的价格已变动)/)
  expect(made()).toEqual([])
})

test('a fee that has changed since it was shown is told beside the sum to pay', async () => {
  await checkout([cakes])
  for (const carrier of platform.db.carriers) carrier.first += 5
  const shown = shownSum()
  await page.tap('提交订单')
  await arrive(PAY)
  expect(page.text()).toContain(`支付金额¥${(shown + 5).toFixed(2)}`)
  expect(page.toast()).toBe('订单金额已更新，请核对后再支付')
})

test('a carrier that is no longer offered after a return is told once', async () => {
  await checkout([cakes])
  const toast = vi.spyOn($mHelper, 'toast')
  onTestFinished(() => toast.mockRestore())
  for (const change of [() => {}, () => platform.db.carriers.shift(), () => {}]) {
    change()
    await go('/pages/set/helper/index')
    await page.back()
  }
  expect(toast.mock.calls).toEqual([['所选快递公司已不可选，请重新确认']])
})

test('a delivery kind, an invoice and a message belong to their own shop', async () => {
  await checkout([cakes, photos])
  await page.tap('配送方式')
  await page.tap('买家自提')
  await page.tap('确认')
  await page.tap(page.all('.van-cell').filter((row) => row.textContent?.includes('发票'))[1])
  await page.tap('发票抬头: 晓雨文化工作室')
  await page.tap('会议服务')
  const [, message] = page.all('[placeholder*=备注]') as HTMLInputElement[]
  enter(message, '请带反光板')
  await page.tap('提交订单')
  await arrive(PAY)
  const [first, second] = made()
  expect(first).toMatchObject({ shipping_type: 2, pickup: { name: '东街口店' }, invoice: null })
  expect(second).toMatchObject({
    invoice: { title: '晓雨文化工作室', content: '会议服务' },
    buyer_message: '请带反光板',
  })
  expect(page.text()).toContain(`支付金额¥${(176 + 4299 * 1.06).toFixed(2)}`)
})

const payFor = (id: number, as = rich) => open(`${PAY}?order_id=${id}`, { as })
const payButton = () => page.all('.page-foot button')[0]

test('a new price is shown first; a double tap then pays once, also when the answer is lost', async () => {
  await payFor(11)
  const before = moneyOf(memberWith(rich))
  order(11).pay += 100
  await page.tap('确认支付')
  expect([page.toast(), order(11).receipts]).toEqual(['订单金额已更新，请核对后再支付', []])

  await vi.waitFor(() => expect(payButton().textContent).toContain('确认支付'))
  loseAnswer(payCreate)
  payButton().click()
  payButton().click()
  await arrive(RESULT)
  await settled()
  expect(page.text()).toContain('支付成功！')
  expect(order(11).receipts).toHaveLength(1)
  expect(moneyOf(memberWith(rich))).toBe(before - order(11).pay / 100)
})

const cashier = () => vi.waitFor(() => expect(page.text()).toContain('演示收银台'))

test.each<[string, () => unknown, string, string]>([
  ['取消', () => {}, '支付已取消', '支付金额'],
  ['模拟支付失败', () => {}, '支付已取消', '支付金额'],
  ['支付', () => closeOrder(platform.db, order(11)), '订单已关闭，不能支付', '订单已关闭查看订单'],
  ['支付', () => friendPays(platform.db, 11, 1), '请勿重复支付', '订单已支付查看订单'],
])(
  'a payment that ends with "%s" is told, and charges nothing',
  async (tap, meanwhile, message, shown) => {
    platform.db.peerPays.push({ id: 1, order_id: 11, leave_word: '' })
    await payFor(11)
    await page.tap('微信支付')
    await page.tap('确认支付')
    await cashier()
    meanwhile()
    const charged = order(11).receipts.length
    await page.tap(tap)
    await vi.waitFor(() => expect(page.text()).toContain(message))
    if (tap === '支付') await page.tap('返回')
    await vi.waitFor(() => expect(page.text()).toContain(shown))
    expect(page.path).toBe(PAY)
    expect(order(11).receipts).toHaveLength(charged)
  },
)

const answer = (data: unknown) => async () => Response.json({ code: 200, data })

/** Taps, and then lets the time pass during which the server could still confirm the payment. */
async function tapUnconfirmed(button: string, told = () => page.text()) {
  // Once time is faked, nothing waits for a button that is drawn late.
  await shows(button)
  vi.useFakeTimers()
  page.tap(button)
  await vi.waitFor(() => expect(told()).toMatch(/确认中，请稍后查看|^支付成功$/), {
    interval: 1000,
    timeout: 20_000,
  })
  vi.useRealTimers()
  await settled()
}

test('a payment app’s success that the server denies leaves the page, with no second payment', async () => {
  await payFor(11)
  await page.tap('支付宝支付')
  await page.tap('确认支付')
  await cashier()
  faults.set('/cashier/settle', answer({ status: 'paid' }))
  await tapUnconfirmed('支付')
  await arrive(RESULT)
  await page.back()
  await shows('付款结果还在确认中请稍后查看')
  expect(page.text()).not.toMatch(/支付成功|继续支付/)
})

test.each(['has reported', 'never reports'])(
  'a payment whose app %s is not made again without a question while the server may not know of it',
  async (app) => {
    await payFor(11)
    await page.tap('微信支付')
    await page.tap('确认支付')
    await cashier()
    if (app === 'has reported') {
      faults.set('/cashier/settle', answer({ status: 'paid' }))
      await tapUnconfirmed('支付')
      await page.tap('确定')
      $mRouter.push({ route: PAY, query: { order_id: 11 } })
    } else await page.tap('预存款支付')
    await vi.waitFor(() => page.tap('确认支付'))
    await shows('再次支付可能造成重复')
    await page.back()
    expect(order(11).receipts).toEqual([])

    onTestFinished(() => void vi.useRealTimers())
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 5 * 60_000 })
    await vi.waitFor(() => page.tap('确认支付'))
    await arrive(RESULT)
    expect(order(11).receipts).toHaveLength(1)
  },
)

const batch = () => `${PAY}?id=${order(11).out_trade_no}&money=100&orders=11,12`
test.each<[string, () => string]>([
  ['an order that could not be checked', () => `${PAY}?order_id=11`],
  ['a batch', batch],
])(
  '%s is not paid again without a question while only the app has reported it',
  async (_, route) => {
    await open(route(), { as: rich })
    await page.tap('微信支付')
    await page.tap('确认支付')
    await cashier()
    faults.set('/cashier/settle', answer({ status: 'paid' }))
    faults.set(orderDetail, () => Promise.reject('network'))
    await tapUnconfirmed('支付', page.toast)
    faults.clear()
    $mRouter.push({ route: PAY, query: { order_id: 11 } })
    await vi.waitFor(() => page.tap('确认支付'))
    await shows('再次支付可能造成重复')
    expect(order(11).receipts).toEqual([])
  },
)

test('an order is not paid alone without a question while its batch is in doubt', async () => {
  await open(batch(), { as: rich })
  await page.tap('微信支付')
  await page.tap('确认支付')
  await cashier()
  $mRouter.push({ route: PAY, query: { order_id: 11 } })
  await vi.waitFor(() => page.tap('确认支付'))
  await shows('再次支付可能造成重复')
  expect(order(11).receipts).toEqual([])
})

test('a balance payment without a response is not called paid, and later ones ask first', async () => {
  await payFor(11)
  faults.set(payCreate, () => Promise.reject('network'))
  await tapUnconfirmed('确认支付')
  expect(page.path).toBe(PAY)
  expect(page.text()).not.toContain('支付成功')
  await page.back()
  faults.clear()
  const payAgain = async (way: string) => {
    await page.tap(way)
    await vi.waitFor(() => page.tap('确认支付'))
    await shows('再次支付可能造成重复')
    expect(order(11).receipts).toEqual([])
    await page.tap('再次支付')
  }
  await payAgain('微信支付')
  await cashier()
  await page.tap('取消')
  await shows('支付已取消')
  await payAgain('预存款支付')
  await arrive(RESULT)
})

test.each([
  ['预存款支付', () => Promise.reject('network')],
  ['微信支付', () => Promise.reject('network')],
  ['微信支付', answer([])],
  ['微信支付', answer({ order_status: '202', pay_status: '1' })],
])('%s ends on its result whatever becomes of the checks (%#)', async (way, check) => {
  Object.assign(order(11), { order_status: 202, pay_time: 1, rest: 5000 })
  await payFor(11)
  faults.set(orderDetail, check)
  await page.tap(way)
  await page.tap('确认支付')
  if (way === '微信支付') await cashier().then(() => page.tap('支付'))
  await shows('支付成功！')
  expect(order(11).order_status).toBe(1)
})

test.each([
  ['支付宝支付', { config: 'app_id=2021&sign=a%2Bb' }],
  ['微信支付', { appid: 'wx1', prepayid: 'wx2' }],
])('a real order for %s is refused in plain words', async (way, config) => {
  await payFor(11)
  faults.set(payCreate, answer({ config }))
  await page.tap(way)
  await page.tap('确认支付')
  await vi.waitFor(() => expect(page.toast()).toBe('此设备还不能使用这种支付方式'))
})

const payment: Payment = { group: 'order', data: { order_id: 11 } }
const forFriend = { ...payment, kind: 'peer_pay' }

test.each<[string, () => Promise<void>, string]>([
  ['WeChat Pay for a friend', () => $mPayment.weixinPay(forFriend), '/pages/index/index'],
  ['Alipay for a friend', () => $mPayment.aliPay(forFriend), '/pages/index/index'],
  ['the balance', () => $mPayment.balancePay(payment), RESULT],
])('the kind of payment decides where it ends: %s', async (way, pay, end) => {
  await open('/pages/order/order', { as: rich })
  const paying = pay()
  if (way === 'the balance') {
    const second = pay()
    await page.tap('取消')
    await second
  } else {
    await cashier()
    await page.tap('支付')
  }
  await paying
  await vi.waitFor(() => expect(page.path).toBe(end))
  expect(order(11).receipts).toHaveLength(1)
})

test('a checkout from two shops is paid without a pay record, also when the answer is lost', async () => {
  await checkout([cakes, photos], rich)
  const sum = shownSum().toFixed(2)
  await page.tap('提交订单')
  await shows(`支付金额¥${sum}`)
  loseAnswer(payCreate)
  await page.tap('确认支付')
  await shows(`支付成功！感谢您的信任¥${sum}`)
  expect(made().map(({ order_status }) => order_status)).toEqual([1, 1])
})

test('a pay record without a time of payment does not confirm a lost payment', async () => {
  await open(`${PAY}?id=T1&money=88.50`, { as: rich })
  faults.set(payCreate, () => Promise.reject('network'))
  respondWith(orderPayMapDetail, { pay_money: '88.50', pay_time: '0' })
  await tapUnconfirmed('确认支付')
  expect(page.path).toBe(PAY)
  await page.back()
})

async function leaveDuringCheck() {
  faults.set(orderDetail, () => {
    $mRouter.back()
    return Promise.reject('network')
  })
  await page.tap('确认支付')
}
async function leaveDuringLoad() {
  const paying = $mPayment.balancePay(payment)
  $mRouter.back()
  await paying
}
test.each([
  ['the price is checked', leaveDuringCheck],
  ['the code for paying loads', leaveDuringLoad],
])('nothing is paid for a member who leaves while %s', async (_, leave) => {
  await open('/pages/order/order', { as: rich })
  $mRouter.push({ route: PAY, query: { order_id: 11 } })
  await shows('确认支付')
  await leave()
  await shows('支付已取消')
  expect([page.path, order(11).receipts]).toEqual(['/pages/order/order', []])
})

test('a contract is signed first, a rental confirmed first', async () => {
  Object.assign(order(11), { contract_count: 1 })
  await payFor(11)
  expect(page.path).toBe('/pages/article/contract/detail')
  const pay = useStack().below.value?.exposed.value as { is_contract_done: boolean }
  order(11).contract_count = 0
  faults.set(orderDetail, () => Promise.reject('network'))
  pay.is_contract_done = true
  await page.back()
  faults.delete(orderDetail)
  await page.tap('重新加载')
  await vi.waitFor(() => expect(payButton()?.textContent).toContain('确认支付'))
  expect(page.text()).toContain('合同信息')

  Object.assign(order(11), { isfleet: 2 })
  await payFor(11)
  expect(page.text()).toContain('工作人员确认码')
  expect(payButton()).toBeUndefined()
})

test('who signs in after another finds nothing of theirs in the checkout', async () => {
  await checkout([cakes])
  expect(page.text()).toContain('湖南路')
  $mStore.logout()
  $mRouter.push({ route: '/pages/set/about/about' })
  await settled()
  $mStore.login(signIn(platform.db, memberWith(rich)))
  await page.back()
  expect(page.text()).toContain('提交订单')
  expect(page.text()).not.toContain('湖南路')
})

test("another member's order can't be opened or paid by its id", async () => {
  await payFor(11, shopper)
  expect(page.text()).toContain('订单不存在重新加载')
  await open(`${RESULT}?order_id=11`, { as: shopper })
  expect(page.text()).not.toContain(order(11).order_sn)
})

test('an owner calls a friend, who pays what is due', async () => {
  await open('/pages/order/friendPay?id=11', { as: rich })
  await page.type('留言', '帮帮忙')
  await page.tap('保存留言')
  topUp(platform.db.members[0], 9999)
  // A link to the payment first shows whose order it is.
  await open(`${PAY}?order_id=11&is_peer_pay=1`, { as: shopper })
  expect(page.text()).toContain('#帮帮忙#')
  await page.tap(page.all('.page-foot button')[0])
  await page.tap('确认支付')
  await arrive('/pages/index/index')
  expect(page.toast()).toBe('支付成功')
  expect(order(11).receipts).toMatchObject([{ payer_id: 1 }])
})

test('whoever scans the code of an open order pays it for its buyer', async () => {
  Object.assign(order(11), { order_type: 99 })
  await open('/pages/user/money/openpay?order_id=11')
  expect(page.path).toBe('/pages/public/logintype')

  order(11).contract_count = 1
  await open('/pages/user/money/openpay?order_id=11', { as: shopper })
  expect([page.path, page.query]).toEqual(['/pages/article/contract/detail', { id: '11' }])
  order(11).contract_count = 0

  await open('/pages/user/money/openpay?order_id=11', { as: shopper })
  expect(page.text()).not.toContain('预存款支付')
  await page.tap('确认支付')
  await cashier()
  await page.tap('支付')
  await arrive('/pages/index/index')
  expect(order(11).receipts).toMatchObject([{ payer_id: 1 }])
})

/** Changes the number in the form of a prepared order. */
function agree(num: string) {
  const field = page.all('[aria-label="数量"]').at(-1) as HTMLInputElement
  field.value = num
  field.dispatchEvent(new Event('change'))
}

const hallNamed = (title: string) =>
  page.all('button.w-full').filter((row) => row.textContent?.trim() === title)[0]

test.each([
  ['others are left', undefined],
  ['the server sends no options then', null],
  ['its options come as an empty list then', []],
])('a chosen hall that somebody else has taken meanwhile stays chosen: %s', async (_, options) => {
  const feast = platform.db.products.find((each) => each.is_table && each.is_plan)
  const { merchant_id, sku } = feast as (typeof platform.db.products)[0]
  const where = { plan: FREE_DAY, ampm: '晚宴' }
  await checkout([entry(merchant_id, sku[0].id, where)])
  const hall = platform.db.books.filter(({ title }) => hallNamed(title))[1]
  await page.tap(hallNamed(hall.title))
  const taken = { book_id: hall.id, day: FREE_DAY, ampm: '晚宴', places: 1 }
  takeSlot(platform.db, { ...taken, member_id: 2 })
  if (options !== undefined) {
    const { data } = await $http.get<Preview>(orderItemsPreview, { items: page.query?.data })
    Object.assign(data.items[0].preview.preview, { options })
    respondWith(orderItemsPreview, data)
  }
  await page.tap(holding('button', '湖南路16号3幢201'))
  await page.back()
  await page.tap('提交订单')
  expect([page.toast(), made()]).toEqual(['所选现场已被预定，请重新选择', []])
})

test('a prepared banquet keeps its hall, asks for a missing place, and leaves the rest of a deposit due', async () => {
  const { db } = platform
  const feast = db.products.find((each) => each.is_table && each.is_plan) as (typeof db.products)[0]
  const hall = db.books.find(
    (book) =>
      book.merchant_id === feast.merchant_id && book.is_location && book.id !== feast.plan_book_id,
  ) as (typeof db.books)[0]
  db.staff.push({ ...db.staff[0], id: 99, merchant_id: feast.merchant_id })
  const spare = feast.table_rate
  const chosen = { plan: FREE_DAY, ampm: '晚宴', num: 2 * spare, istable: 1, table: 2 }
  const data = [entry(feast.merchant_id, feast.sku[0].id, chosen)]
  await checkout(data, '13800000004')
  await page.tap(hallNamed(hall.title))
  await page.tap('预设订单')
  agree(String(spare))
  await page.type('客户要付的金额', '500')
  await page.tap('定金')
  await page.tap('保存订单预设')
  await arrive('/pages/staff/apply/presetting/detail')

  feast.is_location_required = 1
  memberWith(shopper).location = ''
  const [, { code, params }] = db.presets
  const link = withQuery('/pages/order/create/order', { data: params, mode: `ps**${code}` })
  await open(link, { as: shopper })
  await page.tap('举办地点')
  await page.type('请输入举办地点', '西湖边')
  await page.tap('确认')
  expect(page.text()).toContain('待付尾款')
  expect(page.text()).not.toContain('预设优惠')
  await page.tap('提交订单')
  await arrive(PAY)
  const rest = toCents(feast.sku[0].price) * (spare + feast.is_table_money) - 50000
  const line = { location: hall.title, table_num: 1 }
  expect(made()).toMatchObject([{ pay: 50000, rest, lines: [line] }])

  await open(link, { as: shopper })
  await page.tap('查看订单')
  await shows(made()[0].order_sn)
})

test('an order that staff prepare costs its customer what both were shown', async () => {
  platform.db.staff.push({ ...platform.db.staff[0], id: 99, merchant_id: 4 })
  await open(withQuery('/pages/order/create/preorder', { data: [hire()] }), { as: '13800000004' })
  await page.type('客户要付的金额', '500')
  expect(page.text()).toMatch(/幅度：-\d+元/)
  agree('3')
  await shows('x 3')
  await page.tap('全款')
  await page.tap('保存订单预设')
  await arrive('/pages/staff/apply/presetting/detail')
  agree('2')
  await page.tap('保存')

  // the customer's phone does not have the measured route
  storage.remove('fleet_info')
  const [, { code, params }] = platform.db.presets
  const link = withQuery('/pages/order/create/order', { data: params, mode: `ps**${code}` })
  await open(link, { as: shopper })
  const shown = shownSum()
  await page.tap('提交订单')
  await arrive(PAY)
  expect(made()).toMatchObject([
    { preset_id: 2, pay: shown * 100, lines: [{ fleet: { to: '酒店' } }] },
  ])
})
