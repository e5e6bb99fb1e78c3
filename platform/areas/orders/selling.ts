/*
 * Lists and shows sold orders in two ways: the `merchantOrder` and `orderDetail` endpoints cover
 * the caller's current shop, while the `authed` ones cover everything that `soldBy` grants the
 * caller. Both lists run through `fits`, then paging, then `soldRecord`. The one change offered
 * here is a new price, which goes through `reprice`.
 */
import * as api from '../../../src/api/merchants'
import { type Call, findOrRefuse, type Module, mentions, text } from '../../core'
import { readIds } from '../../fields'
import { worksFor } from '../staff/rules'
import { inTab, soldRecord } from './record'
import { reprice } from './repricing'
import { soldBy, soldOrder } from './rules'
import type { Order } from './samples'

/** Whether an order matches a list's query. */
function fits(order: Order, query: Call['query']): boolean {
  // A missing or empty parameter accepts every order. The string "0" is not empty, so `status=0`
  // still narrows the list to unpaid orders.
  const is = (asked: unknown, value: number) =>
    !text(asked) || readIds(asked).includes(String(value))
  const { order_sn, receiver, lines } = order
  const names = [
    order_sn,
    receiver?.realname,
    receiver?.mobile,
    ...lines.map((line) => line.product_name),
  ]
  return (
    inTab(order, text(query.synthesize_status)) &&
    is(query.pay_status, order.pay_time ? 1 : 0) &&
    is(query.status, order.order_status) &&
    is(query.isfleet, order.isfleet) &&
    is(query.order_type, order.order_type) &&
    is(query.mid, order.merchant_id) &&
    mentions(query.keyword, ...names)
  )
}

/** The endpoints with which a shop's owner and staff manage its orders. */
export const sellingModule: Module = ({ db, get, put }) => {
  // `filter` returns a new array, so `reverse` leaves the table's own order alone. Reversing comes
  // before paging so that the first page starts with the orders added last.
  const listed = (call: Call, orders: Order[]) =>
    call
      .page(orders.filter((order) => fits(order, call.query)).reverse())
      .map((order) => soldRecord(db, order))
  const ofMyShop = (call: Call) => {
    const shop = call.myShop()
    return soldBy(db, call.me()).filter((order) => order.merchant_id === shop.id)
  }

  get(api.merchantOrder, (call) => listed(call, ofMyShop(call)))
  get(api.orderDetail, (call) =>
    soldRecord(db, findOrRefuse(ofMyShop(call), call.query.id, '订单不存在')),
  )

  get(api.authedOrder, (call) => listed(call, soldBy(db, call.me())))
  get(api.authedOrderDetail, (call) => {
    const order = soldOrder(db, call.me(), call.query.id)
    const mayReprice = worksFor(db, call.me(), order.merchant_id, 'orders.orderUpdatePrice')
    return { ...soldRecord(db, order), authedOptions: { orderUpdatePrice: mayReprice ? 1 : 0 } }
  })
  put(api.authedOrderUpdatePrice, (call) => {
    const order = soldOrder(db, call.me(), call.query.id)
    // The `orderUpdatePrice` flag of the detail only informs the client, so the permission is
    // checked again before `reprice` runs.
    call.worksFor(order.merchant_id, 'orders.orderUpdatePrice')
    reprice(db, order, call.body)
  })
}
