/*
 * Declares the orders area as one object that ties together its table, endpoints, rights, menus,
 * private fields and hooks for payments and passing time. The behaviour itself sits in the
 * imported modules, and `satisfies Area` checks that they fit.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { actions, views } from './backstage'
import { ordersModule } from './endpoints'
import { payGroups } from './paying'
import { passTime } from './rules'
import { orders } from './samples'
import { sellingModule } from './selling'

const tables = { orders }

/**
 * Derives the type of `db.orders` from `tables`, so a table added there is known to `Db` without a
 * change here.
 */
declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

/**
 * The staff menu names its right as group and key, so renaming `orderView` under `rights` means
 * changing `orders.orderView` there too.
 */
export default {
  title: '订单',
  tables,
  endpoints: [ordersModule, sellingModule],
  rights: {
    orders: {
      title: '订单',
      list: { orderView: '查看订单', orderUpdatePrice: '修改价格', orderContract: '订单合同' },
    },
  },
  menus: {
    merchant: [
      {
        group: '订单管理',
        title: '商户订单',
        icon: 'iconquanbudingdan',
        url: '/pages/merchant/order/order',
        order: 10,
      },
      {
        group: '订单管理',
        title: '查询改价',
        icon: 'icondaifukuan',
        url: '/pages/staff/apply/order/order',
        order: 15,
      },
    ],
    staff: [
      {
        group: '订单管理',
        title: '订单查询',
        icon: 'iconquanbudingdan',
        url: '/pages/staff/apply/order/order',
        order: 10,
        right: 'orders.orderView',
      },
    ],
  },
  private: {
    member: {
      // A friend who is asked to pay may see what was bought, but not these details.
      orders: [
        'buyer_message',
        'receiver',
        'invoice',
        'pickup',
        'lines.location',
        'lines.planDate',
        'lines.fleet',
      ],
    },
  },
  payGroups,
  passTime,
  actions,
  views,
} satisfies Area
