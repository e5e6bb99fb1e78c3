/*
 * Lets shop staff enter an unpaid order for dishes or replace the contents of one. The handler
 * first checks the caller's right at the shop, then reads the portions against the menu and
 * collects in `taken` all that follows from the basket. With an id in the query, `taken`
 * overwrites the existing order; without one, it becomes part of a new order. `changedOrder`
 * guards the change and also serves the menu when a basket is reopened.
 */
import { orderItemsCreate } from '../../../src/api/shop'
import { split } from '../../amounts'
import { add, type Call, fromJson, type Module, nextId, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import { serial } from '../checkout/placing'
import { payTime, soldOrder } from '../orders/rules'
import { OPEN_ORDER, type Order, type OrderLine, plainLine, plainOrder } from '../orders/samples'
import { centsOf, type Portions, readPortions } from './rules'

/** The payment choices. After `waits` seconds, an unpaid order closes. */
export const paymentTypes = [
  { value: 1, name: '餐后结账', waits: 12 * 3600 },
  { value: 2, name: '先付后上', waits: payTime },
]

/** The requested order. Refuses if it is already paid or the caller is not on the shop's staff. */
export function changedOrder(db: Db, call: Call): Order {
  const order = soldOrder(db, call.me(), call.query.id)
  // Both conditions are needed, since other kinds of orders, such as rentals, also start with
  // status 0.
  const isOpen = order.order_type === OPEN_ORDER && order.order_status === 0
  return isOpen ? order : refuse('该订单已不能修改', 409)
}

function orderLines(db: Db, portions: Portions[]): OrderLine[] {
  // The new lines are not stored yet, so asking for the next id again would repeat it. They count
  // up from this one by position instead.
  const firstId = nextId(db.orders.flatMap(({ lines }) => lines))
  // Shares out the rounded total by the lines' exact prices. Rounding each line alone could miss
  // the total: half portions of two dishes at 25 cents cost 12.5 each, which would round to 13 and
  // 13, while the order costs 25.
  const amounts = split(
    centsOf(portions),
    portions.map(({ dish, num }) => dish.price * num),
  )
  return portions.map(({ dish, num }, at) => ({
    ...plainLine(),
    id: firstId + at,
    product_id: dish.id,
    sku_id: dish.id,
    product_name: dish.title,
    product_picture: dish.cover,
    sku_name: '',
    route: `/pages/store/catering?id=${dish.merchant_id}`,
    num,
    price: dish.price,
    original: amounts[at],
    money: amounts[at],
    product_order_type: 4,
    is_virtual: 1,
  }))
}

/** Orders that staff enter at a table. Anybody who scans the code can pay. */
export const openOrdersModule: Module = ({ db, put }) => {
  put(orderItemsCreate, (call) => {
    const merchant_id = Number(call.query.merchant_id)
    const me = call.worksFor(merchant_id, 'orders.orderView')
    // Reads the first item of the first group. A missing level gives an empty object, so the
    // checks below handle it.
    const item = fromJson(call.body.items)?.[0]?.item ?? {}
    const portions = readPortions(db, merchant_id, item.data)
    const { waits } =
      paymentTypes.find(({ value }) => value === Number(item.payment_type)) ??
      refuse('请选择结账方式')
    const pay = centsOf(portions)
    // A change goes through here too, so it replaces all lines and starts the payment period
    // again, for example 12 hours from now for payment after the meal.
    const taken = {
      amounts: { original: pay, goods: pay, coupon: 0, point: 0, tax: 0, freight: 0, hire: 0 },
      pay,
      lines: orderLines(db, portions),
      buyer_message: text(item.buyer_message),
      close_time: now() + waits,
    }

    if (Number(call.query.id)) {
      const order = changedOrder(db, call)
      // The right was checked for the shop in the query and the dishes come from its menu, so the
      // order has to belong to that same shop.
      if (order.merchant_id !== merchant_id) refuse('订单不能改到其他商家')
      // Only the fields in `taken` are overwritten. The order keeps its serial numbers, member and
      // creation time.
      return { orders: [{ id: Object.assign(order, taken).id }] }
    }
    const order: Omit<Order, 'id'> = {
      ...plainOrder(),
      ...taken,
      order_sn: serial(),
      out_trade_no: serial(),
      member_id: me.id,
      merchant_id,
      order_type: OPEN_ORDER,
      order_status: 0,
      receipts: [],
      payment_explain: '',
      shipping_type: 5,
      company_name: '',
      receiver: null,
      created_at: now(),
      pay_time: 0,
      consign_time: 0,
      sign_time: 0,
      finish_time: 0,
    }
    return { orders: [{ id: add(db.orders, order).id }] }
  })
}
