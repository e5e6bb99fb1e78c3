import { authorizedPlanEdit, planDirectEdit, planEdit } from '@/api/shop'
import { ownShopId } from '@/features/shopkeeping/merchant'
import { withQuery } from '@/kit'
import { dayChecks } from '../draft'
import { type BookingSource, type Filed, keysOf } from '../requests'
import type { PlanDraft, VenueBook } from '../types'

/** Who writes a booking: the book's owner or staff. */
export interface Writer {
  /** the endpoint that returns the stored booking */
  source: BookingSource
  /** the URL for the PUT request; with an empty `id`, it creates a booking */
  address: (booking: Filed) => string
  /** at least one of these must be filled in */
  names: ('member_name' | 'member2_name')[]
  lockNote: string
}

export const OWNER: Writer = {
  source: { url: planDirectEdit },
  address: ({ id }) => withQuery(planEdit, { id, merchant_id: ownShopId.value }),
  names: ['member_name'],
  lockNote: '开启锁定就表示，别人选不了此时间段，关闭锁定，客户可以选此时间段',
}

export const STAFF: Writer = {
  source: { url: authorizedPlanEdit },
  address: (booking) => withQuery(authorizedPlanEdit, keysOf(booking)),
  names: ['member_name', 'member2_name'],
  lockNote: '开启锁定就表示，别人选不了此日期，关闭锁定，客户可以选此日期',
}

export const writerChecks = ({ names }: Writer, booking: PlanDraft) => [
  ...dayChecks(booking),
  !names.some((name) => booking[name]?.trim()) && '至少填写一个客户的姓名',
  !booking.book_id && '请先在场地列表中选择场地',
]

/**
 * Whether the member may add, move and lock bookings and close a day. All of these need the right
 * to edit the time part.
 */
export const mayPlace = (book: VenueBook) => !book.readonly?.includes('ampm')
