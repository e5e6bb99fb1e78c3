import { findOrRefuse, refuse, text } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import type { Bill, PayGroup } from '../payments/rules'
import { dueOf, receiveMoney, sharedOrder } from './rules'
import type { Order } from './samples'

interface Due {
  ids: number[]
  /** how many payments the orders had already received */
  paid: number
}

const timesPaid = (orders: Order[]) => orders.reduce((sum, order) => sum + order.receipts.length, 0)

/**
 * The bill for the unpaid orders of a checkout. If there are none, it is for the rest of its
 * presales.
 */
function billFor(all: Order[]): Bill<Due> {
  const waiting = [0, 202].map((status) => all.filter((order) => order.order_status === status))
  const orders = waiting.find((some) => some.length) ?? all
  const amount = orders.reduce((sum, order) => sum + dueOf(order), 0)
  const title = `订单${orders.map((order) => order.order_sn).join('、')}`
  const ids = orders.map((order) => order.id)
  return { title, amount, subject: { ids, paid: timesPaid(orders) } }
}

/** The orders of one checkout. */
export function ordersOfTrade(db: Db, member: Member, tradeNumber: unknown): Order[] {
  const orders = db.orders.filter(
    (order) => order.member_id === member.id && order.out_trade_no === text(tradeNumber),
  )
  return orders.length ? orders : refuse('订单不存在', 404)
}

const ordersOf = (db: Db, { ids }: Due) => ids.map((id) => findOrRefuse(db.orders, id))

/** A pay group for orders. `find` gets them from the payment request's data. */
export const payOrders = (
  find: (db: Db, member: Member, data: Record<string, unknown>) => Order[],
): PayGroup<Due> => ({
  bill: (db, member, data) => billFor(find(db, member, data)),
  check(db, due, { balance, outside }) {
    const orders = ordersOf(db, due)
    const amount = orders.reduce((sum, order) => sum + dueOf(order), 0)
    // Compare the number of payments too, because a presale's rest can be as high as its deposit.
    if (timesPaid(orders) !== due.paid) refuse('这笔款项已支付，请勿重复支付', 409)
    if (amount !== balance + outside) refuse('订单金额已变动，请重新支付', 409)
  },
  complete(db, due, { payer, balance, way }) {
    let left = balance
    for (const order of ordersOf(db, due)) {
      const amount = dueOf(order)
      const part = Math.min(left, amount)
      left -= part
      receiveMoney(db, order, { payer_id: payer.id, balance: part, outside: amount - part }, way)
    }
  },
})

const one = payOrders((db, member, data) => [sharedOrder(db, member, data.order_id)])
const batch = payOrders((db, member, data) => ordersOfTrade(db, member, data.out_trade_no))

export const payGroups = {
  order: one,
  orderUnite: { ...one, mixed: true },
  orderBatch: batch,
  orderUniteBatch: { ...batch, mixed: true },
  // Only a buyer's request for help lets a member pay somebody else's order.
  orderPeer: payOrders((db, _, data) => {
    const call = findOrRefuse(db.peerPays, data.peer_pay_id, '代付已失效')
    return [findOrRefuse(db.orders, call.order_id)]
  }),
}
