import dayjs from 'dayjs'
import type { CalendarListData } from '../../../src/features/booking/types'
import { type Call, dayOf, inShop, text, today } from '../../core'
import { onDayEverywhere, sentDay, zoneLead } from '../../zones'
import { statusNames } from '../books/dictionaries'
import type { Book } from '../books/samples'
import { partsOf, startOf } from '../books/slots'
import { hourCate } from './hours'
import { isHolding, isRoom, liesOn, type Plan } from './plan'
import { bookRecord, seenWith } from './record'
import { type Rights, sharedBook, type View } from './rights'

type Query = Call['query']

const secondsOf = (day: dayjs.Dayjs, otherwise: number) => (day.isValid() ? day.unix() : otherwise)
const isSearch = (query: Query) => query.displayMode === 'search'
const leadOf = ({ start_time }: Query) => zoneLead(Number(start_time) || 0)

/** The day whose time parts are requested. It defaults to today. */
export const askedDay = ({ start_time }: Query) =>
  Number(start_time) ? sentDay(Number(start_time)) : today()

function monthOf(query: Query) {
  if (query.searchType === 'month') return dayjs(`${query.searchMonth}-1`)
  return dayjs(Number(query.start_time) ? askedDay(query) : Number.NaN)
}

/**
 * Returns a test for whether a time lies in the requested period: a search's range, a month, a day,
 * or any time. Days are counted in the browser's time zone, so pass `onDayEverywhere(time)` for a
 * record that has only a day.
 */
export function periodOf(query: Query): (time: number) => boolean {
  const lead = leadOf(query)
  const between = (from: number, to: number) => (time: number) => time >= from && time <= to
  const within = (first: dayjs.Dayjs, last: dayjs.Dayjs, unit: 'day' | 'month') =>
    between(secondsOf(first.startOf(unit), 0) - lead, secondsOf(last.endOf(unit), Infinity) - lead)
  if (isSearch(query)) return within(dayjs(query.date ?? ''), dayjs(query.endDate ?? ''), 'day')
  if (query.searchType === 'month') return within(monthOf(query), monthOf(query), 'month')
  return between(Number(query.start_time) || 0, Number(query.end_time) || Infinity)
}

/** Counts `times` by day in the browser's time zone, for the requested month or for all time. */
export function countMarks(query: Query, times: number[], unit = '单') {
  const month = monthOf(query)
  const [from, to] = month.isValid()
    ? [month.startOf('month').unix(), month.endOf('month').unix()]
    : [0, Infinity]
  const lead = leadOf(query)
  const shown = times.map((time) => time + lead).filter((time) => time >= from && time <= to)
  const counts = new Map<string, number>()
  for (const day of shown.map(dayOf)) counts.set(day, (counts.get(day) ?? 0) + 1)
  return [...counts].map(([date, count]) => ({ date, info: `${count}${unit}` }))
}

/** The calendar's marks, which count the bookings that occupy a time part. */
export const bookingMarks = (query: Query, plans: Plan[]) =>
  countMarks(
    query,
    plans.filter(isHolding).map((plan) => onDayEverywhere(plan.date_time)),
  )

export const searchItem = {
  cate: ['不限', ...Object.values(statusNames)],
  status: { '-1': '不限', 0: '未锁定', 1: '已锁定' },
  location_status: { '-1': '不限', 0: '未定', 1: '已定' },
  is_edited: ['不限', '有修改', '无修改'],
  search_date_set: { date_select_limit: '2020-01-01' },
}

const WORDED = [
  'member_name',
  'member_phone',
  'member2_name',
  'member2_phone',
  'location',
  'remark',
  'salesman_name',
  'cate',
  'ampm',
] as const

/** Returns a test for whether a booking matches the advanced search. */
export function matcherOf(query: Query): (plan: Plan) => boolean {
  const word = text(query.location)
  const isDate = /^[\d-]+$/.test(word) && word.includes('-')
  const fits = (asked: string | undefined, value: unknown, any = '') =>
    !asked || asked === any || asked === String(value)
  return (plan) =>
    fits(query.cate, plan.cate, '不限') &&
    fits(query.source, plan.source_name) &&
    fits(query.business_type, plan.business_type_name) &&
    fits(query.status, plan.status, '-1') &&
    fits(query.locStatus, plan.location_status, '-1') &&
    fits(query.edited, plan.update_at === plan.create_at ? 2 : 1, '0') &&
    (WORDED.some((field) => plan[field].includes(word)) ||
      (isDate && dayOf(plan.date_time).includes(word)))
}

