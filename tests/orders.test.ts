/*
 * Tests orders from two sides. The first half feeds hand-made orders and lines to the rule
 * functions and compares the texts, buttons and prices they return. The second half opens the real
 * order pages as one shopper, goes through cancelling, receiving, rating, refunding and invoicing,
 * and then looks at both the page and the stored order. The stored orders are changed in place
 * before a page opens, because the page shows what it loads at that moment.
 */
import { expect, test, vi } from 'vitest'
import { orderClose } from '@/api/shop'
import { feeRows, orderTimeLine } from '@/features/order/rows'
import {
  filterProductStatus,
  giftCouponActions,
  lineActions,
  linePrice,
  orderActions,
  orderStatusText,
} from '@/features/order/rules'
import type { Order, OrderLine } from '@/features/order/types'
import { useStack, withQuery } from '@/kit'
import { pickImages } from '@/kit/device/media'
import type { Order as Stored } from '../platform/areas/orders/samples'
import { now } from '../platform/core'
import { enter, open, page } from './app'
import { faults, loseNextAnswer, platform } from './setup'

// Replaces the picture picker alone, so that no file dialog is needed; the rest of the module
// stays real. The refund test decides what it returns.
vi.mock('@/kit/device/media', async (original) => ({
  ...(await original<object>()),
  pickImages: vi.fn(),
}))

const shopper = '13800000001'
/**
 * Returns the stored record itself, so assigning to it changes what the platform answers. The cast
 * hides a missing order, so the id must exist.
 */
const stored = (id: number) => platform.db.orders.find((order) => order.id === id) as Stored

/**
 * By default a paid line, not yet shipped, with no refund and no rating. Most states are strings
 * here, and a case may pass numbers to check how the type matters.
 */
const line = (fields: object = {}) =>
  ({
    product_id: 7,
    price: '50.00',
    product_money: '90.00',
    gift_flag: 0,
    order_status: '1',
    shipping_status: '0',
    refund_status: '0',
    is_evaluate: '0',
    is_virtual: '0',
    point_exchange_type: '1',
    ...fields,
  }) as OrderLine
const order = (fields: object = {}) =>
  ({ pay_money: '90.00', is_evaluate: '0', product: [line()], ...fields }) as Order
const texts = (buttons: { text: string }[]) => buttons.map(({ text }) => text).join(' ')

const friends = { peer_pay: { status: 1 } }
const virtual = { is_virtual: '1', product: [line({ is_virtual: '1' })] }
// The last three columns are the status text, the buttons in the list and those on the order's
// page. An invoice given as an empty array or object counts as none, so 申请开票 is still offered;
// with a type it goes away, as it does when nothing was paid. Virtual goods have no 查看物流, and an
// order whose product is null must not break the rules.
test.each<[string, object, string, string, string]>([
  ['0', friends, '', '取消订单 订单详情 好友代付 立即支付', '取消订单 好友代付 立即支付'],
  ['202', {}, '待付尾款', '订单详情 好友代付 立即支付', '立即支付'],
  ['1', { invoice: [] }, '已付款', '订单详情', '申请开票'],
  ['1', { invoice: {} }, '已付款', '订单详情', '申请开票'],
  ['1', { invoice: { type: 1 } }, '已付款', '订单详情', ''],
  ['1', { isfleet: '2' }, '已付款', '订单详情', ''],
  ['4', { isfleet: '2', is_evaluate: '1', ...virtual }, '已完成', '订单详情', '申请开票'],
  ['2', { pay_money: '0.00' }, '已发货', '查看物流 订单详情 确认收货', '查看物流 确认收货'],
  ['2', virtual, '已发货', '订单详情 确认收货', '申请开票 确认收货'],
  ['2', { product: null }, '已发货', '查看物流 订单详情 确认收货', '申请开票 查看物流 确认收货'],
  ['3', {}, '已收货', '订单详情 批量评价', '申请开票 查看物流 批量评价'],
  ['4', { is_evaluate: '1' }, '已完成', '查看物流 订单详情', '申请开票 查看物流'],
  ['-4', {}, '已关闭', '删除订单 订单详情', '删除订单'],
])('an order in status %s with %j', (order_status, fields, status, inList, onPage) => {
  const subject = order({ order_status, ...fields })
  expect(orderStatusText(subject, 'list')).toBe(status)
  expect(texts(orderActions(subject, 'list', 'buyer'))).toBe(inList)
  expect(texts(orderActions(subject, 'detail', 'buyer'))).toBe(onPage)
})

