import type { Action } from '@/components/action-buttons/action'
import { $mConstDataConfig, formatMoney, type Id, int, isEmptyRecord, isOne, sameId } from '@/utils'
import type { StatusText, Table } from '@/utils/constData'
import type { Side } from './kinds'
import type { Order, OrderLine, ScoreConfig, ScorePart } from './types'

const { singleSkuText } = $mConstDataConfig

/** The page of a rental bike for its rider, opened with the id of the order line. */
export const ridePage = (id?: Id) => ({ route: '/pages/cycle/order', query: { id, t: 2 } })

/** Told to a buyer who is on another page when their order is created. */
export const ORDERED = '订单已提交，请在“我的订单”中支付'

/**
 * Where an order is shown: in a list with actions, on its own page, or as a short card, as in a
 * search or a form.
 */
export type Place = 'list' | 'detail' | 'card'

export const textOf = (table: Table<StatusText>, code: unknown) =>
  table.find(({ key }) => String(key) === String(code))?.value ?? ''

const orderStatusFilter = (code: unknown) => textOf($mConstDataConfig.orderStatus, code)

/**
 * The status text of an order. Lists show none for unpaid orders, which have a countdown or
 * buttons.
 */
export function orderStatusText(order: Order, place: Place): string {
  if (order.status_text && place !== 'card') return order.status_text
  if (place !== 'detail' && int(order.order_status) === 0) return ''
  return orderStatusFilter(order.order_status)
}

/** The status text of an order line. Rental bikes have texts of their own. */
export function filterProductStatus(
  line: OrderLine,
  tables: { refund: Table<StatusText>; order: Table<StatusText> } = {
    refund: $mConstDataConfig.refundStatus,
    order: $mConstDataConfig.orderStatus,
  },
): string {
  if (![0, -1, -2].includes(int(line.refund_status)))
    return textOf(tables.refund, line.refund_status)
  if (int(line.order_status) === 4)
    return textOf($mConstDataConfig.evaluateStatus, line.is_evaluate)
  if (isOne(line.order_status) && isOne(line.shipping_status)) return '已发货'
  return textOf(tables.order, line.order_status)
}

export const filterShippingType = (type: unknown) =>
  ['', '物流配送', '买家自提', '货到付款', '本地配送'][int(type)] ?? ''

/**
 * A button with its code for `useOrderActions`, its text, and the condition under which it is
 * shown.
 */
type Rule<Code, Subject> = [code: Code, text: string, offered: (subject: Subject) => boolean]

/** The highlighted buttons, for actions that the other side is waiting for. */
const URGENT: unknown[] = ['pay', 'price', 'delivery', 'sendBack']

/**
 * Actions that a shop cannot take on the buyer's behalf: it must not review itself, give up the buyer's
 * refund, which cannot be requested again, or put its own name on the buyer's invoice.
 */
const BUYERS_OWN: unknown[] = ['evaluation', 'evaluate', 'evaluateAgain', 'cancelRefund', 'invoice']

const offered = <Code, Subject>(
  rules: Rule<Code, Subject>[],
  subject: Subject,
  side: Side,
): Action<Code>[] =>
  rules
    .filter(([code, , fits]) => (side === 'buyer' || !BUYERS_OWN.includes(code)) && fits(subject))
    .map(([code, text]) => ({ code, text, primary: URGENT.includes(code) }))

export type OrderAction =
  | 'close'
  | 'delete'
  | 'delivery'
  | 'detail'
  | 'evaluation'
  | 'friendPay'
  | 'invoice'
  | 'pay'
  | 'price'
  | 'shipping'

const is = (order: Order, ...codes: number[]) => codes.includes(int(order.order_status))
const isRatable = (order: Order) => is(order, 3, 4) && int(order.is_evaluate) === 0

// our choice: money is due only in these two states.
export const isDue = (order: Order) => is(order, 0, 202)
/** our choice: a settled rental leaves the status 1, or its line has the `refund_status` 5. */
const isRunningBike = (order: Order) =>
  int(order.isfleet) === 2 && is(order, 1) && int(order.product?.[0]?.refund_status) !== 5
