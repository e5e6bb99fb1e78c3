/*
 * Starts payments, reports on a paid checkout and lets friends pay somebody's order. Starting is
 * left to `startPayment`; the other endpoints read orders and build on `orderRecord`. The
 * endpoints for friends share `peerPayOf`, which decides who may open the order and creates the
 * request if there is none, and they pass the order through `friendsView` before it leaves.
 */
import * as common from '../../../src/api/common'
import * as member from '../../../src/api/member'
import * as merchants from '../../../src/api/merchants'
import * as shop from '../../../src/api/shop'
import { money } from '../../amounts'
import { add, type Call, findOrRefuse, type Module, refuse, text } from '../../core'
import { ordersOfTrade } from '../orders/paying'
import { orderRecord, withoutPrice } from '../orders/record'
import { orderOf, soldBy } from '../orders/rules'
import { OPEN_ORDER, type Order } from '../orders/samples'
import { startPayment } from './rules'
import type { PeerPay } from './samples'

/**
 * An order as a friend who pays it sees it: the products and the amount, without addresses or
 * dates.
 */
const friendsView = ({
  invoice: _,
  buyer_message: __,
  receiver_name: _1,
  receiver_mobile: _2,
  receiver2_name: _3,
  receiver2_mobile: _4,
  receiver_region_name: _5,
  receiver_address: _6,
  pickup: _7,
  product,
  ...open
}: ReturnType<typeof orderRecord>) => ({
  ...open,
  product: product.map((line) => ({ ...line, ...nowhere })),
})
/**
 * Spread after the line's own fields, so the keys stay in the answer and only their values become
 * empty.
 */
const nowhere = {
  location: '',
  planDate: '',
  planTime: '',
  fleet_from_name: '',
  fleet_to_name: '',
}

export const paymentsModule: Module = ({ db, get, post, put }) => {
  post(common.payCreate, (call) => startPayment(db, call.me(), call.body))

  get(merchants.orderPayMapDetail, (call) => {
    const all = ordersOfTrade(db, call.me(), call.query.out_trade_no)
    // Closed orders are dropped first, so one of them doesn't block the report on the others of
    // the same checkout. Of those left, each must have a `pay_time`.
    const orders = all.filter((order) => order.order_status !== -4)
    if (!orders.length || orders.some((order) => !order.pay_time)) refuse('支付记录不存在', 404)
    const first = orderRecord(db, orders[0])
    // The sum takes the first payments only: a presale with `pay` 200000 and `rest` 2480000 adds
    // 200000 cents. The set names a shipping method once, even if several orders share it.
    return {
      id: first.id,
      order_sn: orders[0].out_trade_no,
      pay_money: money(orders.reduce((sum, order) => sum + order.pay, 0)),
      pay_time: first.pay_time,
      payment_explain: first.payment_explain,
      shipping_explain: [
        ...new Set(orders.map((each) => orderRecord(db, each).shipping_explain)),
      ].join('、'),
    }
  })

  /**
   * The buyer's or shop's request that friends pay an order. An order made at a table needs none.
   */
  const peerPayOf = (call: Call, orderId: unknown): { order: Order; peerPay: PeerPay } => {
    const order = db.orders.find((each) => String(each.id) === text(orderId) && !each.is_deleted)
    const peerPay = db.peerPays.find((each) => each.order_id === order?.id)
    const { viewer } = call
    // Without an existing request, only the buyer, the shop's people or anybody with a table order
    // gets further. Once a request exists, its order opens for everyone, with or without a login.
    const mayOpen =
      order &&
      (order.member_id === viewer?.id ||
        order.order_type === OPEN_ORDER ||
        (viewer && soldBy(db, viewer).includes(order)))
    if (!order || !(peerPay || mayOpen)) refuse('订单不存在或尚未发起代付', 404)
    return { order, peerPay: peerPay ?? add(db.peerPays, { order_id: order.id, leave_word: '' }) }
  }

  get(member.peerPayOrderDetail, (call) => {
    call.me()
    const { order, peerPay } = peerPayOf(call, call.query.order_id ?? call.query.id)
    return { ...friendsView(orderRecord(db, order)), peer_pay_id: peerPay.id }
  })

  get(shop.peerPayDetail, (call) => {
    const { order, peerPay } = peerPayOf(call, call.query.id)
    const { product, ...record } = friendsView(orderRecord(db, order))
    const { id, nickname, head_portrait } = findOrRefuse(db.members, order.member_id)
    // Status 202 gives `pay_status` 0 like an unpaid order, because the rest of the presale is
    // still due. `user` stays an empty object for a visitor without a login.
    return {
      order: record,
      product: product.map(withoutPrice),
      member: { id, nickname, head_portrait },
      user: call.viewer ? { member: { id: call.viewer.id } } : {},
      peerPay: { ...peerPay, pay_status: [0, 202].includes(order.order_status) ? 0 : 1 },
      config: { seek_help_desc: db.settings.seek_help_desc ?? '' },
    }
  })

  put(shop.peerPayUpdate, (call) => {
    const order = orderOf(db, call.me(), call.query.id)
    peerPayOf(call, order.id).peerPay.leave_word = text(call.body.leave_word)
  })
}
