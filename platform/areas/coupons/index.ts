/*
 * Registers the coupon tables, endpoints, menu entries and order hooks as one area. The `declare
 * module` block derives the types on `Db` from `tables`, so a table added there is typed as well.
 * Both order hooks lead to `giveBack`.
 */
import type { Area } from '../../area'
import type { Db, Tables } from '../../db'
import { isWhollyRefunded } from '../orders/rules'
import type { Order } from '../orders/samples'
import { couponsModule } from './endpoints'
import { coupons, couponTypes } from './samples'
import { shopCouponsModule } from './shop'

const tables = { couponTypes, coupons }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

/** When an order is closed or refunded, its coupon can be used again until it expires. */
function giveBack(db: Db, order: Order) {
  // `stateOf` takes a coupon as used while `use_order_id` is set, so clearing it is what frees the
  // coupon. The dates stay, so it may come back as expired.
  for (const coupon of db.coupons)
    if (coupon.use_order_id === order.id) Object.assign(coupon, { use_order_id: 0, use_time: 0 })
}

export default {
  title: '优惠券',
  tables,
  endpoints: [couponsModule, shopCouponsModule],
  private: { member: { coupons: [] }, shop: { couponTypes: ['code'] } },
  menus: {
    member: [
      { title: '领券中心', icon: 'iconyouhuiquan', url: '/pages/user/coupon/list', order: 10 },
    ],
    merchant: [
      {
        group: '营销推广',
        title: '优惠券',
        icon: 'iconyouhuiquan',
        url: '/pages/merchant/coupon/list',
        order: 10,
      },
      {
        group: '营销推广',
        title: '优惠券设置',
        icon: 'iconshezhi',
        url: '/pages/merchant/coupon/index',
        order: 11,
      },
    ],
  },
  on: {
    orderClosed: giveBack,
    orderRefunded(db, order) {
      // After a partial refund the coupon stays used.
      if (isWhollyRefunded(order)) giveBack(db, order)
    },
  },
} satisfies Area