const hasParcel = (order: Order) => is(order, 2, 4) && !isOne(order.product?.[0]?.is_virtual)

/** The buttons of lists and of detail pages, in their order. */
type Buttons = Record<'list' | 'detail', Rule<OrderAction, Order>[]>

const ORDER_ACTIONS: Buttons = {
  list: [
    ['close', '取消订单', (order) => is(order, 0)],
    ['shipping', '查看物流', hasParcel],
    ['delete', '删除订单', (order) => is(order, -4)],
    ['detail', '订单详情', () => true],
    ['friendPay', '好友代付', isDue],
    ['pay', '立即支付', isDue],
    ['evaluation', '批量评价', isRatable],
    ['delivery', '确认收货', (order) => is(order, 2)],
  ],
  detail: [
    ['delete', '删除订单', (order) => is(order, -4)],
    ['close', '取消订单', (order) => is(order, 0)],
    ['friendPay', '好友代付', (order) => isOne(order.peer_pay?.status)],
    [
      'invoice',
      '申请开票',
      (order) =>
        Number(order.pay_money) > 0 &&
        !invoiceOf(order) &&
        !is(order, -4, 0, 202) &&
        // Staff cannot settle a rental that has an invoice.
        !isRunningBike(order),
    ],
    ['pay', '立即支付', isDue],
    ['shipping', '查看物流', (order) => is(order, 2, 3, 4) && !isOne(order.is_virtual)],
    ['evaluation', '批量评价', isRatable],
    ['delivery', '确认收货', (order) => is(order, 2)],
  ],
}
const STAFF_ACTIONS: Buttons = {
  list: [
    ['shipping', '查看物流', hasParcel],
    ['delete', '删除订单', (order) => is(order, -4)],
    ['detail', '订单详情', () => true],
    ['pay', '立即支付', (order) => is(order, 202)],
  ],
  detail: [
    ['price', '修改价格', (order) => isDue(order) && isOne(order.authedOptions?.orderUpdatePrice)],
  ],
}
export const orderActions = (order: Order, place: 'list' | 'detail', side: Side) =>
  offered((side === 'staff' ? STAFF_ACTIONS : ORDER_ACTIONS)[place], order, side)

export type LineAction =
  | 'evaluate'
  | 'evaluateAgain'
  | 'refund'
  | 'refundShipped'
  | 'refundCompleted'
  | 'contract'
  | 'sendBack'
  | 'cancelRefund'

const has = (line: OrderLine, field: 'order_status' | 'refund_status', ...codes: number[]) =>
  codes.includes(int(line[field]))
const mayEvaluate = (line: OrderLine) =>
  has(line, 'order_status', 3, 4) && has(line, 'refund_status', 0, -2, -3)
const mayAsk = (line: OrderLine) => has(line, 'refund_status', 0, -3)

const LINE_ACTIONS: Rule<LineAction, OrderLine>[] = [
  ['evaluate', '我要评价', (line) => mayEvaluate(line) && int(line.is_evaluate) === 0],
  ['evaluateAgain', '追加评价', (line) => mayEvaluate(line) && isOne(line.is_evaluate)],
  [
    'refund',
    '申请退款',
    (line) =>
      line.refundable === 1 &&
      has(line, 'order_status', 1) &&
      !isOne(line.shipping_status) &&
      mayAsk(line),
  ],
  [
    'refundShipped',
    '申请退换',
    (line) => has(line, 'order_status', 2, 3) && isOne(line.shipping_status) && mayAsk(line),
  ],
  [
    'refundCompleted',
    '申请退换',
    (line) => has(line, 'order_status', 4) && mayAsk(line) && !isOne(line.is_virtual),
  ],
  ['contract', '合同信息', (line) => int(line.contract_id) > 0],
  [
    'sendBack',
    '填写退货信息',
    (line) => has(line, 'order_status', 2, 3, 4) && has(line, 'refund_status', 2),
  ],
  ['cancelRefund', '取消退款', (line) => has(line, 'refund_status', 1, 2, 3, 4, -1)],
]
/**
 * The actions for an order line. Gifts have none, because they belong to the line they came with.
 */
