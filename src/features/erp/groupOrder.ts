import { saveBooking } from '@/features/booking/requests'
import type { Plan } from '@/features/booking/types'
import { dayBounds } from '@/utils'
import { int } from '@/utils/values'
import type { GroupDraft, GroupOrder } from './types'

export const GROUP_FORM = '/pages/staff/erp/order/edit'

/** A group order under a booking's names too, so that cards, fields and pickers fit it. */
export const bookingOf = (order: GroupOrder): Plan & GroupOrder => ({
  ...order,
  date: order.planDate ?? order.date ?? '',
  date_time: order.date_time || (order.planDate ? dayBounds(order.planDate).start_time : ''),
  ampm: order.planTime ?? order.ampm ?? '',
  member_name: order.name ?? '',
  member_phone: order.phone ?? '',
  member2_name: order.name2 ?? '',
  member2_phone: order.phone2 ?? '',
  money: order.signing_price ?? '',
  salesman_name: order.salesman,
  salesman2_name: order.salesman2,
  waiter_name: order.waiter,
  location_status: order.location_status || undefined,
  state: order.state === undefined ? undefined : Number(order.state === true || !!int(order.state)),
})

/** Both sets of names travel and say the same, whichever of them the server reads. */
export const saveGroupOrder = (draft: GroupDraft) =>
  saveBooking({
    ...draft,
    planDate: draft.date,
    planTime: draft.ampm,
    name: draft.member_name,
    phone: draft.member_phone,
    name2: draft.member2_name,
    phone2: draft.member2_phone,
    signing_price: draft.money,
    salesman: draft.salesman_name,
    salesman2: draft.salesman2_name,
    waiter: draft.waiter_name,
    state: draft.state === undefined ? undefined : !!draft.state,
  })