const shipped = { order_status: '2', shipping_status: '1' }
// refundable has to be the number 1: the string '1' offers no refund, and neither does a gift. An
// open or refused refund changes both the text and the buttons. With refund_status 5 even the
// rating is no longer offered, although the order is complete.
test.each<[object, string, string]>([
  [{ refundable: 1 }, '已付款', '申请退款'],
  [{ refundable: '1' }, '已付款', ''],
  [{ refundable: 1, gift_flag: 1 }, '已付款', ''],
  [{ shipping_status: '1' }, '已发货', ''],
  [shipped, '已发货', '申请退换'],
  [{ ...shipped, refund_status: '2' }, '待退回商品', '填写退货信息 取消退款'],
  [{ ...shipped, refund_status: '-1' }, '已发货', '取消退款'],
  [{ ...shipped, refund_status: '-3' }, '退款未通过', '申请退换'],
  [{ order_status: '4' }, '待评价', '我要评价 申请退换'],
  [{ order_status: '4', is_virtual: '1', is_evaluate: '1' }, '已评价', '追加评价'],
  [{ order_status: '4', refund_status: '-2' }, '待评价', '我要评价'],
  [{ order_status: '4', refund_status: '5' }, '已退款', ''],
  [{ contract_id: 3 }, '已付款', '合同信息'],
])('a line with %j is "%s" and offers "%s"', (fields, status, actions) => {
  expect(filterProductStatus(line(fields))).toBe(status)
  expect(texts(lineActions(line(fields), 'buyer'))).toBe(actions)
})

// The 20 points belong to the whole order of two pieces, so one piece shows 10. Short cards show
// the sum for the line and the order's page the price of a piece; lists depend on the exchange
// type. Type 1 ignores the points, type 4 shows nothing but points, and a gift leaves them out.
test.each<[object, number, ...string[]]>([
  [{}, 0, '¥50.00', '¥50.00', '¥90.00'],
  [{}, 20, '¥50.00', '¥50.00', '¥90.00'],
  [{ point_exchange_type: '2' }, 20, '¥50.00 + 10积分', '¥90.00 + 20积分', '¥90.00 + 20积分'],
  [{ point_exchange_type: '2', gift_flag: 1 }, 20, '¥50.00', '¥90.00', '¥90.00'],
  [{ point_exchange_type: '4' }, 20, '10积分', '10积分', '20积分'],
])(
  'two pieces with %j, in an order of %i points: %s on its page, %s in lists, %s on short cards',
  (fields, point, ...prices) => {
    const bought = line({ num: 2, ...fields })
    const places = ['detail', 'list', 'card'] as const
    expect(places.map((place) => linePrice(bought, place, point))).toEqual(prices)
  },
)

test('the time for a refund ends for the buyer only', () => {
  const late = line({ refundable: 0 })
  // With refundable at 0 the buyer gets no button, while the seller's side and the staff can still
  // start a refund.
  const offered = (['buyer', 'seller', 'staff'] as const).map((side) => lineActions(late, side))
  expect(offered.map(texts)).toEqual(['', '申请退款', '申请退款'])
})

test('a coupon that came with a line leads to its shop, then to the order made with it', () => {
  const coupon = [
    { status: 1, merchant_id: 4, use_order_id: 0 },
    { status: 2, merchant_id: 4, use_order_id: 31 },
  ]
  // Products and coupons are matched by position: product 7 has the first coupon, product 8 the
  // second. The ids are compared across types, since '7' is a string here. A coupon already used
  // leads to its order, 31, and an unused one to shop 4.
  const options = { giftCoupon: { product_id: ['7', 8], coupon } }
  const [first, second] = [7, 8].map((product_id) =>
    giftCouponActions(order({ options }), line({ product_id, gift_flag: 1 })),
  )
  expect(first).toMatchObject([{ text: '请选择具体规格', query: { mchid: 4 } }])
  expect(second).toMatchObject([{ text: '规格明细', query: { id: 31 } }])
})

