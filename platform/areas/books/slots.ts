import dayjs from 'dayjs'
import { add, dayOf, nextId, now, refuse } from '../../core'
import type { Db } from '../../db'
import { blankPlan, isHolding, liesOn, type Plan } from '../bookings/plan'
import { type Book, type BookTime, dayParts } from './samples'

/** A time part of a day, with the short field names that the app's pickers read. */
export interface Slot {
  /** label */
  n: string
  /** 1 free, 0 has bookings (but perhaps places left), -1 past */
  v: 1 | 0 | -1
  /** 1: not bookable */
  nos: 0 | 1
  /** the number of places, and how many are taken */
  lmt: number
  cnt: number
  /** its index, and the index of the next full part (0 if there is none) */
  ndx: number
  nrst: number
  /** how many parts stay free after a booking, and how many parts one booking occupies */
  cl: number
  mn: number
  /** the ids of its bookings, for staff only */
  pids?: number[]
}

interface DaySettings {
  /** the shop's own time parts, if the book uses them */
  times?: readonly BookTime[]
  /** the book accepts no orders on this day */
  closed?: boolean
  /** Unix seconds */
  now?: number
  /** includes the ids of the bookings, and lets staff enter bookings in the past */
  forStaff?: boolean
}

interface Part {
  label: string
  /** minutes from midnight */
  at: number
}

const clock = (minutes: number) =>
  `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`

/**
 * Divides a book's day into the shop's own time parts, or into equal parts that suit the length of
 * its orders and the gaps between them.
 */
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

/** The index of a booking's time part, or -1 if the book has no such part. */
function partOf({ parts }: DayPlan, plan: Plan) {
  const at = (label: string) => parts.findIndex((part) => part.label === label)
  return at(plan.ampm) < 0 ? at(plan.ampm_pid) : at(plan.ampm)
}

/**
 * The parts from `first` to `end` are occupied by the booking, and those up to `clear` stay free
 * after it. A booking without a known time part blocks the whole day, because it could be at any
 * time.
 */
function spanOf(day: DayPlan, plan: Plan) {
  const { length } = day.parts
  const first = partOf(day, plan)
  if (first < 0) return { first: 0, end: length, clear: length }
  const end = first + (Math.ceil(plan.duration / day.step) || day.fills)
  return { first, end: Math.min(length, end), clear: Math.min(length, end + day.clears) }
}

/**
 * For each part: its bookings, the places they take, and the places that are taken or must stay
 * free.
 */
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
    // An order that would run past the end of the day cannot begin here.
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

/** All bookings on one day of a book, including those that were unlocked or moved away. */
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

/** The time parts of one day of a book, with its stored bookings and closed days. */
export function slotsOf(db: Books, book: Book, day: string, time = now()): Slot[] {
  return daySlots(book, day, plansOn(db, book, day), { ...settingsOf(db, book, day), now: time })
}

/**
 * The same for staff. The booking `changing` is left out, so that its own time part appears free.
 */
export function staffSlots(db: Books, book: Book, day: string, changing?: unknown): Slot[] {
  const others = plansOn(db, book, day).filter(({ id }) => id !== Number(changing))
  return daySlots(book, day, others, { ...settingsOf(db, book, day), forStaff: true })
}

export const bookingsOn = (db: Books, book: Book, day: string) =>
  plansOn(db, book, day).filter(isHolding).length

export const partsOf = (db: Books, book: Book) => dayPlan(book, db.bookTimes).parts

/** The minutes from midnight to a booking's time part, or undefined if it has none. */
export function startOf(db: Books, book: Book, plan: Plan): number | undefined {
  const day = dayPlan(book, db.bookTimes)
  return day.parts[partOf(day, plan)]?.at
}

/**
 * Refuses a staff booking if the book has no room for it. Unlike shoppers, staff may enter bookings
 * in the past. `hasDay` means that the booking is already on this day and only its time changes.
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

/** The calendar marks of a month ("YYYY-M"): days that have bookings, are full or are closed. */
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

/**
 * Whether an order may begin in this part: the part is free, and the next full one is far enough
 * away.
 */
export const isFree = (slot: Slot) =>
  slot.v !== -1 && !slot.nos && !(slot.nrst > 0 && slot.nrst - slot.ndx < slot.cl + slot.mn)

interface SlotOrder extends Partial<Omit<Plan, 'id' | 'date_time'>> {
  book_id: number
  /** "YYYY-MM-DD" */
  day: string
  /** label of the time part */
  ampm: string
}

/** Books a time part, or refuses with the reason. */
export function takeSlot(db: Books, { day, ...order }: SlotOrder): Plan {
  const book = db.books.find((each) => each.id === order.book_id)
  if (!book) refuse('档期本不存在或已停用')
  const date = dayjs(day)
  if (!date.isValid()) refuse('请选择使用日期')
  const places = order.places ?? 1
  // Several places are free if one place would be free in a book with that many fewer places.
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

/** Releases the time parts of an order's bookings: all of them, or only those in `planIds`. */
export function releaseSlot(db: Books, orderId: number, planIds?: readonly number[]) {
  for (const plan of db.plans) {
    if (plan.order_id !== orderId || !isHolding(plan)) continue
    if (planIds && !planIds.includes(plan.root_id)) continue
    plan.status = '0'
    plan.update_at = now()
  }
}
