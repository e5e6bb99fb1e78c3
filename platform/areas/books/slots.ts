import dayjs from 'dayjs'
import { add, now, refuse } from '../../core'
import type { Db } from '../../db'
import { type Book, type BookTime, dayParts, type Plan } from './samples'

/** One time part of a day, as the pickers draw it. */
export interface Slot {
  /** label */
  n: string
  /** 1 free, 0 booked (perhaps with places left), -1 past */
  v: 1 | 0 | -1
  /** above 0: not bookable */
  nos: 0 | 1
  /** places, and how many are taken */
  lmt: number
  cnt: number
  /** its position, and that of the next part without a place left (0 for none) */
  ndx: number
  nrst: number
  /** parts kept free after a booking, and parts that one booking fills */
  cl: number
  mn: number
}

interface DaySettings {
  /** the merchant's own time parts, for a book that uses them */
  times?: readonly BookTime[]
  /** the book takes no orders on this day */
  closed?: boolean
  /** Unix seconds */
  now?: number
}

interface Part {
  label: string
  /** minutes from midnight */
  at: number
}

const clock = (minutes: number) =>
  `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`

/** How a book cuts its day: its own named parts, or equal ones that fit its orders and gaps. */
function dayPlan(book: Book, times: readonly BookTime[]) {
  if (book.is_open_custom_ampm) {
    const parts = book.ampms_id
      .map((id) => times.find((time) => String(time.id) === id && time.status === 1))
      .filter((time) => time !== undefined)
      .map((time): Part => ({ label: time.name, at: (dayParts[time.pid]?.hour ?? 0) * 60 }))
    return { parts, fills: 1, clears: 0 }
  }
  const step = book.unit % 60 || book.gap % 60 ? 30 : 60
  const parts: Part[] = []
  for (let at = book.start_at * 60; at < book.end_at * 60; at += step) {
    parts.push({ label: clock(at), at })
  }
  return {
    parts,
    fills: Math.max(1, Math.ceil(book.unit / step)),
    clears: Math.ceil(book.gap / step),
  }
}

const counts = (plan: Plan) => plan.status === '1' && !plan.copy_to

/** The time parts of `day` ("YYYY-MM-DD"); `plans` are the book's bookings on that day. */
export function daySlots(
  book: Book,
  day: string,
  plans: readonly Plan[],
  { times = [], closed = false, now: time = now() }: DaySettings = {},
): Slot[] {
  const { parts, fills, clears } = dayPlan(book, times)
  const booked = plans.filter(counts)
  const taken = parts.map(() => 0)
  const blocked = parts.map(() => 0)
  for (const plan of booked) {
    const first = parts.findIndex((part) => part.label === plan.ampm)
    if (first < 0) continue
    for (let at = first; at < Math.min(parts.length, first + fills + clears); at++) {
      blocked[at] += plan.places
      if (at < first + fills) taken[at] += plan.places
    }
  }

  const start = dayjs(day)
  const noOrders =
    closed ||
    book.status !== 1 ||
    book.disable_date_id.includes(String(start.day())) ||
    booked.length >= book.max_order_count
  const full = (at: number) => blocked[at] >= book.limit

  return parts.map((part, ndx) => {
    const past = start.add(part.at, 'minute').unix() <= time
    // An order that would run past the end of the day can't begin here.
    const fits = ndx + fills <= parts.length
    return {
      n: part.label,
      v: past ? -1 : taken[ndx] ? 0 : 1,
      nos: past || noOrders || full(ndx) || !fits ? 1 : 0,
      lmt: book.limit,
      cnt: taken[ndx],
      ndx,
      nrst: Math.max(
        0,
        parts.findIndex((_, at) => at > ndx && full(at)),
      ),
      cl: clears,
      mn: fills,
    }
  })
}

type Books = Pick<Db, 'books' | 'bookTimes' | 'closedDays' | 'plans'>