test('free shipping stands in place of the freight, and a paid order has no closing time', () => {
  const marketingDetail = [{ marketing_type: 'full_mail', marketing_name: '满99包邮' }]
  // The campaign's name takes the place of the 9.00 freight in its row. Both total and payment
  // stay at 90.00, so the freight is not added anywhere.
  const fees = feeRows(
    order({ shipping_money: '9.00', product_money: '90', marketingDetail }),
    'buyer',
  )
  expect(fees.map(({ label, value }) => `${label} ${value}`)).toEqual([
    '总价 ¥90.00',
    '运费 满99包邮',
    '实付金额 ¥90.00',
  ])
  // Steps are listed with the latest first. The closing time is shown only while pay_time is '0',
  // which counts as unpaid although the string itself is truthy.
  const times = { created_at: '1700000000', close_time: '1700001800', pay_time: '1700000300' }
  const steps = (fields: object) => orderTimeLine(order(fields)).map(({ value }) => value)
  expect(steps(times)).toEqual(['订单支付', '订单创建'])
  expect(steps({ ...times, pay_time: '0' })).toEqual(['未付款订单关闭时间', '订单创建'])
})

test.each(['arrives', 'is lost'])(
  'a cancelled order leaves its tab if the answer %s',
  async (end) => {
    await open('/pages/order/order?state=0', { as: shopper })
    expect(page.text()).toContain(stored(9).order_sn)
    // The order is closed on the platform in both cases, so a missing answer must not leave it
    // standing in the tab.
    if (end === 'is lost') loseNextAnswer(orderClose)
    await page.tap('取消订单')
    await vi.waitFor(() => expect(page.text()).not.toContain(stored(9).order_sn))
    expect(stored(9).order_status).toBe(-4)
    // Another order must remain, which rules out a tab that was merely emptied.
    expect(page.text()).toContain(stored(7).order_sn)
  },
)

test('goods are received and rated; what was written about the others stays', async () => {
  // Set before the page opens, because 确认收货 is offered for shipped orders.
  stored(3).order_status = 2
  await open('/pages/order/detail?id=3', { as: shopper })
  await page.tap('确认收货')
  // The order is already received when the dialog appears; 确定 then leads on to the rating.
  expect(stored(3).order_status).toBe(3)
  await page.tap('确定')
  expect(page.path).toBe('/pages/order/evaluation/evaluation')

  const [cake, stickers] = page.all('textarea') as HTMLTextAreaElement[]
  // Both texts are entered before anything is sent, and the second is never entered again. Its
  // stored row at the end shows that it outlived the first submission.
  for (const [field, text] of [
    [cake, '很新鲜'],
    [stickers, '字迹清楚'],
  ] as const) {
    enter(field, text)
  }
  const send = async () => {
    page.all('form')[0].dispatchEvent(new Event('submit', { cancelable: true }))
    // One rated line is enough here, so on the second call this is true at once. The caller
    // therefore waits for its own sign that the second form has gone through.
    await vi.waitFor(() => expect(stored(3).lines.some((each) => each.is_evaluate)).toBe(true))
  }
  await send()
  await vi.waitFor(() => expect(page.all('form')).toHaveLength(1))
  expect(page.all('textarea')).toEqual([stickers])
  await send()
  await vi.waitFor(() => expect(page.path).toBe('/pages/order/detail'))
  // No stars are tapped, so the scores of 5 and the anonymous flag are the form's defaults.
  expect(platform.db.evaluates.slice(-2)).toMatchObject([
    { content: '很新鲜', scores: 5, express_score: 5, is_anonymous: 1 },
    { content: '字迹清楚' },
  ])
})

