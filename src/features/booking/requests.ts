import { authorizedPlanEdit } from '@/api/shop'
import { withQuery } from '@/kit'
import { $http, HttpError, type Id, int } from '@/utils'
import { toBody, withoutComputed } from './draft'
import type { Plan, PlanDraft } from './types'

export type Filed = Pick<Plan, 'id' | 'book_id' | 'merchant_id'> & { root_id?: Id }

/** How routes and requests name a booking. */
export const keysOf = ({ id, book_id, merchant_id }: Filed) => ({
  id,
  bid: book_id,
  mid: merchant_id,
})

export type BookingKeys = ReturnType<typeof keysOf>

/** The first version of a booking: what hangs on a booking hangs on this. */
export const rootOf = ({ id, root_id }: Filed) => (root_id && int(root_id) ? root_id : id)

/**
 * Creates a booking, or changes a stored one; with another day that is a move. `keys` name it in
 * the query, and `fields` are added to the body.
 */
export function saveBooking(draft: PlanDraft, keys = keysOf(draft), fields?: object) {
  const query = { ...keys, id: keys.id || undefined, merchant_id: keys.mid }
  const send = keys.id ? $http.put : $http.post
  return send<{ model?: Plan }>(withQuery(authorizedPlanEdit, query), toBody(draft, fields))
}

/**
 * For a save's `catch`: reloads the list when somebody else took the time part or saved first.
 * our choice: the server refuses both with 409, and knows a stale booking by its `update_at`.
 */
export const reloadOnConflict = (list: { reload: () => unknown }) => (failure: unknown) => {
  if (failure instanceof HttpError && failure.status === 409) list.reload()
  throw failure
}

export const deleteBooking = (plan: Filed) =>
  $http.put(withQuery(authorizedPlanEdit, { ...keysOf(plan), operateType: 'delete' }), {
    ...withoutComputed(plan),
    plan_status: 0,
  })
