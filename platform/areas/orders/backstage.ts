/*
 * Plays the people an order waits for besides its buyer: the shop that ships, hands out goods and
 * answers refund requests, and the friend who pays. Each function finds its record, refuses if the
 * state does not allow the step, and then moves the order or line on. The actions at the end just
 * pass form fields to these functions. Shipping and pickup share `handOver`, and both ways to a
 * refund end in `refundLine`.
 */
import dayjs from 'dayjs'
import { type Action, emit, type View } from '../../area'
import { findOrRefuse, now, refuse } from '../../core'
import type { Db } from '../../db'
import { settlePayment, startPayment } from '../payments/rules'
import { refundLine, tellBuyer } from './rules'
import type { Order, Parcel } from './samples'

function orderOf(db: Db, id: unknown): Order {
  return findOrRefuse(db.orders, id, '订单不存在')
}

function lineOf(db: Db, id: unknown) {
  // Line ids are looked up across all orders, and compared as strings because form fields arrive
  // as text.
  const order = db.orders.find((each) => each.lines.some((line) => String(line.id) === String(id)))
  if (!order) refuse('订单商品不存在')
  return { order, line: findOrRefuse(order.lines, id) }
}

/** Adds the parcel to all lines that are neither sent nor being refunded. */
function handOver(db: Db, order: Order, parcel: Parcel) {
  emit(db, 'orderLeaving', order)
  const lines = order.lines.filter((line) => !line.parcel && ![1, 5].includes(line.refund_status))
  if (!lines.length) refuse('订单没有可以发出的商品')
  // The lines share one parcel object, so a later change to its trace shows on each of them.
  for (const line of lines) line.parcel = parcel
  order.consign_time = now()
}

/** The shop ships the order. Without a carrier, it marks the service as done. */
export function ship(db: Db, orderId: unknown, company = '', express_no = '') {
  const order = orderOf(db, orderId)
  // A second parcel may follow, for lines whose refund was withdrawn or rejected.
  if (![1, 2].includes(order.order_status)) refuse('只能为已付款的订单发货')
  // Rentals and pickup orders have their own ways to finish and must not be completed by shipping.
  if (order.rental) refuse('单车订单请在还车时结账')
  if (order.shipping_type === 2) refuse('自提订单请核对自提码')
  const time = dayjs().format('YYYY-MM-DD HH:mm:ss')
  // The trace starts with the handover to the carrier. A service has no carrier and gets an empty
  // trace.
  const trace = company ? [{ value: `包裹已交给${company}`, time }] : []
  // Comes before the status change because it refuses when no line is left to send, and the order
  // should then stay as it was.
  handOver(db, order, { company, express_no, trace })
  order.order_status = 2
  order.company_name = company
  tellBuyer(db, order, company ? '商家已发货' : '服务已完成', '请确认后点击收货。', 'order_consign')
}

/** The shop hands over the goods for the right pickup code. */
export function handOut(db: Db, orderId: unknown, code: string) {
  const order = orderOf(db, orderId)
  // Just a paid order that has pickup data qualifies. A second attempt fails here, since the first
  // one moved the status to 3.
  if (order.order_status !== 1 || !order.pickup) refuse('该订单不能自提')
  if (order.pickup.pickup_code !== code) refuse('自提码不正确')
  handOver(db, order, { company: '', express_no: '', trace: [] })
  order.pickup.pickup_status = 1
  // Skips status 2: the buyer is present, so the order counts as received at once and gets its
  // `sign_time`.
  order.order_status = 3
  order.sign_time = now()
}

/** The shop answers a refund request. After a `final` refusal, the buyer cannot ask again. */
export function answerRefund(db: Db, lineId: unknown, agree: boolean, word = '', final = false) {
  const { order, line } = lineOf(db, lineId)
  // Status 1 is an open request, so the same request cannot be answered twice.
  if (line.refund_status !== 1 || !line.refund) refuse('没有待处理的售后申请')
  line.refund.answer = word
  // Type "1" needs no goods back and is refunded at once. For other types, agreeing just sets
  // status 2, and the money follows in `receiveReturn`.
  if (agree && line.refund.refund_type === '1') return refundLine(db, order, line)
  // Agreeing gives 2, a final refusal -1 and an ordinary one -3. `final` has no effect when the
  // shop agrees.
  line.refund_status = agree ? 2 : final ? -1 : -3
  const title = agree ? '请寄回商品' : '商家拒绝了售后申请'
  // Without a reply from the shop, the notice names the product instead.
  tellBuyer(db, order, title, word || `“${line.product_name}”`)
}

/** The shop has received the returned goods. */
export function receiveReturn(db: Db, lineId: unknown) {
  const { order, line } = lineOf(db, lineId)
  // Status 3 means that the buyer has sent the goods, so a refund cannot skip the return.
  if (line.refund_status !== 3) refuse('买家还未寄回商品')
  refundLine(db, order, line)
}

/** A friend pays an order for the buyer who asked for it. */
export function friendPays(db: Db, orderId: unknown, friendId: unknown) {
  // The buyer must have asked for this first, because the payment refers to the request's id.
  const call = db.peerPays.find((each) => String(each.order_id) === String(orderId))
  if (!call) refuse('买家还未发起代付')
  const friend = findOrRefuse(db.members, friendId)
  const data = { peer_pay_id: call.id }
  startPayment(db, friend, { order_group: 'orderPeer', pay_type: 1, data })
  // The payment is picked up as the last entry of the table, so nothing may add another one
  // between these calls.
  const payment = db.payments[db.payments.length - 1]
  settlePayment(db, payment, 'paid')
}

/**
 * Shared form fields. Their keys must match the names that the `run` functions below take apart.
 */
const order = { order: '订单编号' }
const line = { line: '订单商品编号' }

export const actions: Action[] = [
  {
    title: '商家发货或完成服务',
    fields: { ...order, company: '快递公司（服务留空）', code: '快递单号' },
    // An empty carrier field means a completed service, as `ship` tests `company` for truthiness.
    run: (db, { order, company, code }) => ship(db, order, company, code),
  },
  {
    title: '核对自提码',
    fields: { ...order, code: '自提码' },
    run: (db, { order, code }) => handOut(db, order, code),
  },
  {
    title: '同意售后',
    fields: { ...line, word: '回复' },
    run: (db, { line, word }) => answerRefund(db, line, true, word),
  },
  {
    title: '拒绝售后',
    fields: { ...line, word: '理由', final: '不可再申请时填 1' },
    // Just the exact text "1" makes the refusal final. Anything else lets the buyer ask again.
    run: (db, { line, word, final }) => answerRefund(db, line, false, word, final === '1'),
  },
  {
    title: '收到退货并退款',
    fields: line,
    run: (db, { line }) => receiveReturn(db, line),
  },
  {
    title: '好友代付',
    fields: { ...order, member: '付款会员编号' },
    run: (db, { order, member }) => friendPays(db, order, member),
  },
]

export const views: View[] = [
  {
    title: '全部订单',
    heads: ['编号', '会员', '状态', '自提码', '商品编号与售后状态'],
    // Shows the pickup code and line ids because the actions above ask for them. A line with id 12
    // and an open request reads "12：1".
    rows: (db) =>
      db.orders.map((each) => [
        each.id,
        each.member_id,
        each.order_status,
        each.pickup?.pickup_code ?? '',
        each.lines.map((line) => `${line.id}：${line.refund_status}`).join('，'),
      ]),
  },
]
