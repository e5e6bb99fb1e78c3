import * as member from '@/api/member'
import * as merchants from '@/api/merchants'

/** Whose orders a page shows: all that differs between the lists and pages of orders. */
export interface OrderKind {
  /** a shop's owner has the buyer's buttons but the reviews; its staff have few, and see more on a card */
  side: 'buyer' | 'shop' | 'staff'
  listUrl: string
  detailUrl: string
  /** sent with every page of the list */
  filter?: object
  pages: { list: string; detail: string; contract: string }
  /** unpaid orders show in the list how long they wait */
  countDown: boolean
}

export const buyerOrders: OrderKind = {
  side: 'buyer',
  listUrl: member.orderList,
  detailUrl: member.orderDetail,
  pages: {
    list: '/pages/order/order',
    detail: '/pages/order/detail',
    contract: '/pages/article/contract/detail',
  },
  countDown: false,
}

export const shopOrders: OrderKind = {
  side: 'shop',
  listUrl: merchants.merchantOrder,
  detailUrl: merchants.orderDetail,
  pages: {
    list: '/pages/merchant/order/order',
    detail: '/pages/merchant/order/detail',
    contract: '/pages/merchant/order/contract',
  },
  countDown: true,
}

export const staffOrders: OrderKind = {
  side: 'staff',
  listUrl: merchants.authedOrder,
  detailUrl: merchants.authedOrderDetail,
  pages: {
    ...shopOrders.pages,
    list: '/pages/staff/apply/order/order',
    detail: '/pages/staff/apply/order/detail',
  },
  countDown: true,
}

export const rentalOrders: OrderKind = {
  ...staffOrders,
  side: 'shop',
  filter: { isfleet: 2, status: '0,1,-4' },
  pages: {
    ...shopOrders.pages,
    list: '/pages/cycle/order/order',
    detail: '/pages/cycle/order/detail',
  },
}

export type Side = OrderKind['side']
