import type { Action } from '@/components/action-buttons/action'
import { confirm } from '@/kit'
import { $mHelper, $mRouter, HttpError, int, isOne, passOver } from '@/utils'
import type { Route } from '@/utils/router'
import { isEditable, isReplaced } from './card'
import { type BookingSource, deleteBooking, type Filed, keysOf, loadRow, rootOf } from './requests'
import type { Plan } from './types'

export const BOOKING_FORM = '/pages/staff/apply/books/customer_edit'

/**
 * The route of the form for a stored booking. With `sourceType`, its venue picker shows only rooms.
 */
export const editRoute = (plan: Filed, sourceType?: 'room'): Route => ({
  route: BOOKING_FORM,
  query: { ...keysOf(plan), type: 'edit', sourceType },
})

/** The route of a page with all versions of a booking. */
export const chainRoute = (route: string, plan: Filed, type: 'history' | 'edit'): Route => ({
  route,
  query: { ...keysOf(plan), rid: plan.root_id, type },
})

export const ERP_FORM = '/pages/staff/erp/index/edit'

/** The route of an ERP order's page. */
export const erpRoute = (plan: Filed) =>
  chainRoute('/pages/staff/erp/index/detail', plan, 'history')

const BUILDERS = {
  erp: '/pages/staff/erp/inout/select',
  service: '/pages/staff/erp/service/select',
}

/** The route for creating an expense voucher or service order for a booking. */
export const sheetBuilderRoute = (plan: Filed, display: keyof typeof BUILDERS): Route => ({
  route: BUILDERS[display],
  query: { oid: rootOf(plan), mchid: plan.merchant_id, display },
})

export type BookingAction =
  'dishes' | 'share' | 'history' | 'delete' | 'erp' | 'outlay' | 'detail' | 'edit'
type Offering = Filed &
  Pick<Plan, 'copy_id' | 'copy_to' | 'editable' | 'deletable' | 'erpTransfer' | 'update_at'> &
  Pick<Plan, 'reservation_btn' | 'reservation_url'>

const ACTIONS: Record<BookingAction, [text: string, isOffered: (plan: Offering) => boolean]> = {
  dishes: ['点菜记录', (plan) => isOne(plan.reservation_btn)],
  share: ['分享', () => true],
  history: ['更改记录', (plan) => int(plan.copy_id) > 0],
  delete: ['删除', (plan) => isOne(plan.deletable)],
  erp: ['转到ERP', (plan) => isOne(plan.erpTransfer)],
  outlay: ['添加本单支出', () => true],
  detail: ['查看详情', () => true],
  edit: ['编辑', isEditable],
}

const CHANGED = '这条档期刚刚被修改过。取消可查看最新内容。'

/** The page's buttons that are available for this booking. */
export const actionsOf = (plan: Offering, codes: readonly BookingAction[]) =>
  codes
    .filter((code) => ACTIONS[code][1](plan))
    .map((code): Action<BookingAction> => ({ code, text: ACTIONS[code][0] }))

/** The handlers for the buttons of a booking's card. */
export function bookingActs<Row extends Offering>(page: {
  edit: (plan: Row) => unknown
  reload: () => unknown
  /** called before the page reloads without the booking */
  deleted?: (plan: Row) => unknown
  /** the endpoint that returns a card's booking */
  source?: BookingSource
}) {
  /** The card may be old: the booking may have been paid or moved since. */
  async function remove(plan: Row) {
    if (!(await confirm('确定要删除该记录吗'))) return
    try {
      // A card that already shows that its booking was moved may still offer to delete the old version.
      const stored = isReplaced(plan) ? undefined : await loadRow(plan, page.source)
      const isOld = !!plan.update_at && int(stored?.update_at) > int(plan.update_at)
      if (isOld && !(await confirm(CHANGED, { ok: '仍然删除' }))) return page.reload()
      await deleteBooking(plan, stored)
    } catch (failure) {
      if (failure instanceof HttpError && failure.isGone) page.reload()
      throw failure
    }
    $mHelper.toast('删除成功！')
    page.deleted?.(plan)
    await page.reload()
  }
  const acts: Record<BookingAction, (plan: Row) => unknown> = {
    dishes: ({ reservation_url: route }) => route && $mRouter.push({ route }),
    share: (plan) =>
      $mRouter.push({
        route: '/pages/public/order/share',
        query: { id: plan.merchant_id, oid: rootOf(plan) },
      }),
    history: (plan) =>
      $mRouter.push(chainRoute('/pages/staff/apply/plan/history', plan, 'history')),
    erp: (plan) => $mRouter.push(chainRoute(ERP_FORM, plan, 'edit')),
    outlay: (plan) => $mRouter.push(sheetBuilderRoute(plan, 'erp')),
    detail: (plan) => $mRouter.push(erpRoute(plan)),
    delete: (plan) => remove(plan).catch(passOver),
    edit: page.edit,
  }
  return (code: BookingAction, plan: Row) => acts[code](plan)
}
