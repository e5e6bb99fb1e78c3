/*
 * Answers the calendar requests for books, both from a shop for its own books and from members who
 * were given access. Each handler first builds the caller's `View`, then finds the book through
 * `ownBook` or `sharedBook`, which decides who gets an answer. The two calendar endpoints share
 * `dayAnswer`, and closed days are kept as records in `db.closedDays`.
 */
import dayjs from 'dayjs'
import * as api from '../../../src/api/shop'
import type { DayListData } from '../../../src/features/booking/day/useDayList'
import { add, type Call, type Module, refuse, remove, text } from '../../core'
import { sentDay } from '../../zones'
import { askedDay, askedPlans, bookingMarks, plansOnBooks } from '../bookings/calendar'
import { bookRecord, planRecord } from '../bookings/record'
import { mayPlace, sharedBook, sharedPlan, type View, viewOf } from '../bookings/rights'
import { savePlan } from '../bookings/save'
import { ownBook, ownBooks } from './endpoints'
import { sharedBookRow } from './record'
import type { Book } from './samples'

/** The calendar of one book: its bookings, its marks, and whether the requested day is closed. */
function dayAnswer(view: View, book: Book, { query, page }: Call) {
  const day = askedDay(query)
  const plans = plansOnBooks(view, [book])
  const closed = view.db.closedDays.filter((each) => each.book_id === book.id)
  const counts = bookingMarks(query, plans)
  const { ampms, ...record } = bookRecord(view, book, day, query.plan_id)
  // The mark of a closed day replaces its booking count: a day with two bookings that is then
  // closed shows only '休'.
  return {
    book: record,
    ampms,
    dayInfo: { status: closed.some((each) => each.day === day) ? 1 : 0 },
    selected: [
      ...counts.filter(({ date }) => !closed.some((each) => each.day === date)),
      ...closed.map((each) => ({ date: each.day, info: '休' })),
    ],
    plans: page(askedPlans(view, plans, query)).map((plan) => planRecord(view, plan)),
  } satisfies DayListData
}

export const daysModule: Module = ({ db, get, put }) => {
  const viewFor = (call: Call) => viewOf(db, call.me())

  get(api.authorizedPlanBooks, (call) => call.page(viewFor(call).books).map(sharedBookRow))
  // With a book's id, this endpoint lists the members who have access to that book.
  get(api.planBookAuths, (call) => call.page(ownBooks(db, call)).map(sharedBookRow), {
    when: ({ query }) => !query.id,
  })

  get(api.plans, (call) => dayAnswer(viewFor(call), ownBook(db, call, call.query.id), call))
  get(api.authorizedPlans, (call) => {
    const view = viewFor(call)
    return dayAnswer(view, sharedBook(view, call.query.id), call)
  })

  get(api.planDirectEdit, (call) => {
    const view = viewFor(call)
    return { model: planRecord(view, sharedPlan(view, call.query.id)) }
  })

  put(api.planEdit, (call) => {
    const { query, body } = call
    const view = viewFor(call)
    // Called only for its refusal. When a booking is edited, the stored booking names the book to
    // check; `body.book_id` is used for a new one.
    ownBook(db, call, text(query.id) ? sharedPlan(view, query.id).book_id : body.book_id)
    return { model: planRecord(view, savePlan(view, { id: query.id, body })) }
  })

  put(api.planBookTimeAdd, (call) => {
    const view = viewFor(call)
    const { id: book_id } = sharedBook(view, call.query.book_id)
    const rights = view.granted.get(book_id)
    if (!rights || !mayPlace(rights)) refuse('您没有安排档期的权限', 403)
    const start = Number(call.query.start)
    // A missing or non-numeric start becomes NaN, which fails `> 0` just as zero and negative
    // numbers do.
    if (!(start > 0 && dayjs.unix(start).isValid())) refuse('请选日期')
    const day = sentDay(start)
    const closed = db.closedDays.find((each) => each.book_id === book_id && each.day === day)
    // The old record goes first, so closing a day twice still leaves one record. Any status other
    // than 1 just reopens the day.
    if (closed) remove(db.closedDays, closed)
    if (Number(call.body.status) === 1) add(db.closedDays, { book_id, day })
  })
}
