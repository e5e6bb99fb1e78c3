import { authorizedOrderEdit } from '@/api/erp'
import { draftOf } from '@/features/booking/draft'
import { type BookingKeys, type BookingSource, saveBooking } from '@/features/booking/requests'
import type { Plan } from '@/features/booking/types'
import { dayBounds, sameId } from '@/utils'
import type { Route } from '@/utils/router'
import { int } from '@/utils/values'
import type { GroupDraft, GroupOrder } from './types'

export const GROUP_FORM = '/pages/staff/erp/order/edit'

const groupKeys = ({ id, location_id, merchant_id }: GroupOrder) => ({
  id,
  bid: location_id,
  mid: merchant_id,
})

export const GROUP_SOURCE: BookingSource = { url: authorizedOrderEdit, keysOf: groupKeys }

export const groupFormRoute = (order: GroupOrder): Route => ({
  route: GROUP_FORM,
  query: { ...groupKeys(order), type: 'edit', sourceType: 'room' },
})

/** The names of a booking's fields, and their names in a group order. */
const NAMES = [
  ['date', 'planDate'],
  ['ampm', 'planTime'],
  ['member_name', 'name'],
  ['member_phone', 'phone'],
  ['member2_name', 'name2'],
  ['member2_phone', 'phone2'],
  ['money', 'signing_price'],
  ['sign_date', 'signing_date'],
  ['salesman_name', 'salesman'],
  ['salesman2_name', 'salesman2'],
  ['waiter_name', 'waiter'],
] as const

/** A group order with the names of a booking's fields as well, for cards, fields and pickers. */
export const bookingOf = (order: GroupOrder) =>
  ({
    ...order,
    ...Object.fromEntries(NAMES.map(([own, theirs]) => [own, order[theirs] ?? order[own] ?? ''])),
    date_time: order.date_time || (order.planDate ? dayBounds(order.planDate).start_time : ''),
    location_status: order.location_status || undefined,
    state:
      order.state === undefined ? undefined : Number(order.state === true || !!int(order.state)),
  }) as Plan & GroupOrder

export const groupDraftOf = (order: GroupOrder) => draftOf(bookingOf(order))

/** our choice: a field is sent under both of its names, whichever the server reads and stores. */
export function saveGroupOrder(
  draft: GroupDraft,
  outgoing: Partial<GroupOrder>,
  keys?: BookingKeys,
) {
  const named = NAMES.flatMap(([own, theirs]) => {
    const shown = outgoing[theirs]
    const isEdited = !sameId(draft[own], shown)
    // An ordinary booking form may have changed the booking's name alone.
    const values = isEdited ? [draft[own], draft[own]] : [outgoing[own] ?? shown, shown]
    return [own, theirs].map((name, at) => [name, values[at]])
  })
  return saveBooking(draft, outgoing, keys, {
    ...Object.fromEntries(named),
    // The server reads the day from this field, even if the order came with only `planDate`.
    date_time: draft.date_time,
    // For group orders, this amount is entered instead of calculated.
    unpaid: outgoing.unpaid,
    ...(typeof outgoing.state === 'number' && { state: !!outgoing.state }),
  })
}
