import { money, split } from '../../amounts'
import { emit } from '../../area'
import { DAY, findOrRefuse, now, refuse } from '../../core'
import type { Db } from '../../db'
import { releaseSlot } from '../books/slots'
import { balanceOf, changeAccount, notify } from '../members/rules'
import type { Member } from '../members/samples'
import { employersOf, type Right, worksFor } from '../staff/rules'
import { dated, type Order, type OrderLine, type Receipt } from './samples'

declare module '../../area' {
  interface Events {
    /** The shop has changed the price. `before` is the result of `lineTotals` before the change. */
    orderRepriced: [order: Order, before: number[]]
    /** A payment has arrived. A presale is paid twice, and `order.rest` is what is still due. */
    orderPaid: [order: Order]
    /** The shop is about to ship or hand over the order. A handler may refuse to stop that. */
    orderLeaving: [order: Order]
    /** The order was closed without a payment. */
    orderClosed: [order: Order]
    /** A line was refunded. After the last line, the order's status is -4. */
    orderRefunded: [order: Order, line: OrderLine]
    /** The order was received, and the time for complaints is over. */
    orderFinished: [order: Order]
  }
}

/** How many seconds an order waits for its payment, and a received one for complaints. */
export const payTime = 30 * 60

/** The initial times of a new order. */
export const justPlaced = () => ({
  created_at: now(),
  close_time: now() + payTime,
  pay_time: 0,
  consign_time: 0,
  sign_time: 0,
  finish_time: 0,
})
const graceTime = 7 * DAY

const back = { undoes: true }
const owner = (db: Db, order: Order) => findOrRefuse(db.members, order.member_id)
const route = (order: Order) => `/pages/order/detail?id=${order.id}`

export function tellBuyer(db: Db, order: Order, title: string, content: string, target_type = '') {
  const target = target_type
    ? { target_type, target_id: order.id }
    : { action: 'custom', url: route(order) }
  notify(db, order.member_id, { title, content, ...target })
}

/** Notifies the shop's owner, and those of the staff who may open orders. */
export function tellSeller(db: Db, order: Order, what: 'success' | 'refund', title: string) {
  const notice = { title, content: `订单号：${order.order_sn}`, target_id: order.id }
  for (const member of db.members) {
    if (member.merchant_id === order.merchant_id)
      notify(db, member.id, { ...notice, target_type: `merchant_order_${what}` })
    else if (employersOf(db, member).length && soldBy(db, member).includes(order))
      notify(db, member.id, { ...notice, target_type: `staff_order_${what}` })
  }
}

/** Returns a line's stock, or releases the time parts that it booked. */
export function releaseLine(db: Db, order: Order, line: OrderLine) {
  if (!line.held) return
  line.held = 0
  const sku = db.products.flatMap((product) => product.sku).find((each) => each.id === line.sku_id)
  if (sku && !line.is_plan) sku.stock += line.num
  releaseSlot(db, order.id, line.plan_ids)
}

/** Closes an unpaid order and returns the stock, time parts and points that it used. */
export function closeOrder(db: Db, order: Order) {
  // The order may have expired just before the buyer closed it.
  if (order.order_status === -4) return
  if (order.order_status !== 0) refuse('订单已支付，不能取消')
  order.order_status = -4
  order.close_time = Math.min(order.close_time, now())
  for (const line of order.lines) releaseLine(db, order, line)
  if (order.point)
    changeAccount(db, owner(db, order), 'integral', order.point, '订单关闭退回', back)
  emit(db, 'orderClosed', order)
}

export function finishOrder(db: Db, order: Order) {
  order.order_status = 4
  order.finish_time = now()
  const kept = order.lines.filter((line) => !isRefunded(line))
  const points = kept.reduce((sum, line) => sum + line.give_point, 0)
  if (points) changeAccount(db, owner(db, order), 'integral', points, '购物送积分')
  emit(db, 'orderFinished', order)
}

export function passTime(db: Db) {
  for (const order of db.orders) {
    if (order.order_status === 0 && order.close_time <= now()) closeOrder(db, order)
    if (order.order_status === 3 && order.sign_time + graceTime <= now()) finishOrder(db, order)
  }
}

/** The amount that is due now. Refuses if the order cannot be paid. */
export function dueOf(order: Order): number {
  if (order.order_status === -4) refuse('订单已关闭，不能支付', 409)
  if (order.order_status !== 0 && order.order_status !== 202)
    refuse('订单已支付，请勿重复支付', 409)
  if (!isPayable(order))
    refuse(order.contract_count ? '请先签署合同再支付' : '请等待工作人员确认后再支付')
  return order.order_status === 0 ? order.pay : order.rest
}

