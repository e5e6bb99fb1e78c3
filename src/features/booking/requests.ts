import { authorizedPlanEdit } from '@/api/shop'
import { withQuery } from '@/kit'
import { $http, HttpError, type Id, int } from '@/utils'
import { toBody } from './draft'
import type { Plan, PlanDraft } from './types'

export type Filed = Pick<Plan, 'id' | 'book_id' | 'merchant_id'> & { root_id?: Id }

/** How routes and requests name a booking. */
export const keysOf = ({ id, book_id, merchant_id }: Filed) => ({
  id,
  bid: book_id,
  mid: merchant_id,
})

/** The first version of a booking: what hangs on a booking hangs on this. */
export const rootOf = ({ id, root_id }: Filed) => (root_id && int(root_id) ? root_id : id)

/** Creates a booking, or changes a stored one; with another day that is a move. */
export function saveBooking<T extends PlanDraft>(draft: T) {
  const query = { ...keysOf(draft), id: draft.id || undefined, merchant_id: draft.merchant_id }
  const send = draft.id ? $http.put : $http.post
  return send<{ model: Plan }>(withQuery(authorizedPlanEdit, query), toBody(draft))
}

/** A save's `catch`: where somebody else was quicker, the list below does not show that yet. */
export const reloadOnConflict = (list: { reload: () => unknown }) => (failure: unknown) => {
  if (failure instanceof HttpError && failure.status === 409) list.reload()
  throw failure
}

export const deleteBooking = (plan: Filed) =>
  $http.put(withQuery(authorizedPlanEdit, { ...keysOf(plan), operateType: 'delete' }), {
    ...plan,
    plan_status: 0,
  })