test('something can be added to what was said, once', async () => {
  await open('/pages/order/detail?id=1', { as: shopper })
  await page.tap('追加评价')
  await page.type('宝贝满足您的期待吗', '还想再买')
  page.all('form')[0].dispatchEvent(new Event('submit', { cancelable: true }))
  await vi.waitFor(() => expect(page.text()).toContain('已追评'))
  // Once the addition is stored, the button for it must be gone.
  expect(page.text()).not.toContain('追加评价')
  expect(platform.db.evaluates.find((each) => each.again_content === '还想再买')).toBeTruthy()
})

test('a refund with its reason and pictures reaches the shop', async () => {
  const file = new File(['x'], 'box.png')
  // Stands in for the upload. Its address, not the local blob path of the picked file, must end up
  // as evidence in the stored refund.
  faults.set('file/images', async () => Response.json({ code: 200, data: { url: '/box.png' } }))
  vi.mocked(pickImages).mockResolvedValue([{ path: 'blob:box', file, size: 1, name: 'box.png' }])
  await open('/pages/order/detail?id=5', { as: shopper })
  await page.tap('申请退换')
  await page.tap('退货退款')
  await page.tap('请选择')
  await page.tap('少件含缺少配件')
  await page.tap(page.all('[aria-label="添加图片"]')[0])
  page.all('form')[0].dispatchEvent(new Event('submit', { cancelable: true }))

  await vi.waitFor(() => expect(page.path).toBe('/pages/order/detail'))
  expect(stored(5).lines[0].refund).toMatchObject({
    refund_type: '2',
    refund_reason: '少件含缺少配件',
    refund_evidence: ['/box.png'],
  })
  await vi.waitFor(() => expect(page.text()).toContain('退款申请中'))
})

test('a refund form shows what it refunds, whatever its link says', async () => {
  // Takes just the id from the line and puts a false name and price into the link, so the page can
  // show the true ones only by loading them.
  const form = (order_id: number, { id }: { id: number }) =>
    open(
      withQuery('/pages/order/refund/refund', {
        order_id,
        data: { id, product_name: '铅笔', product_money: '1.00' },
        refundType: 2,
      }),
      { as: shopper },
    )
  const [line] = stored(5).lines
  await form(5, line)
  expect(page.text()).toContain(line.product_name)
  expect(page.text()).not.toMatch(/铅笔|¥1.00/)
  // The line exists but belongs to order 3, so under order 5 there is nothing to refund.
  await form(5, stored(3).lines[0])
  expect(page.text()).toContain('没有要退款的商品')
})

test.each([3, 4] as const)(
  'a case of an order in status %i is opened and withdrawn',
  async (status) => {
    Object.assign(stored(5), { order_status: status, sign_time: now() })
    await open('/pages/order/detail?id=5', { as: shopper })
    await page.tap('申请退换')
    // Submitted as it opens, without a reason or a picture, so the form's initial values have to
    // be enough.
    page.all('form')[0].dispatchEvent(new Event('submit', { cancelable: true }))
    await page.tap('取消退款')
    await page.tap('确定')
    await vi.waitFor(() => expect(page.toast()).toBe('取消成功'))
  },
)

test('a chosen invoice title asks for its content once', async () => {
  await open('/pages/order/detail?id=5', { as: shopper })
  // The page exposes invoiceItem, and assigning to it acts like the return from choosing an
  // invoice title.
  const exposed = useStack().current.value?.exposed.value as { invoiceItem: unknown }
  exposed.invoiceItem = { id: platform.db.invoices[0].id }
  await vi.waitFor(() => expect(page.text()).toContain('发票类型'))
  await page.tap('确定')
  await vi.waitFor(() => expect(page.text()).toContain('开具发票'))
  expect(stored(5).invoice?.title).toBe(platform.db.invoices[0].title)
  // Cleared after use; a value left here could ask for the content again.
  expect(exposed.invoiceItem).toBeNull()
})

// Order 11 belongs to another member. Each of these pages must treat it as unknown and not let its
// number slip out.
test.each([
  '/pages/order/detail?id=11',
  '/pages/order/shipping/shipping?id=11',
  '/pages/order/evaluation/evaluation?order_id=11',
])("another member's order does not exist: %s", async (route) => {
  await open(route, { as: shopper })
  expect(page.text()).toContain('订单不存在重新加载')
  expect(page.text()).not.toContain(stored(11).order_sn)
})
