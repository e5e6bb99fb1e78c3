/*
 * Serves a shop's settings for its books and time parts, and the option lists that forms choose
 * from. Handlers for books and time parts look records up only within the caller's own shop, then
 * leave the checking of fields to `readSettings` and `readTime`. `pickersModule` stores nothing:
 * it answers with fixed dictionaries, the shop's enabled time parts or the staff of a shop.
 */
import * as api from '../../../src/api/shop'
import type { StaffChoice } from '../../../src/features/book/dictionary'
import { add, type Call, findOrRefuse, inShop, type Module, now, refuse, remove } from '../../core'
import type { Db } from '../../db'
import { liesOn } from '../bookings/plan'
import { booksOf } from '../bookings/rights'
import { worksFor } from '../staff/rules'
import {
  businessTypes,
  clockTimes,
  customerSources,
  gaps,
  orderCounts,
  orderLengths,
  statusNames,
} from './dictionaries'
import { settingTexts } from './record'
import { namesOf, readSettings, readTime, renameTime, timesOf } from './rules'
import { dayParts, weekDays } from './samples'

export function ownBooks(db: Db, call: Call) {
  const { id } = call.myShop()
  return inShop(db.books, id).sort((a, b) => a.sort - b.sort)
}

/**
 * Searches only the caller's own books, so the id of another shop's book is refused like one that
 * does not exist.
 */
export const ownBook = (db: Db, call: Call, id: unknown) =>
  findOrRefuse(ownBooks(db, call), id, '档期本不存在或已删除')

export const booksModule: Module = ({ db, get, del, form }) => {
  get(api.planBooks, (call) =>
    call.page(ownBooks(db, call)).map((book) => ({ ...book, ...settingTexts(book) })),
  )

  form(api.planBookEdit, {
    get(call) {
      const model = ownBook(db, call, call.query.id)
      // `model` keeps the stored numbers while `selected` holds their texts, with the order length
      // under the name `hour`: a `unit` of 90 is sent as '90分钟', 120 as '2个小时'.
      const { unit: hour, ...selected } = settingTexts(model)
      return { model, selected: { hour, ...selected } }
    },
    post(call) {
      const { id } = call.myShop()
      return add(db.books, {
        ...readSettings(db, id, call.body),
        merchant_id: id,
        planner_merchant_member_id: 0,
        create_at: now(),
      })
    },
    put(call) {
      const book = ownBook(db, call, call.query.id)
      // Passing `book` lets a partial request keep the other settings. A refusal comes before
      // anything is assigned.
      Object.assign(book, readSettings(db, book.merchant_id, call.body, book))
      return book
    },
  })

  del(api.planBookDelete, (call) => {
    const book = ownBook(db, call, call.query.id)
    if (db.plans.some((plan) => liesOn(plan, book.id))) refuse('该档期本已有档期记录，不能删除')
    if (db.products.some((product) => product.plan_book_id === book.id))
      refuse('有商品正在使用该档期本，不能删除')
    remove(db.books, book)
  })
}

export const timesModule: Module = ({ db, get, form }) => {
  const ownTimes = (call: Call) => timesOf(db, call.myShop().id)
  // 0 means that a time part belongs to no single book. The list for book 5 therefore contains
  // parts with `book_id` 0 or 5.
  const bookIdOf = (call: Call) =>
    Number(call.query.book_id) ? ownBook(db, call, call.query.book_id).id : 0
  const ampm = Object.fromEntries(Object.entries(dayParts).map(([key, { title }]) => [key, title]))

  get(api.planBookTime, (call) => {
    const bookId = bookIdOf(call)
    return call.page(ownTimes(call).filter((time) => !bookId || [0, bookId].includes(time.book_id)))
  })

  form(api.planBookTimeEdit, {
    get(call) {
      const times = ownTimes(call)
      const blank = { name: '', pid: '', floating_fee: 0, sort: times.length, status: 1 }
      return { model: Number(call.query.id) ? findOrRefuse(times, call.query.id) : blank, ampm }
    },
    post(call) {
      const { id } = call.myShop()
      const time = readTime(db, id, call.body)
      return add(db.bookTimes, { ...time, merchant_id: id, book_id: bookIdOf(call) })
    },
    put(call) {
      const time = findOrRefuse(ownTimes(call), call.query.id)
      const fields = readTime(db, time.merchant_id, call.body, time)
      // Must run before the new fields are assigned, because it finds the affected bookings by the
      // old `time.name`.
      renameTime(db, time, fields.name)
      return Object.assign(time, fields)
    },
  })
}

export const pickersModule: Module = ({ db, get }) => {
  get(api.bookClock, () => ({ model: clockTimes }))
  get(api.bookGap, () => ({ model: gaps }))

  get(api.bookWeek, (call) => {
    const times = namesOf(timesOf(db, call.myShop().id).filter((time) => time.status))
    // The position is the request's `type`, counted from 1, so the order matters: type 4 gives the
    // time parts. A missing type becomes NaN and is refused.
    const offered = [weekDays, orderCounts, orderCounts, times, statusNames]
    return { model: offered[Number(call.query.type) - 1] ?? refuse('没有这项设置') }
  })

  /** The staff of the requested shop, or of the requested book's shop. */
  function staffOf(call: Call): StaffChoice[] {
    const { merchant_id, book_id } = call.query
    const book = db.books.find(({ id }) => id === Number(book_id))
    // The form of a new booking lists the advisors before a venue is chosen.
    const own = () =>
      booksOf(db, call.me()).find((each) => worksFor(db, call.me(), each.merchant_id))
    // A shop in the request wins over the book's shop. `own` is a function so that the search runs
    // only when neither is given.
    const shopId = Number(merchant_id) || (book ?? own())?.merchant_id
    if (!shopId) return []
    // Also covers a shop id taken straight from the request, so outsiders cannot list its staff.
    call.worksFor(shopId)
    return db.staff
      .filter((post) => post.merchant_id === shopId && post.status === 1)
      .map(({ id, member_id, name }) => ({ id, merchant_id: shopId, member_id, name }))
  }

  get(api.bookHour, (call) => {
    // 'salesman_all' and 'salesman' get the same answer. A kind that is not handled below falls
    // through to the order lengths.
    const kind = (call.query.type ?? '').replace(/_all$/, '')
    if (kind === 'salesman') return { model: staffOf(call) }
    if (kind === 'customer_source') return { model: customerSources }
    return { model: kind === 'business_type' ? businessTypes : orderLengths }
  })
}
