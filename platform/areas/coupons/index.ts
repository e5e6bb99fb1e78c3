import type { Area } from '../../area'
import type { Tables } from '../../db'
import { couponsModule } from './endpoints'
import { coupons, couponTypes } from './samples'
import { shopCouponsModule } from './shop'

const tables = { couponTypes, coupons }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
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
    orderClosed(db, order) {
      for (const coupon of db.coupons) {
        if (coupon.use_order_id === order.id)
          Object.assign(coupon, { use_order_id: 0, use_time: 0 })
      }
    },
  },
} satisfies Area