/** The bookings on these books, including older versions. */
export const plansOnBooks = ({ db }: View, books: Book[]) =>
  db.plans.filter((plan) => plan.plan_status && books.some(({ id }) => liesOn(plan, id)))

/**
 * Filters `plans` by the query. A day or month is sorted by time, any other list by date, latest
 * first.
 */
export function askedPlans(view: View, plans: Plan[], query: Query): Plan[] {
  const isInPeriod = periodOf(query)
  let asked = plans.filter((plan) => isInPeriod(onDayEverywhere(plan.date_time)))
  if (isSearch(query)) {
    const matches = matcherOf(query)
    // A search must not reveal fields that the member cannot see.
    asked = asked.filter((plan) => matches(seenWith(view.rightsFor(plan) as Rights, plan)))
  }
  if (isSearch(query) || !monthOf(query).isValid())
    return asked.sort((a, b) => b.date_time - a.date_time || b.id - a.id)
  const minutesOf = (plan: Plan) => {
    const book = view.books.find(({ id }) => liesOn(plan, id))
    return (book && startOf(view.db, book, plan)) ?? 0
  }
  return asked
    .map((plan) => ({ plan, time: plan.date_time + minutesOf(plan) * 60 }))
    .sort((a, b) => a.time - b.time)
    .map(({ plan }) => plan)
}

/**
 * The books that a list covers: the one it was opened for, or else the private rooms or all other
 * books. The chips for ERP orders and for valid and invalid orders cover both.
 */
function askedBooks(view: View, { id, planType, mode, book_id }: Query) {
  if (Number(id)) return [sharedBook(view, id)]
  // The list of all books has no filter chips and sends neither parameter.
  if (book_id === undefined && !planType) return view.books
  if ((mode === '2' && !planType) || planType === '0' || planType === '1') return view.books
  return view.books.filter((book) => isRoom(book) === (planType === '3'))
}

/** Groups the books by shop. `draw` converts each book for the response. */
export function byShop<T>({ db }: View, books: Book[], draw: (book: Book) => T) {
  return db.merchants
    .map(({ id, title }) => ({
      merchant: { id, title },
      books: inShop(books, id).map(draw),
    }))
    .filter((group) => group.books.length)
}

interface Listing<Row> {
  /** `keeps` filters the bookings, and `draw` converts each one for the response */
  keeps?: (plan: Plan) => unknown
  draw: (view: View, plan: Plan) => Row
  /** extra fields for each book */
  more?: (book: Book, day: string) => object
}

/** The response for lists that span all of a member's books. */
export function calendarAnswer<Row>(
  view: View,
  { query, page }: Call,
  { keeps = () => true, draw, more }: Listing<Row>,
) {
  const books = askedBooks(view, query)
  const isNarrowedTo = (book: Book) =>
    (!query.book_id || query.book_id === String(book.id)) &&
    (!query.merchant_id || query.merchant_id === String(book.merchant_id))
  // A selected book stays selected when the kind of book changes.
  const narrowed = (query.book_id ? view.books : books).filter(isNarrowedTo)
  const plans = plansOnBooks(view, narrowed).filter(keeps)
  const asked = askedPlans(view, plans, query)
  const day = askedDay(query)
  return {
    plans: page(asked, 30).map((plan) => draw(view, plan)),
    totalCount: asked.length,
    selected: bookingMarks(query, plans),
    hourCate: hourCate(books.flatMap((book) => partsOf(view.db, book).map(({ at }) => at))),
    authedbooks: byShop(view, books, (book) => ({
      ...bookRecord(view, book, day, query.plan_id),
      ...more?.(book, day),
    })),
    searchItem,
    ...(Number(query.id) > 0 && { book: bookRecord(view, books[0]) }),
  } satisfies CalendarListData<Row>
}
