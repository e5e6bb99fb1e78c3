import { dayBounds } from '@/utils'
import { withEdits } from '@/utils/edits'
import {
  asList,
  asRecord,
  copyOf,
  hasId,
  type Id,
  readJson,
  sameId,
  withFlags,
  withoutNulls,
} from '@/utils/values'
import type { Plan, PlanDraft, PlanOptions, Venue, VenueBook } from './types'

/** The fields that every form sends for a new booking. It starts locked. */
export const NEW_BOOKING = {
  id: '',
  book_id: '',
  date: '',
  date_time: '',
  ampm: '',
  location: '',
  member_name: '',
  member_phone: '',
  member2_name: '',
  member2_phone: '',
  money: '',
  paid: '',
  cate: '',
  status: 1,
  remark: '',
} satisfies Partial<Plan>

/** The additional fields for forms with venues, guests and the options of a book. */
export const NEW_FULL_BOOKING = {
  ...NEW_BOOKING,
  merchant_id: '',
  duration: '',
  multi_location_name: [],
  guest_no: '',
  location_status: 0,
  source_id: '',
  source_name: '',
  business_type: '',
  business_type_name: '',
  salesman_id: '',
  salesman_name: '',
} satisfies Partial<Plan>

export const blankOptions = (): PlanOptions => ({
  concept_image: [],
  agreement: [],
  document_image: [],
  need_group: 0,
  group_status: 0,
  wechat_added: 0,
  reservation: 0,
  reservation_cate_id: 0,
})

/** Splits a comma-separated list. A single first table may come as the number 0. */
const split = (joined: unknown) => (String(joined ?? '') ? String(joined).split(',') : [])

/** Fills in the fields that a form needs and the stored booking lacks. These are never sent. */
export function draftOf(plan: Partial<Plan>): PlanDraft {
  return copyOf({
    ...NEW_FULL_BOOKING,
    status: 0,
    ...withoutNulls(plan),
    table: split(plan.table),
    table_id: plan.table ? split(plan.table_id) : [],
    multi_location_name: asList(plan.multi_location_name),
    options: { ...blankOptions(), ...withoutNulls(asRecord<PlanOptions>(plan.options)) },
  })
}

/**
 * A new booking without the fields that only its form needs: its `defaults` and what was filled in.
 */
export const filledIn = (draft: PlanDraft, defaults: object) =>
  withEdits(defaults, draftOf(defaults), draft)

/**
 * The tables that a booking can name. With several venues, they are those of the one that it is filed
 * under, and `book` may be another one's.
 */
export const tablesOf = (
  { book_id, multi_location_name: venues }: Pick<PlanDraft, 'book_id' | 'multi_location_name'>,
  book: VenueBook,
) =>
  venues.length < 2 || !book_id || sameId(book_id, book.id)
    ? asList<{ name: string }>(book.multi_table)
    : []

/**
 * Converts the tables to lists, for forms that can edit them. Other forms send them unchanged. If two
 * people have added tables, they are put into the book's order again. Names that came without positions
 * stay.
 */
export function withTables<T extends object>(outgoing: T, draft: PlanDraft, book: VenueBook) {
  if (!('table' in outgoing && outgoing.table)) return outgoing
  const { table, table_id } = draft
  const positions = [...table_id].sort((one, other) => Number(one) - Number(other))
  const isInOrder =
    !table_id.length || (table.length === table_id.length && positions.join() === table_id.join())
  const nameAt = (position: string) =>
    tablesOf(draft, book)[Number(position)]?.name ?? table[table_id.indexOf(position)]
  return {
    ...outgoing,
    table: isInOrder ? table : positions.map(nameAt),
    table_id: positions,
  }
}

/**
 * No save returns these fields: the server computes two of them for the cards, and the payment that
 * came with an earlier save would be booked again.
 */
export function withoutComputed(plan?: object) {
  const { unpaid, alter_ampm, incomeRecord, ...rest } = asRecord(plan)
  return rest
}

/** The request body for saving a booking. `fields` are additional fields of the page. */
export function toBody(booking: object, fields?: object) {
  const { ampms, ...body } = asRecord({ ...withoutComputed(booking), ...fields })
  // A single venue is named by `location` and `book_id` alone.
  if (asList(body.multi_location_name).length === 1) body.multi_location_name = []
  return withFlags(body, ['status', 'location_status'])
}

/**
 * The fields that assign a booking to these venues. It stays filed under the same one, with that one's
 * shop and tables, as long as it has it. A new booking is filed under the first.
 */
export function onVenues(
  draft: PlanDraft,
  venues: Venue[],
  bookOf: (id: Id) => VenueBook | undefined,
  joiner = ',',
): Partial<PlanDraft> {
  const [{ id }] = venues
  const ids = venues.map((venue) => venue.id)
  const location = venues.map(({ name }) => name).join(joiner)
  if (ids.join() === venueIds(draft).join()) {
    // Another time leaves the place alone. Staff may have typed it, such as the hotel that a host goes
    // to. Those who may not edit it could not save another one.
    const book = [draft.book_id, ...ids].map(bookOf).find(Boolean)
    const isKept = draft.location || book?.readonly?.includes('location')
    return { ...(!isKept && { location }), multi_location_name: venues }
  }
  const stays = draft.id ? hasId(ids, draft.book_id) : sameId(id, draft.book_id)
  return {
    location,
    multi_location_name: venues,
    ...(!stays && {
      book_id: id,
      merchant_id: bookOf(id)?.merchant_id ?? draft.merchant_id,
      // An order also names its venue's book here, and its form opens with that one's tables.
      ...('location_id' in draft && { location_id: id }),
      // Tables are stored by position, which means another table in another book.
      table: [],
      table_id: [],
    }),
  }
}

/** The fields that set a booking's day ("2024-03-09") and optionally its time part. */
export const atTime = (day: string, part?: string) => ({
  date_time: dayBounds(day).start_time,
  date: day,
  ...(part !== undefined && { ampm: part, ampm_pid: part }),
})

/** Status names belong to a book, so a new venue clears the status, unless that is read-only. */
export const withoutStatus = (book?: VenueBook) =>
  book?.readonly?.includes('cate') ? {} : { cate: '', cate_id: '' }

export const venueOf = ({ id, title }: Pick<VenueBook, 'id' | 'title'>): Venue => ({
  id,
  name: title,
})

/** The venues in a route's JSON parameter. */
export const venuesIn = (json?: string) =>
  asList<Venue>(readJson(json, [])).filter((each) => each?.id)

/** The ids of a booking's venues. */
export function venueIds(plan: Pick<Plan, 'book_id' | 'multi_location_name'>): Id[] {
  const several = asList<Venue>(plan.multi_location_name)
  return several.length ? several.map(({ id }) => id) : [plan.book_id]
}

/** The tables after a tap on the one at `position`, in the order of the book's list. */
export function toggleTable(draft: PlanDraft, book: VenueBook, position: number) {
  const chosen = tablesOf(draft, book)
    .map(({ name }, at) => ({ name, id: String(at) }))
    .filter(({ id }, at) => draft.table_id.includes(id) !== (at === position))
  return { table: chosen.map(({ name }) => name), table_id: chosen.map(({ id }) => id) }
}

/** Checks that a booking has a day. */
export const dayChecks = (draft: PlanDraft) => [!draft.date_time && '请选日期']
