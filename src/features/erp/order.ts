import { ERP_FORM } from '@/features/booking/actions'
import {
  type BookingKeys,
  ERP_MODE,
  type Filed,
  keysOf,
  saveBooking,
} from '@/features/booking/requests'
import type { PlanDraft } from '@/features/booking/types'
import type { Route } from '@/utils/router'

export const PICTURE_SETS = [
  ['concept_image', '效果图'],
  ['agreement', '合同图'],
  ['document_image', '其他资料'],
] as const

export const orderFormRoute = (order: Filed): Route => ({
  route: ERP_FORM,
  query: { ...keysOf(order), type: 'edit' },
})

/** our choice: the editor beside a list sends `mode` too, since ERP lists show only that mode. */
export const saveOrder = (
  draft: PlanDraft,
  outgoing: object,
  keys?: BookingKeys,
  incomeRecord?: object,
) => saveBooking(draft, outgoing, keys, { mode: ERP_MODE, incomeRecord })
