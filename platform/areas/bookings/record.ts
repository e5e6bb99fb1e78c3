/*
 * Turns stored bookings and books into the records that a member receives, cut down to what that
 * member's rights allow. A booking is first masked by `seenWith`, and most of the output is built
 * from that masked copy. The stored original still serves the unpaid sum, the order lookups and
 * the delete check. Day lists leave out replaced versions and put bookings without a start time
 * first, since a missing start counts as 0.
 */
import type {
  CustomerTags,
  Plan as PlanRecord,
  VenueBook,
} from '../../../src/features/booking/types'
import { money } from '../../amounts'
import { dayOf } from '../../core'
import type { Db } from '../../db'
import { maskMobile } from '../../fields'
import { onDayEverywhere } from '../../zones'
import { lengthText } from '../books/dictionaries'
import { dayBookRecord } from '../books/record'
import type { Book } from '../books/samples'
import { plansOn, staffSlots, startOf } from '../books/slots'
import { dishButton } from '../restaurants/rules'
import { hourClass } from './hours'
import { fieldLabels } from './labels'
import { isRoom, type Plan, unpaidOf } from './plan'
import {
  fieldsBelow,
  mayPlace,
  mayWrite,
  PLACING,
  READ,
  type Rights,
  type View,
  WRITE,
} from './rights'
import { mayDelete } from './save'

/** Empties the fields of a booking that `rights` hide. */
export function seenWith(rights: Rights, plan: Plan): Plan {
  const hidden = fieldsBelow(rights, READ)
  if (!hidden.length) return plan
  // Lists must become empty lists, not empty strings, because `planRecord` calls `join` on `table`
  // and `table_id`.
  const emptied = hidden.map((field) => [field, Array.isArray(plan[field]) ? [] : ''])
  // The online sum would otherwise reveal part of a hidden `paid` through the remark in
  // `planRecord`.
  const paid_online = hidden.includes('paid') ? 0 : plan.paid_online
  const changed = plan.changed.filter((field) => !hidden.includes(field))
  return { ...plan, ...Object.fromEntries(emptied), changed, paid_online }
}

/** The orders that the member with this phone number has placed at the booking's shop. */
export function ordersOf(db: Db, plan: Plan, phone: string) {
  const customer = phone ? db.members.find(({ mobile }) => mobile === phone) : undefined
  const isTheirs = (order: Db['orders'][number]) =>
    order.member_id === customer?.id && order.merchant_id === plan.merchant_id
  // Undefined means that no member has this phone number, while an empty list means a member
  // without orders here. `tagsOf` relies on the difference.
  return customer && db.orders.filter((order) => isTheirs(order) && order.order_status !== -4)
}

function tagsOf(db: Db, plan: Plan, phone: string): CustomerTags {
  // A phone number that the rights hide arrives here empty, so it yields no tags either.
  if (!phone) return {}
  const orders = ordersOf(db, plan, phone)
  if (!orders) return { label: '未注册', status: 0 }
  return { label: '已注册', status: 1, buy: orders.length, buy_label: `线上${orders.length}单` }
}

function changeText(plan: Plan, field: keyof Plan): string {
  if (field === 'date_time') return dayOf(plan.date_time)
  if (field === 'status') return plan.status === '1' ? '已锁定' : '未锁定'
  if (field === 'location_status') return plan.location_status ? '已定' : '未定'
  if (field === 'duration' && plan.duration) return lengthText(plan.duration)
  // Zero, an empty string and an empty list all end as 空. An empty list passes the first fallback,
  // but its string form is empty and the second one catches it.
  return String(plan[field] || '') || '空'
}

/**
 * A booking as it is sent to a member: only the visible fields, and what the member may do with it.
 */
export function planRecord(view: View, stored: Plan) {
  const { db } = view
  // The booking must lie on a book shared with the member. Otherwise there are no rights, and
  // `seenWith` throws.
  const rights = view.rightsFor(stored) as Rights
  // This is the booking's own book, even when the rights come from another of its venues.
  const book = db.books.find(({ id }) => id === stored.book_id) as Book
  const seen = seenWith(rights, stored)
  // The fields named here are kept out of the response, apart from what is derived from them
  // below.
  const { changed, member_id: _, paid_online, places, plan_status, terms, ...plan } = seen
  // The shop has no receipt for money paid online, so a remark explains that part of the paid sum.
  const online = paid_online && `线上已付${money(paid_online)}元`
  const isOpen = mayWrite(rights) && !plan.copy_to
  const diff = changed.map((field) => [fieldLabels.get(field), changeText(seen, field)])
  // `unpaid` has its own right, so it is computed from the stored sums even if `money` or `paid`
  // is hidden: 5000.00 less 1000.00 leaves 400000 cents to format.
  return {
    ...plan,
    date: dayOf(plan.date_time),
    date_time: onDayEverywhere(plan.date_time),
    sys_remark: [plan.sys_remark, online].filter(Boolean).join('；'),
    duration: plan.duration || '',
    guest_no: plan.guest_no || '',
    salesman_id: plan.salesman_id || '',
    salesman2_id: plan.salesman2_id || '',
    waiter_id: plan.waiter_id || '',
    table: plan.table.join(','),
    table_id: plan.table_id.join(','),
    type: isRoom(book) ? 3 : 1,
    member_phone_crypted: maskMobile(plan.member_phone),
    member2_phone_crypted: maskMobile(plan.member2_phone),
    userInfo: {
      member: tagsOf(db, stored, plan.member_phone),
      member2: tagsOf(db, stored, plan.member2_phone),
    },
    unpaid: rights.unpaid >= READ && stored.money ? money(unpaidOf(stored)) : '',
    ...(diff.length && { log: { diff: Object.fromEntries(diff) } }),
    ...dishButton(db, view.member, stored),
    filter_css: hourClass(startOf(db, book, seen)),
    editable: isOpen ? 1 : 0,
    deletable: mayDelete(rights, stored) ? 1 : 0,
    erpTransfer: isOpen && plan.mode !== 2 && rights.money === WRITE ? 1 : 0,
  } satisfies PlanRecord
}

/** One of the member's books. With `day`, it includes that day's time parts and their bookings. */
export function bookRecord({ db, granted }: View, book: Book, day?: string, changing?: unknown) {
  const rights = granted.get(book.id) as Rights
  // No right in `governed` covers the `PLACING` fields, so they are added separately when the
  // member may not edit the time part.
  return {
    ...dayBookRecord(book),
    readonly: [...fieldsBelow(rights, WRITE), ...(mayPlace(rights) ? [] : PLACING)],
    ...(day && { ampms: { plan: staffSlots(db, book, day, changing) } }),
  } satisfies VenueBook
}

/** The current bookings on a book for one day, sorted by time. */
export const dayPlans = (view: View, book: Book, day: string) =>
  plansOn(view.db, book, day)
    .filter((plan) => !plan.copy_to)
    .sort((a, b) => (startOf(view.db, book, a) ?? 0) - (startOf(view.db, book, b) ?? 0))
    .map((plan) => planRecord(view, plan))
