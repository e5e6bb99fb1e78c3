import dayjs from 'dayjs'
import { add, dayOf, nextId, now, refuse } from '../../core'
import type { Db } from '../../db'
import { blankPlan, isHolding, liesOn, type Plan } from '../bookings/plan'
import { type Book, type BookTime, dayParts } from './samples'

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
  /** for staff: the bookings in it */
  pids?: number[]
}

interface DaySettings {
  /** the merchant's own time parts, for a book that uses them */
  times?: readonly BookTime[]
  /** the book takes no orders on this day */
  closed?: boolean
  /** Unix seconds */
  now?: number
  /** staff are told the bookings in each part, and may write down what is past */
  forStaff?: boolean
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
    return { parts, step: Infinity, fills: 1, clears: 0 }
  }
  const step = book.unit % 60 || book.gap % 60 ? 30 : 60
  const parts: Part[] = []
  for (let at = book.start_at * 60; at < book.end_at * 60; at += step) {
    parts.push({ label: clock(at), at })
  }
  return {
    parts,
    step,
    fills: Math.max(1, Math.ceil(book.unit / step)),
    clears: Math.ceil(book.gap / step),
  }
}

type DayPlan = ReturnType<typeof dayPlan>

/** The position of a booking's time part: -1 for one that names none of the book's. */
function partOf({ parts }: DayPlan, plan: Plan) {
  const at = (label: string) => parts.findIndex((part) => part.label === label)
  return at(plan.ampm) < 0 ? at(plan.ampm_pid) : at(plan.ampm)
}

/**
 * The parts that a booking fills, up to `end`, and those that it keeps free, up to `clear`. One that
 * names no part may be at any time, and so holds the whole day.
 */
function spanOf(day: DayPlan, plan: Plan) {
  const { length } = day.parts
  const first = partOf(day, plan)
  if (first < 0) return { first: 0, end: length, clear: length }
  const end = first + (Math.ceil(plan.duration / day.step) || day.fills)
  return { first, end: Math.min(length, end), clear: Math.min(length, end + day.clears) }
}

/** For each part: who is in it, the places that they take, and those that are taken or kept free. */
function loadOf(day: DayPlan, booked: readonly Plan[]) {
  const load = day.parts.map(() => ({ plans: [] as Plan[], taken: 0, blocked: 0 }))
  for (const plan of booked) {
    const { first, end, clear } = spanOf(day, plan)
    for (const part of load.slice(first, clear)) part.blocked += plan.places
    for (const part of load.slice(first, end)) {
      part.taken += plan.places
      part.plans.push(plan)
    }
  }
  return load
}

/** The time parts of `day` ("YYYY-MM-DD"); `plans` are the book's bookings on that day. */
export function daySlots(
  book: Book,
  day: string,
  plans: readonly Plan[],
  { times = [], closed = false, now: time = now(), forStaff }: DaySettings = {},
): Slot[] {
  const cut = dayPlan(book, times)
  const { parts, fills, clears } = cut
  const booked = plans.filter(isHolding)
  const load = loadOf(cut, booked)

  const start = dayjs(day)
  const noOrders =
    closed ||
    book.status !== 1 ||
    book.disable_date_id.includes(String(start.day())) ||
    booked.length >= book.max_order_count
  const full = (at: number) => load[at].blocked >= book.limit

  return parts.map((part, ndx) => {
    const past = start.add(part.at, 'minute').unix() <= time
    // An order that would run past the end of the day can't begin here.
    const fits = ndx + fills <= parts.length
    return {
      n: part.label,
      v: past ? -1 : load[ndx].taken ? 0 : 1,
      nos: (past && !forStaff) || noOrders || full(ndx) || !fits ? 1 : 0,
      lmt: book.limit,
      cnt: load[ndx].taken,
      ndx,
      nrst: Math.max(
        0,
        parts.findIndex((_, at) => at > ndx && full(at)),
      ),
      cl: clears,
      mn: fills,
      ...(forStaff && { pids: load[ndx].plans.map(({ id }) => id) }),
    }
  })
}

type Books = Pick<Db, 'books' | 'bookTimes' | 'closedDays' | 'plans'>