export const isPayable = (order: Order) =>
  !order.contract_count && (order.isfleet !== 2 || order.staff_id > 0)

/** Records a payment of the amount that is due. */
export function receiveMoney(db: Db, order: Order, receipt: Receipt, explain: string) {
  if (order.order_status === 202) {
    const totals = lineTotals(order)
    for (const [at, line] of order.lines.entries()) line.money = totals[at]
    order.pay += order.rest
    order.rest = 0
  } else {
    order.pay_time = now()
    for (const line of order.lines) {
      const product = db.products.find((each) => each.id === line.product_id)
      if (product) product.total_sales += line.num
    }
  }
  order.order_status = order.rest ? 202 : 1
  order.payment_explain = explain
  order.receipts.push(dated(receipt, now()))
  tellBuyer(
    db,
    order,
    '支付成功',
    `订单${order.order_sn}已支付${money(receipt.balance + receipt.outside)}元。`,
  )
  tellSeller(db, order, 'success', '您有新的订单')
  emit(db, 'orderPaid', order)
}

/** Refunds an order, first through the payment providers and then to the payer's balance. */
export function payBack(db: Db, order: Order, cents: number) {
  let left = cents
  for (const receipt of order.receipts) {
    const outside = Math.min(receipt.outside, left)
    receipt.outside -= outside
    left -= outside
    const balance = Math.min(receipt.balance, left)
    receipt.balance -= balance
    left -= balance
    if (outside || balance) receipt.refunded_at = now()
    const payer = findOrRefuse(db.members, receipt.payer_id)
    if (balance) changeAccount(db, payer, 'money', balance, '订单退款', back)
  }
}

const isRefunded = (line: OrderLine) => line.refund_status === 5 || line.gift_flag === 1

export const isWhollyRefunded = (order: Order) => order.lines.every(isRefunded)

/**
 * Takes back the points earned by a line. If the buyer has spent some, it takes only what is left.
 */
function takeBackPoints(db: Db, buyer: Member, { give_point }: OrderLine) {
  const points = Math.min(give_point, balanceOf(db, buyer, 'integral'))
  if (points) changeAccount(db, buyer, 'integral', -points, '退款扣回', back)
}

/** Refunds a line and closes its refund request. */
export function refundLine(db: Db, order: Order, line: OrderLine) {
  line.refund_status = 5
  const unshipped = order.order_status === 1
  if (unshipped || line.is_plan) releaseLine(db, order, line)
  if (line.point) changeAccount(db, owner(db, order), 'integral', line.point, '订单退款退回', back)
  if (order.order_status === 4) takeBackPoints(db, owner(db, order), line)
  payBack(db, order, line.money)
  if (order.order_status !== 4 && isWhollyRefunded(order)) {
    order.order_status = -4
    if (unshipped) {
      // Nothing was shipped, so refund freight and tax as well, and return the gifts to the stock.
      payBack(db, order, Number.POSITIVE_INFINITY)
      for (const gift of order.lines) releaseLine(db, order, gift)
    }
  }
  tellBuyer(
    db,
    order,
    '退款成功',
    `“${line.product_name}”的款项已退回原支付账户。`,
    'order_return_money',
  )
  emit(db, 'orderRefunded', order, line)
}

/** One of the member's own orders. Others are refused as if they did not exist. */
export function orderOf(db: Db, member: Member, id: unknown): Order {
  const mine = db.orders.filter((order) => order.member_id === member.id && !order.is_deleted)
  return findOrRefuse(mine, id, '订单不存在')
}

/**
 * The orders of the shops that the member owns or may see as staff. Rental staff see only rentals.
 */
export function soldBy(db: Db, member: Member): Order[] {
  const shopsWith = (right: Right) =>
    db.merchants.filter(({ id }) => worksFor(db, member, id, right)).map(({ id }) => id)
  const [shops, desks] = [shopsWith('orders.orderView'), shopsWith('rentals.rentalDesk')]
  return db.orders.filter(
    ({ merchant_id, rental, is_shop_deleted }) =>
      !is_shop_deleted && (shops.includes(merchant_id) || (rental && desks.includes(merchant_id))),
  )
}

export const soldOrder = (db: Db, member: Member, id: unknown) =>
  findOrRefuse(soldBy(db, member), id, '订单不存在')

/** An order that the member has bought or sold, for actions that are open to both sides. */
export const sharedOrder = (db: Db, member: Member, id: unknown) =>
  soldBy(db, member).find((order) => String(order.id) === String(id)) ?? orderOf(db, member, id)

/** The full price of each line: its part of the first payment plus its part of the rest. */
export function lineTotals({ lines, rest }: Order): number[] {
  const shares = split(
    rest,
    lines.map((line) => line.money),
  )
  return lines.map((line, at) => line.money + shares[at])
}
