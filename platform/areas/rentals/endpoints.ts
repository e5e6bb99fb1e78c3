/*
 * Handles bike rentals as a special kind of order, from the scanned code to the final settlement.
 * Riders preview, place and return a rental or report a fault; the desk confirms the pick-up
 * point, deducts repair time, accepts the return and settles. Handlers find their order through
 * ridden, for the rider's own orders, or lent, which also demands the right to the rental desk.
 * Some endpoints are shared with other orders, so their when condition lets only rentals through.
 * Progress is kept as times in order.rental.
 */
import * as bike from '../../../src/api/bike'
import { orderRefundApply } from '../../../src/api/member'
import { authedOrderDetail } from '../../../src/api/merchants'
import { orderCreate, orderPreview } from '../../../src/api/shop'
import { money } from '../../amounts'
import { type Call, fromJson, type Module, now, refuse, text } from '../../core'
import { orderOf, soldOrder, tellSeller } from '../orders/rules'
import type { Order } from '../orders/samples'
import { deskRecord, rideRecord, tariffOf } from './record'
import {
  checkRiding,
  holderOf,
  isRental,
  placeRental,
  pointOf,
  type RentalOrder,
  settle,
  standOf,
} from './rules'

const rented = (order: Order) => (isRental(order) ? order : refuse('这不是单车订单'))

/** Bikes that can be rented for a deposit. */
export const rentalsModule: Module = ({ db, get, post }) => {
  const bikeOf = (data: unknown) =>
    db.bikes.find(({ id }) => String(id) === text(fromJson(data)?.sku_id))
  // Several calls send the id of an order's first line instead of the order's own id.
  const withLine = (id: unknown) => db.orders.find(({ lines }) => String(lines[0].id) === text(id))
  const ridden = (call: Call, id: unknown) => rented(orderOf(db, call.me(), id))
  // The order is looked up first because the right is checked for the merchant who sold it.
  const lent = (call: Call, id: unknown) => {
    const order = rented(soldOrder(db, call.me(), id))
    call.worksFor(order.merchant_id, 'rentals.rentalDesk')
    return order
  }

  // The answer for an unknown bike and for one that another member holds: no stock and no order.
  const none = { get: { isfleet: 2, stock: 0, order: { id: 0 } } }
  function ride(order: RentalOrder) {
    const { repair_phone } = standOf(db, order.merchant_id).config
    return { get: { ...none.get, order: rideRecord(order), merchant_config: { repair_phone } } }
  }
  function offer(call: Call, data: unknown) {
    const me = call.me()
    const scanned = bikeOf(data)
    const holder = scanned && holderOf(db, scanned)
    if (!scanned || (holder && holder.member_id !== me.id)) return none
    // A paid order of this member shows the ride. An unpaid one falls through, so the deposit is
    // offered again.
    if (holder?.pay_time) return ride(holder)
    const deposit = money(scanned.deposit)
    return {
      products: [
        {
          product_name: scanned.name,
          sku_name: '押金',
          product_original_money: deposit,
          ...tariffOf(scanned),
        },
      ],
      preview: { product_money: deposit, shipping_money: '0.00', point: 0 },
      coupons: [],
      merchant_id: scanned.merchant_id,
      contract_count: 0,
      isplan: 0,
      get: { ...none.get, stock: 1, type: 'buy_now', data: JSON.stringify({ sku_id: scanned.id }) },
    }
  }

  get(orderPreview, (call) => {
    if (!call.query.id) return offer(call, call.query.data)
    const order = ridden(call, withLine(call.query.id)?.id)
    // An unpaid order leads back to the offer for the bike on its first line.
    return order.pay_time ? ride(order) : offer(call, order.lines[0])
  })
  post(orderCreate, (call) => {
    const me = call.me()
    const scanned = bikeOf(call.body.data) ?? refuse('扫码无效，请换车扫码！', 404)
    const holder = holderOf(db, scanned)
    // The member's own order is tested first, so the next test meets only those of other members
    // and can say that the bike is taken.
    if (holder?.member_id === me.id) refuse('这辆车已由您下单，请在我的订单中查看', 409)
    if (holder) refuse('这辆车已被借走，请换车扫码！', 409)
    return { id: placeRental(db, me, scanned, text(call.body.buyer_message)).id, pay_status: 0 }
  })

  post(
    orderRefundApply,
    (call) => {
      const order = ridden(call, withLine(call.body.id)?.id)
      checkRiding(order)
      // After the desk has accepted the return, refund_status is 4, and a repeated request must
      // not set it back to 1.
      if (!order.rental.pass_time) order.lines[0].refund_status = 1
      order.rental.return_time = now()
      return order.rental.return_time
    },
    { when: ({ body }) => isRental(withLine(body.id)) },
  )
  post(bike.refundCycle, (call) => {
    const order = ridden(call, call.query.id)
    checkRiding(order)
    if (order.rental.pass_time) refuse('已还车，无需报修')
    tellSeller(db, order, 'refund', '单车报修')
    order.rental.report_time = now()
    return order.rental.report_time
  })

  get(
    authedOrderDetail,
    (call) => deskRecord(db, rented(soldOrder(db, call.me(), call.query.id))),
    {
      when: ({ query }) => isRental(db.orders.find(({ id }) => String(id) === query.id)),
    },
  )
  post(bike.confirmInfo, (call) => {
    const order = lent(call, call.query.id)
    // The pick-up point can be set only while the order awaits payment. Whoever confirms it
    // becomes the order's staff member.
    if (order.order_status !== 0) refuse('订单已支付或已关闭')
    order.rental.brand_id = pointOf(db, order, call.body.brand_id)
    order.staff_id = call.me().id
  })
  post(bike.repairCycle, (call) => {
    const order = lent(call, call.query.id)
    checkRiding(order)
    const minutes = text(call.body.consign_time_adjust)
    // Only digits pass, so empty, negative and decimal input is refused. The pause cannot exceed
    // the time since payment, rounded up to whole minutes: after 605 seconds, at most 11.
    if (!/^\d+$/.test(minutes) || Number(minutes) > Math.ceil((now() - order.pay_time) / 60))
      refuse('正确输入暂停分钟数')
    Object.assign(order.rental, { repair_minutes: Number(minutes), repair_done: now() })
  })
  post(bike.refundPass, (call) => {
    const order = lent(call, withLine(call.body.id)?.id)
    checkRiding(order)
    // From now on refundCycle refuses fault reports, and a repeated return request leaves
    // refund_status alone.
    order.rental.pass_time = now()
    order.lines[0].refund_status = 4
  })
  post(bike.refundMoney, (call) => settle(db, lent(call, withLine(call.query.id)?.id), call.body))
}