export function lineActions(line: OrderLine, side: Side, order?: Order) {
  if (line.gift_flag > 0) return []
  // Only the buyer's time for a refund can end. A rental bike is given back at the desk instead.
  const refundable = side === 'buyer' ? line.refundable : int(order?.isfleet) === 2 ? 0 : 1
  return offered(LINE_ACTIONS, { ...line, refundable }, side)
}

/**
 * The buttons for a coupon that came with a line: choose a product in the shop, or see the order
 * that was placed with it.
 */
export function giftCouponActions(order: Order, line: OrderLine) {
  const { product_id, coupon } = order.options?.giftCoupon ?? {}
  if (!product_id || !coupon) return []
  const waits = has(line, 'order_status', 1) && !isOne(line.shipping_status) && mayAsk(line)
  const gift = waits && coupon[product_id.findIndex((id) => sameId(id, line.product_id))]
  if (!gift) return []
  const choose = {
    text: '请选择具体规格',
    route: '/pages/store/index',
    query: { mchid: gift.merchant_id },
  }
  const used = {
    text: '规格明细',
    route: '/pages/order/detail',
    query: { id: gift.use_order_id },
  }
  return [...(isOne(gift.status) ? [choose] : []), ...(gift.use_order_id > 0 ? [used] : [])]
}

/**
 * The price of a line. Lists and the order's own page show that of one piece. Short cards and forms
 * show what was paid for the whole line. So do lists for a line that costs money and points, whose
 * `price` may be what it costs without points. Points that were only a discount are left out.
 */
export function linePrice(line: OrderLine, place: Place, point = 0): string {
  const kind = int(line.point_exchange_type)
  const isWhole = place === 'card' || (place === 'list' && kind === 2)
  const money = formatMoney(isWhole ? line.product_money : line.price)
  if (line.gift_flag > 0 || !(point > 0) || ![2, 4].includes(kind)) return money
  // A product that costs points is always ordered alone, so the order's points are this line's.
  const points = `${isWhole || point % line.num ? point : point / line.num}积分`
  return kind === 4 ? points : `${money} + ${points}`
}

export function lineCount({ num, is_table, is_table_money, table_num }: OrderLine): string {
  const spare = is_table === '1' && is_table_money === '1' && table_num > 0
  return ` x ${Number(num)}${spare ? `+备${table_num}` : ''}`
}

/** The details of a line: option, date, place and spare tables. */
export function lineNotes(line: OrderLine, place: Place): string[] {
  const notes = [line.sku_name || singleSkuText]
  if (place === 'card') return notes
  if (int(line.isplan) && line.planDate) notes.push(`日期：${line.planDate} ${line.planTime ?? ''}`)
  if (line.location && place === 'detail') notes.push(line.location)
  if (line.is_table === '1') notes.push(line.table_num > 0 ? `备${line.table_num}` : '不用备')
  return notes
}

const SCORE_PARTS: [part: ScorePart, label: string][] = [
  ['plan_score', '策划'],
  ['loc_score', '布置'],
  ['service_score', '服务'],
  ['express_score', '配送'],
]
/** The ratings that apply to this line, with their initial stars. */
export const scoreParts = (config: ScoreConfig, line: OrderLine) =>
  SCORE_PARTS.map(([part, label]) => {
    const asked = config[part]
    const applies = asked?.types?.some((type) => int(type) === int(line.product_order_type))
    return { part, label, start: applies ? int(asked?.default) : 0 }
  }).filter(({ start }) => start > 0)

const filled = <T>(record: T | [] | undefined) =>
  isEmptyRecord(record) ? undefined : (record as T)
export const invoiceOf = (order: Order) => filled(order.invoice)
export const pickupOf = (order: Order) => filled(order.pickup)
