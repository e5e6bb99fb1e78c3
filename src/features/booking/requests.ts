import { authorizedPlanEdit, authorizedPlans } from '@/api/shop'
import { withQuery } from '@/kit'
import {
  $http,
  asRecord,
  failWithToast,
  HttpError,
  type Id,
  int,
  isEmptyRecord,
  passGone,
} from '@/utils'
import { isReplaced } from './card'
import { toBody, withoutComputed } from './draft'
import type { Plan, PlanDraft, VenueBook } from './types'

export type Filed = Pick<Plan, 'id' | 'book_id' | 'merchant_id'> & { root_id?: Id }

/** The parameters that identify a booking in routes and requests. */
export const keysOf = ({ id, book_id, merchant_id }: Filed) => ({
  id,
  bid: book_id,
  mid: merchant_id,
})

export type BookingKeys = ReturnType<typeof keysOf>

/** The id of a booking's first version, to which its sheets and receipts belong. */
export const rootOf = ({ id, root_id }: Pick<Filed, 'id' | 'root_id'>) =>
  root_id && int(root_id) ? root_id : id

/** The endpoint that returns a booking for its form, and additional parameters. */
export interface BookingSource {
  url?: string
  query?: object
  /** identifies a list's row, if its booking is not requested by its `book_id` */
  keysOf?(row: Filed): BookingKeys
}

export const REPLACED = '此记录不能更改，请看备注'

export const ERP_MODE = 2

/** Loads a booking with the fields that only ERP orders have, such as the advisors' rates. */
export const ERP_SOURCE: BookingSource = { query: { display: 'erp' } }

/**
 * Loads a booking for its form. Moving a booking keeps the old version. Saving that one again would
 * put the event on both days, so a replaced version is treated as deleted.
 */
export async function loadBooking<Data extends { model?: unknown } = { model?: Plan }>(
  keys: Partial<BookingKeys>,
  { url = authorizedPlanEdit, query }: BookingSource = {},
) {
  const sent = { ...keys, merchant_id: keys.mid, ...query }
  const answer = await $http.get<Data>(url, sent)
  const response = { ...answer, data: asRecord<Data>(answer.data) }
  const model = asRecord<Plan>(response.data.model)
  if (isReplaced(model)) failWithToast(REPLACED, 404)
  if (url !== authorizedPlanEdit || query || int(model.mode) !== ERP_MODE) return response
  // A plain form may be sent an ERP order without its ERP fields, which its save would then erase.
  const order = await $http.quiet
    .get<Data>(url, { ...sent, ...ERP_SOURCE.query })
    .catch((failure) => {
      if (failure instanceof HttpError && !failure.isUnanswered) return response
      throw failure
    })
  return {
    ...response,
    data: { ...response.data, model: { ...model, ...asRecord(asRecord(order.data).model) } },
  }
}

/**
 * Loads a book with its tables and status names. Returns undefined if it is not shared with the member,
 * who may still take a booking out of another book.
 */
export async function loadBook(id: Id) {
  const answer = await $http
    .get<{ book?: VenueBook }>(authorizedPlans, { id, page: 1 })
    .catch(passGone)
  return answer?.data.book
}

/** Loads the booking that a list's row stands for. */
export async function loadRow<Row extends object = Plan>(row: Filed, source: BookingSource = {}) {
  const keys = (source.keysOf ?? keysOf)(row)
  return (await loadBooking<{ model?: Row }>(keys, source)).data.model
}

/**
 * Creates or updates a booking. Changing the day moves it. The request body consists of `outgoing`
 * and `fields`, and `keys` identify the booking in the query.
 */
export function saveBooking(
  draft: PlanDraft,
  outgoing: object,
  keys = keysOf(draft),
  fields?: object,
) {
  const query = { ...keys, id: keys.id || undefined, merchant_id: keys.mid }
  const send = keys.id ? $http.put : $http.post
  return send<{ model?: Plan }>(withQuery(authorizedPlanEdit, query), toBody(outgoing, fields))
}

/**
 * For a save's `catch`: reloads the list when somebody else took the time part or saved first.
 * our choice: the server refuses both with 409, and knows a stale booking by its `update_at`.
 */
export const reloadOnConflict = (list: { reload: () => unknown }) => (failure: unknown) => {
  if (failure instanceof HttpError && failure.status === 409) list.reload()
  throw failure
}

/** `stored` is the booking as it is now, if the server has sent it, while `plan` may be a list's row. */
export const deleteBooking = (plan: Filed, stored?: object) =>
  $http.put(withQuery(authorizedPlanEdit, { ...keysOf(plan), operateType: 'delete' }), {
    ...withoutComputed(isEmptyRecord(stored) ? plan : stored),
    plan_status: 0,
  })
