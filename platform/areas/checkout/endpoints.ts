/*
 * Connects the checkout requests to the code that does the work: the preview, the freight and
 * coupon amounts for one shop, and the creation of orders. Each request rebuilds its baskets from
 * what the app sent, so nothing is kept between the preview and the order. Amounts are cents
 * internally and are converted for the response.
 */
import * as shop from '../../../src/api/shop'
import { money } from '../../amounts'
import { type Call, findOrRefuse, type Module, text } from '../../core'
import { groupOf } from '../campaigns/groups'
import { couponsFor, discountFor } from '../coupons/rules'
import { deliveryKinds, freightOf } from '../delivery/rules'
import { fillBaskets, readItems } from './baskets'
import { placeOrders } from './placing'
import { previewOf } from './preview'

export const checkoutModule: Module = ({ db, get, post }) => {
  get(shop.orderItemsPreview, (call) => {
    const me = call.me()
    const { items, mode } = call.query
    const baskets = fillBaskets(db, me, readItems(items), text(mode))
    // The preview assumes the member's default address. Without one, `previewOf` gets undefined.
    const address = call.mine(db.addresses).find((each) => each.is_default)
    return previewOf(db, me, baskets, address)
  })

  /** The requests for freight and coupons send the item's fields for one shop in the query. */
  const basketOf = (call: Call) =>
    fillBaskets(db, call.me(), readItems(call.query), text(call.query.mode))[0]

  get(shop.orderFreightFee, (call) => {
    const basket = basketOf(call)
    const { address_id, company_id, shipping_type } = call.query
    const address = address_id ? findOrRefuse(call.mine(db.addresses), address_id) : undefined
    // Kind 5 stands for a basket without any delivery kinds. Otherwise only "4" is taken from the
    // request, and another value is priced as kind 1.
    const kind = deliveryKinds(db, basket).length ? (shipping_type === '4' ? 4 : 1) : 5
    return { shipping_money: money(freightOf(db, basket, kind, address, company_id)) }
  })

  get(shop.orderCouponFee, (call) => {
    const basket = basketOf(call)
    const mine = couponsFor(db, call.me(), basket)
    const coupon = findOrRefuse(mine, call.query.coupon_id, '优惠券不可用或已失效')
    // The discount is in cents, so 1250 is returned as the number 12.5.
    return discountFor(db, coupon, basket).discount / 100
  })

  post(shop.orderItemsCreate, (call) => {
    const orders = placeOrders(db, call.me(), call.body.items)
    // The first order exists because `readItems` refuses an empty list.
    const [{ id, out_trade_no }] = orders
    return {
      // A checkout with several orders is identified by its trade number.
      id: orders.length === 1 ? id : out_trade_no,
      out_trade_no,
      pay_money: money(orders.reduce((sum, order) => sum + order.pay, 0)),
      wholesale_id: groupOf(db, orders[0])?.id ?? '',
      orders: orders.map((order) => ({ id: order.id, contract_count: order.contract_count })),
    }
  })
}
