import * as member from '@/api/member'
import * as merchants from '@/api/merchants'

/** Whose orders a page shows, and what differs between them in lists and on detail pages. */
export interface OrderKind {
  /**
   * Who uses the page. A seller has the buyer's buttons except for those in `BUYERS_OWN`. That is the
   * shop's owner, and for rental bikes also its staff. In the staff's own order search ("staff"), there
   * are fewer buttons, but the cards show more.
   */
  side: 'buyer' | 'seller' | 'staff'
  listUrl: string
  detailUrl: string
  /** additional request parameters for the list */
  filter?: object
  pages: { list: string; detail: string; contract: string }
  /** shows the remaining time of unpaid orders in the list */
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
  side: 'seller',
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
  side: 'seller',
  filter: { isfleet: 2, status: '0,1,-4' },
  pages: {
    ...shopOrders.pages,
    list: '/pages/cycle/order/order',
    detail: '/pages/cycle/order/detail',
  },
}

export type Side = OrderKind['side']
