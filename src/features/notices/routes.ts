import { withQuery } from '@/kit'
import { $mRouter } from '@/utils/router'
import { asRecord } from '@/utils/values'

export interface NoticeTarget {
  target_type?: string
  target_id?: string | number
  /** query text that the server appends to the booking history's route */
  paramsQuery?: string
  /** "custom": the notice opens the URL in `params` instead of its target */
  action?: string
  params?: { url?: string } | []
}

/** A notice in the member's list. */
export interface Notice {
  notify_id: number
  /** "0" for an unread notice */
  is_read: string
  created_at: number
  notify: NoticeTarget & { id: number; title: string; content: string }
}

const HOME = '/pages/index/index'

const order = '/pages/order/detail'
const wholesale = '/pages/marketing/wholesale/detail'
const bargain = '/pages/marketing/bargain/detail'
const virtual = '/pages/user/virtual/detail'

/** The pages that a push notification can open, by the type of its target. */
const PUSHED: Record<string, string> = {
  order_consign: order,
  order_stock_up_accomplish: order,
  order_return_money: order,
  order_bargain_accomplish: order,
  order_wholesale_open: wholesale,
  order_wholesale_join: wholesale,
  order_wholesale_accomplish: wholesale,
  order_wholesale_close: wholesale,
  order_bargain_friend_join: bargain,
  order_bargain_close: bargain,
  coupon_give: '/pages/user/coupon/coupon',
  order_virtual: virtual,
  order_virtual_card: virtual,
  order_virtual_network_disk: virtual,
  order_virtual_download: virtual,
}
/** Additional pages for the notices in the messages tab. */
const LISTED: Record<string, string> = {
  ...PUSHED,
  pre_order_success: virtual,
  merchant_order_success: '/pages/merchant/order/detail',
  merchant_order_refund: '/pages/merchant/order/detail',
  staff_order_success: '/pages/staff/apply/order/detail',
  staff_order_refund: '/pages/staff/apply/order/detail',
  staff_plan_add: '/pages/staff/apply/plan/history',
  staff_plan_del: '/pages/staff/apply/plan/history',
}

/** The route that a notice opens. It is the home tab if the app does not know the target's type. */
export function noticeRoute(notice: NoticeTarget, from: 'list' | 'push'): string {
  const type = notice.target_type ?? ''
  const path = (from === 'push' ? PUSHED : LISTED)[type]
  if (!path) return HOME
  if (type === 'coupon_give') return withQuery(path, { type: 1 })
  if (!type.startsWith('staff_plan_')) return withQuery(path, { id: notice.target_id })
  const route = withQuery(path, { rid: notice.target_id })
  return notice.paramsQuery ? `${route}&${notice.paramsQuery}` : route
}

/** The route for a notice in the messages tab. It is empty for a custom notice without a URL. */
export const listedRoute = (notice: NoticeTarget): string =>
  notice.action === 'custom'
    ? (asRecord<{ url?: string }>(notice.params).url ?? '')
    : noticeRoute(notice, 'list')

/**
 * Opens a push notification. If it only arrives while the app is in use, an unknown type must not
 * interrupt the user, so that opens the home tab only after a tap.
 */
export function openNotice(notice: NoticeTarget | null, event: 'click' | 'receive') {
  if (!notice || typeof notice !== 'object') return
  const route = noticeRoute(notice, 'push')
  if (route !== HOME || event === 'click') $mRouter.push({ route })
}
