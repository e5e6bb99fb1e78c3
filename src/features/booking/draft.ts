import { dayBounds, toFlag } from '@/utils'
import { asList, asRecord, copyOf, type Id, readJson, sameId } from '@/utils/values'
import type { Plan, PlanDraft, PlanOptions, Venue, VenueBook } from './types'

/** A new booking holds its time part. */
export const blankDraft = (): PlanDraft => ({
  id: '',
  book_id: '',
  merchant_id: '',
  date: '',
  date_time: '',
  ampm: '',
  duration: '',
  location: '',
  multi_location_name: [],
  table: [],
  table_id: [],
  member_name: '',
  member_phone: '',
  member2_name: '',
  member2_phone: '',
  guest_no: '',
  money: '',
  paid: '',
  cate: '',
  status: 1,
  location_status: 0,
  source_id: '',
  source_name: '',
  business_type: '',
  business_type_name: '',
  salesman_id: '',
  salesman_name: '',
  remark: '',
  options: {
    concept_image: [],
    agreement: [],
    document_image: [],
    need_group: 0,
    group_status: 0,
    wechat_added: 0,
    reservation: 0,
    reservation_cate_id: 0,
  },
})

const split = (joined?: string) => (joined ? String(joined).split(',') : [])

/** A stored booking as a form edits it. Nothing that is typed there reaches `plan`. */
export function draftOf(plan: Partial<Plan>): PlanDraft {
  const blank = blankDraft()
  const copy = copyOf(plan)
  return {
    ...blank,
    ...copy,
    multi_location_name: asList(copy.multi_location_name),
    table: split(copy.table),
    table_id: copy.table ? split(copy.table_id) : [],
    options: { ...blank.options, ...asRecord<PlanOptions>(copy.options) },
  }
}

/** What is sent of a booking. A list of one venue is no list: that venue is the place. */
export function toBody<T extends PlanDraft>({ ampms: _, ...draft }: T & { ampms?: unknown }) {
  const venues = draft.multi_location_name
  return {
    ...draft,
    status: toFlag(draft.status),
    location_status: toFlag(draft.location_status),
    multi_location_name: venues.length > 1 ? venues : [],
  }
}

/** The fields that put a booking on these venues; `book` is the first one's. */
export function onVenues(draft: PlanDraft, venues: Venue[], book?: VenueBook, joiner = ',') {
  const [first] = venues
  const moved = !sameId(first.id, draft.book_id)
  // The venue's name must not replace a typed place where the member may not change that.
  const keepsPlace = !moved && !!draft.id && book?.readonly?.includes('location')
  return {
    location: keepsPlace ? draft.location : venues.map(({ name }) => name).join(joiner),
    book_id: first.id,
    merchant_id: book?.merchant_id ?? draft.merchant_id,
    multi_location_name: venues,
    // Tables are told by their position, which means another table in another book.
    ...(moved && { table: [], table_id: [] }),
  } satisfies Partial<PlanDraft>
}

/** The fields that put a booking on a day ("2024-03-09") and, where one is named, in a time part. */
export const atTime = (day: string, part?: string) => ({
  date_time: dayBounds(day).start_time,
  date: day,
  ...(part !== undefined && { ampm: part, ampm_pid: part }),
})

/** Status names belong to a book: one is chosen anew with the venue, by whoever may choose it. */
export const withoutStatus = (book?: VenueBook) =>
  book?.readonly?.includes('cate') ? {} : { cate: '', cate_id: '' }

export const venueOf = ({ id, title }: Pick<VenueBook, 'id' | 'title'>): Venue => ({
  id,
  name: title,
})

/** The venues that a route names as JSON. */
export const venuesIn = (json?: string) =>
  asList<Venue>(readJson(json, [])).filter((each) => each?.id)

/** The books that a booking lies on. */
export function venueIds(plan: Pick<Plan, 'book_id' | 'multi_location_name'>): Id[] {
  const several = asList<Venue>(plan.multi_location_name)
  return several.length ? several.map(({ id }) => id) : [plan.book_id]
}

/** The tables after a tap on the one at `position`, in the book's order. */
export function toggleTable(draft: PlanDraft, book: VenueBook, position: number) {
  const chosen = (book.multi_table ?? [])
    .map(({ name }, at) => ({ name, id: String(at) }))
    .filter(({ id }, at) => draft.table_id.includes(id) !== (at === position))
  return { table: chosen.map(({ name }) => name), table_id: chosen.map(({ id }) => id) }
}

/** What no booking can do without. */
export const dayChecks = (draft: PlanDraft) => [!draft.date_time && '请选日期']