export const dayOf = (seconds: number) => dayjs.unix(seconds).format('YYYY-MM-DD')

/** The time parts of one day of a book, with everything the platform knows of it. */
export function slotsOf(db: Books, book: Book, day: string, time = now()): Slot[] {
  return daySlots(
    book,
    day,
    db.plans.filter((plan) => plan.book_id === book.id && dayOf(plan.date_time) === day),
    {
      times: db.bookTimes,
      closed: db.closedDays.some((each) => each.book_id === book.id && each.day === day),
      now: time,
    },
  )
}

export const bookingsOn = (db: Books, book: Book, day: string) =>
  db.plans.filter(
    (plan) => plan.book_id === book.id && counts(plan) && dayOf(plan.date_time) === day,
  ).length

/** The days of a month ("YYYY-M") that the calendar marks: booked, full and closed ones. */
export function monthMarks(db: Books, book: Book, month: string) {
  const first = dayjs(`${month}-1`)
  const marks: { date: string; info: string; data: { count: number; full: boolean } }[] = []
  for (let date = first; date.month() === first.month(); date = date.add(1, 'day')) {
    const day = date.format('YYYY-MM-DD')
    const slots = slotsOf(db, book, day, 0)
    const count = bookingsOn(db, book, day)
    const full = slots.every((slot) => !isFree(slot))
    if (count || full) {
      marks.push({
        date: day,
        info: full ? (count ? '满' : '休') : `${count}单`,
        data: { count, full },
      })
    }
  }
  return marks
}

/** Whether an order may begin in this part: free itself, and far enough from the next one. */
export const isFree = (slot: Slot) =>
  slot.v !== -1 && !slot.nos && !(slot.nrst > 0 && slot.nrst - slot.ndx < slot.cl + slot.mn)

interface SlotOrder extends Partial<Omit<Plan, 'id' | 'date_time'>> {
  book_id: number
  /** "YYYY-MM-DD" */
  day: string
  /** label of the time part */
  ampm: string
}

/** Books a time part, or says why it can't be had. */
export function takeSlot(db: Books, { day, ...order }: SlotOrder): Plan {
  const book = db.books.find((each) => each.id === order.book_id)
  if (!book) refuse('档期本不存在或已停用')
  const date = dayjs(day)
  if (!date.isValid()) refuse('请选择使用日期')
  const places = order.places ?? 1
  // Several places are free where one would still be, had the book that many fewer.
  const narrowed = { ...book, limit: book.limit - places + 1 }
  const slot = slotsOf(db, narrowed, date.format('YYYY-MM-DD')).find(
    (each) => each.n === order.ampm,
  )
  if (!slot) refuse('请选择时段')
  if (slot.v === -1) refuse('此时间段已过期，请选择其他时段')
  if (slot.cnt >= slot.lmt) refuse(`${slot.n}已被预定，请选择其他时段`, 409)
  if (slot.nos) refuse('此时间段不可定')
  if (!isFree(slot)) refuse('距离下一个订单时间太近')
  return add(db.plans, {
    merchant_id: book.merchant_id,
    member_id: 0,
    order_id: 0,
    cate_id: book.cate_id[0] ?? '',
    cate: book.cate[0] ?? '',
    status: '1',
    member_name: '',
    member_phone: '',
    member2_name: '',
    member2_phone: '',
    location: '',
    table_id: [],
    table: [],
    money: '0.00',
    remark: '',
    copy_id: 0,
    copy_to: 0,
    create_at: now(),
    update_at: now(),
    ...order,
    places,
    date_time: date.startOf('day').unix(),
  })
}

/** Gives back what an order had booked: all of it, or the named bookings. */
export function releaseSlot(db: Books, orderId: number, planIds?: readonly number[]) {
  for (const plan of db.plans) {
    if (plan.order_id !== orderId || !counts(plan)) continue
    if (planIds && !planIds.includes(plan.id)) continue
    plan.status = '0'
    plan.update_at = now()
  }
}