const isClosed = (db: Books, book: Book, day: string) =>
  db.closedDays.some((each) => each.book_id === book.id && each.day === day)

/** All that is written on one day of a book, also what was unlocked or moved away. */
export function plansOn(db: Books, book: Book, day: string): Plan[] {
  const start = dayjs(day).startOf('day').unix()
  return db.plans.filter(
    (plan) => plan.date_time === start && plan.plan_status && liesOn(plan, book.id),
  )
}

const settingsOf = (db: Books, book: Book, day: string): DaySettings => ({
  times: db.bookTimes,
  closed: isClosed(db, book, day),
})

/** The time parts of one day of a book, with everything the platform knows of it. */
export function slotsOf(db: Books, book: Book, day: string, time = now()): Slot[] {
  return daySlots(book, day, plansOn(db, book, day), { ...settingsOf(db, book, day), now: time })
}

/** The same for staff. The booking that they are `changing` does not stand in its own way. */
export function staffSlots(db: Books, book: Book, day: string, changing?: unknown): Slot[] {
  const others = plansOn(db, book, day).filter(({ id }) => id !== Number(changing))
  return daySlots(book, day, others, { ...settingsOf(db, book, day), forStaff: true })
}

export const bookingsOn = (db: Books, book: Book, day: string) =>
  plansOn(db, book, day).filter(isHolding).length

export const partsOf = (db: Books, book: Book) => dayPlan(book, db.bookTimes).parts

/** Minutes from midnight at which a booking begins, if it names a time part. */
export function startOf(db: Books, book: Book, plan: Plan): number | undefined {
  const day = dayPlan(book, db.bookTimes)
  return day.parts[partOf(day, plan)]?.at
}

/**
 * Refuses a booking of staff for which a book has no room. Unlike shoppers they may write down what
 * is past. One that `hasDay` already only changes its time within it.
 */
export function checkRoomFor(db: Books, book: Book, plan: Plan, { hasDay = false } = {}) {
  const day = dayOf(plan.date_time)
  const others = plansOn(db, book, day).filter(
    (each) => isHolding(each) && each.root_id !== plan.root_id,
  )
  if (!hasDay) {
    if (book.status !== 1) refuse(`${book.title}已停用`)
    if (isClosed(db, book, day) || book.disable_date_id.includes(String(dayjs(day).day())))
      refuse(`${book.title}在${day}不接单`, 409)
  }
  const cut = dayPlan(book, db.bookTimes)
  const load = loadOf(cut, others)
  const { first, end, clear } = spanOf(cut, plan)
  const isOver = (places: number) => places + plan.places > book.limit
  const filled = load.slice(first, end)
  if (filled.some(({ taken }) => isOver(taken))) {
    if (partOf(cut, plan) < 0) refuse(`${book.title}当天已有预定，请选择空闲的时间段`, 409)
    refuse(`${book.title}${day}${cut.parts[first].label}已被预定，请选择其他时段`, 409)
  }
  if (
    filled.some(({ blocked }) => isOver(blocked)) ||
    load.slice(end, clear).some(({ taken }) => isOver(taken))
  )
    refuse('距离下一个订单时间太近', 409)
  if (!hasDay && others.length >= book.max_order_count) refuse(`${book.title}在${day}已订满`, 409)
  const neighbours = filled.flatMap((part) => part.plans).filter((each) => each.book_id === book.id)
  const table = plan.table.find((name) => neighbours.some((each) => each.table.includes(name)))
  if (table && plan.book_id === book.id) refuse(`${table}已被预定`, 409)
}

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
    ...blankPlan(book, now()),
    root_id: nextId(db.plans),
    cate_id: book.cate_id[0] ?? '',
    cate: book.cate[0] ?? '',
    ...order,
    ampm_pid: order.ampm,
    location: (!book.is_location && order.location) || book.title,
    places,
    date_time: date.startOf('day').unix(),
  })
}

/** Gives back what an order had booked: all of it, or the named bookings. */
export function releaseSlot(db: Books, orderId: number, planIds?: readonly number[]) {
  for (const plan of db.plans) {
    if (plan.order_id !== orderId || !isHolding(plan)) continue
    if (planIds && !planIds.includes(plan.root_id)) continue
    plan.status = '0'
    plan.update_at = now()
  }
}
