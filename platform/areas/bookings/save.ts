import dayjs from 'dayjs'
import { authItem } from '../../../src/features/staff/authItem'
import { money, toCents } from '../../amounts'
import { emit } from '../../area'
import { type Call, dayOf, nextId, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import { readDay, readFlag, readIds, readList, readMoneyText, readPictures } from '../../fields'
import { sentDay } from '../../zones'
import { businessTypes, customerSources } from '../books/dictionaries'
import type { Book } from '../books/samples'
import { checkRoomFor, partsOf } from '../books/slots'
import type { Member } from '../members/samples'
import { fieldLabels } from './labels'
import { blankPlan, bookIdsOf, isHolding, type Plan, type PlanOptions } from './plan'
import {
  governed,
  HIDDEN,
  mayPlace,
  mayWrite,
  PLACING,
  type Rights,
  rightNames,
  sharedBook,
  sharedPlan,
  type View,
  WRITE,
} from './rights'

type Sent = Call['body']

declare module '../../area' {
  interface Events {
    /**
     * Emitted before a booking is stored as `next` or deleted. A handler may refuse to stop that.
     */
    planSaving: [member: Member, stored: Plan, next: Plan]
    planDeleting: [plan: Plan]
    /** Emitted after a booking was stored. `body` is the request's body. */
    planSaved: [member: Member, plan: Plan, body: Sent]
  }
}

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b)
const isBlank = (value: unknown) => !(Array.isArray(value) ? value.length : value)
export const nameOf = (member: Member) => member.realname || member.nickname

/** Always later than the last change, because equal times mean that a booking was never edited. */
const nextUpdate = (plan: Plan) => Math.max(now(), plan.update_at + 1)

/**
 * Changes a sum outside the booking forms. It counts as an edit by `writer`, so that a form opened
 * earlier is refused as outdated instead of restoring the old sum.
 */
export function changeSum(plan: Plan, sum: 'money' | 'paid', cents: number, writer: string) {
  plan[sum] = money(cents)
  plan.changed = [...new Set<keyof Plan>([...plan.changed, sum])]
  plan.updater_name = writer
  plan.update_at = nextUpdate(plan)
}

const count = (sent: unknown, label: string) =>
  /^\d{0,6}$/.test(text(sent)) ? Number(text(sent)) : refuse(`${label}必须是数字`)

function readOptions(sent: Sent): PlanOptions {
  return {
    concept_image: readPictures(sent.concept_image),
    agreement: readPictures(sent.agreement),
    document_image: readPictures(sent.document_image),
    need_group: readFlag(sent.need_group),
    group_status: readFlag(sent.group_status),
    wechat_added: readFlag(sent.wechat_added),
    reservation: readFlag(sent.reservation),
    reservation_cate_id: Number(sent.reservation_cate_id) || 0,
  }
}

/** The requested venues: the list if there is one, otherwise the single book. */
function readVenues(db: Db, sent: Sent): Book[] {
  const listed = readList(sent.multi_location_name)
  const ids = listed.length ? listed.map((venue) => Object(venue).id) : [sent.book_id]
  return [...new Set(ids.map(Number))].map(
    (id) => db.books.find((book) => book.id === id) ?? refuse('请选择场地'),
  )
}

/** Table positions are sent as a list or as the comma-separated string from a response. */
function readTables(book: Book, sent: unknown) {
  const positions = readIds(sent)
  const table_id = book.multi_table
    .map((_, at) => String(at))
    .filter((at) => positions.includes(at))
  return { table_id, table: table_id.map((at) => book.multi_table[Number(at)].name) }
}

/**
 * Only the keys of the chosen options are read from the request. Their names are looked up here.
 */
function readChoices(db: Db, book: Book, sent: Sent, stored: Plan) {
  const keyIn = (names: object, sent: unknown) =>
    Object.keys(names).find((key) => key === text(sent)) ?? ''
  const source_id = keyIn(customerSources, sent.source_id)
  const type = keyIn(businessTypes, sent.business_type)
  function staffAt(post: 'salesman' | 'salesman2' | 'waiter'): [id: number, name: string] {
    const id = Number(sent[`${post}_id`]) || 0
    if (id === stored[`${post}_id`]) return [id, stored[`${post}_name`]]
    const chosen = db.staff.find(
      (each) => each.merchant_id === book.merchant_id && each.member_id === id,
    )
    return [id, id ? (chosen?.name ?? refuse('所选顾问不是本店员工')) : '']
  }
  const [salesman_id, salesman_name] = staffAt('salesman')
  const [salesman2_id, salesman2_name] = staffAt('salesman2')
  const [waiter_id, waiter_name] = staffAt('waiter')
  // The forms for a single day send a status by name, without its key.
  const cate = text(sent.cate)
  const key = () => (cate ? (book.cate_id[book.cate.indexOf(cate)] ?? refuse('没有这个状态')) : '')
  return {
    source_id,
    source_name: customerSources[source_id] ?? '',
    business_type: type,
    business_type_name: businessTypes[type] ?? '',
    salesman_id,
    salesman_name,
    salesman2_id,
    salesman2_name,
    waiter_id,
    waiter_name,
    cate,
    cate_id: cate === stored.cate ? stored.cate_id : key(),
  }
}

function readFields(db: Db, sent: Sent, stored: Plan) {
  const venues = readVenues(db, sent)
  const book = venues.find(({ id }) => id === Number(sent.book_id)) ?? venues[0]
  const time = Number(sent.date_time)
  if (!(time > 0 && dayjs.unix(time).isValid())) refuse('请选日期')
  const ampm = text(sent.ampm)
  const listed = venues.length > 1 ? venues.map(({ id, title }) => ({ id, name: title })) : []
  // Compare ids, because the venue may have been renamed.
  const staysThere = isSame(
    venues.map(({ id }) => id),
    bookIdsOf(stored),
  )
  return {
    book_id: book.id,
    merchant_id: book.merchant_id,
    multi_location_name: staysThere ? stored.multi_location_name : listed,
    location: text(sent.location),
    location_name: text(sent.location_name),
    sign_date: readDay(sent.sign_date, '签单日期无效'),
    date_time: dayjs(sentDay(time)).unix(),
    ampm,
    ampm_pid:
      ampm && (partsOf(db, book).some(({ label }) => label === ampm) ? ampm : text(sent.ampm_pid)),
    duration: count(sent.duration, '时长'),
    status: readFlag(sent.status) ? '1' : '0',
    location_status: readFlag(sent.location_status),
    member_name: text(sent.member_name),
    member_phone: text(sent.member_phone),
    member2_name: text(sent.member2_name),
    member2_phone: text(sent.member2_phone),
    guest_no: count(sent.guest_no, '人数'),
    guest_no_text: text(sent.guest_no_text),
    money: readMoneyText(sent.money, '成交金额'),
    paid: readMoneyText(sent.paid, '已付金额'),
    business_alter_name: text(sent.business_alter_name),
    remark: text(sent.remark),
    options: readOptions(Object(sent.options)),
    ...readTables(book, sent.table_id),
    ...readChoices(db, book, sent, stored),
  } satisfies Partial<Plan>
}

/** Hidden fields are sent back empty. That does not mean that the member has cleared them. */
function withoutHidden(body: Sent, rights: Rights): Sent {
  const sent = { ...body }
  for (const right of rightNames)
    for (const field of governed[right])
      if (rights[right] === HIDDEN && isBlank(sent[field])) delete sent[field]
  return sent
}

function checkRights(view: View, rights: Rights, before: Plan, after: Plan) {
  if (!mayWrite(rights)) refuse('您只能查看此档期本', 403)
  // Without one of the member's own books, the booking would be lost to them.
  if (!view.bookFor(after)) refuse('您没有此档期本的权限', 403)
  const differs = (field: keyof Plan) => !isSame(before[field], after[field])
  const isPlaced = !before.id || PLACING.some(differs)
  if (isPlaced && !mayPlace(rights)) refuse('您没有安排档期的权限', 403)
  for (const right of rightNames) {
    // A new booking always names its venue, so that needs no right to edit the venue.
    if (rights[right] === WRITE || (right === 'location' && !before.id)) continue
    const isChanged = governed[right].some(differs) || (right === 'location' && differs('book_id'))
    if (isChanged) refuse(`您没有修改${authItem[right]}的权限`, 403)
  }
  for (const id of bookIdsOf(after)) {
    if (!isPlaced && !differs('ampm') && bookIdsOf(before).includes(id)) continue
    const granted = view.granted.get(sharedBook(view, id).id)
    if (!granted || !mayPlace(granted)) refuse('您没有安排档期的权限', 403)
  }
}

/**
 * Checks that there is room. An unchanged booking keeps its place, even if the day was closed
 * since.
 */
function checkPlaces(db: Db, before: Plan, after: Plan) {
  if (!isHolding(after)) return
  const times = ['date_time', 'ampm', 'ampm_pid', 'duration', 'table_id'] as const
  const wasHolding = !!before.id && isHolding(before)
  for (const book of db.books.filter(({ id }) => bookIdsOf(after).includes(id))) {
    const wasThere = wasHolding && bookIdsOf(before).includes(book.id)
    if (wasThere && times.every((field) => isSame(before[field], after[field]))) continue
    checkRoomFor(db, book, after, { hasDay: wasThere && before.date_time === after.date_time })
  }
}

export interface Saving {
  /** the booking to change; empty for a new one */
  id?: unknown
  body: Sent
  /** reads the fields that another area adds to the request */
  also?: (next: Plan, stored: Plan) => Partial<Plan>
}

/**
 * Creates or changes a booking, if the member has the rights and there is room. Moving it to
 * another day creates a new version and keeps the old one, with a remark. Returns the current
 * version.
 */
export function savePlan(view: View, { id, body, also }: Saving): Plan {
  const { db, member } = view
  const stored = text(id) ? sharedPlan(view, id) : blankPlan(sharedBook(view, body.book_id), now())
  if (stored.copy_to) refuse('此记录不能更改，请看备注', 409)
  const rights = view.rightsFor(stored) as Rights
  // A missing field stays unchanged, because list rows, which lack some fields, are sent back too.
  const sent = { ...stored, ...withoutHidden(body, rights) }
  const next: Plan = { ...stored, ...readFields(db, sent, stored) }
  Object.assign(next, also?.(next, stored))

  checkRights(view, rights, stored, next)
  // Forms send the whole record, so one opened before a colleague's save would undo that save.
  if (stored.id && Number(body.update_at) < stored.update_at)
    refuse(`此档期已被${stored.updater_name || '他人'}修改，请重新打开后再编辑`, 409)
  if (stored.order_id && isHolding(stored) && !isHolding(next))
    refuse('线上订单的档期不能解锁，请先处理订单')
  if (toCents(next.paid) < stored.paid_online)
    refuse(`客户已在线支付${money(stored.paid_online)}元，已付金额不能少于此数`, 409)
  checkPlaces(db, stored, next)
  emit(db, 'planSaving', member, stored, next)

  const saved = store(db, member, stored, next)
  emit(db, 'planSaved', member, saved, body)
  return saved
}

function store(db: Db, member: Member, stored: Plan, next: Plan) {
  next.updater_name = nameOf(member)
  const freeId = nextId(db.plans)
  if (!stored.id)
    return insert(db, next, { id: freeId, root_id: freeId, creater_name: nameOf(member) })

  const changed = [...fieldLabels.keys()].filter((field) => !isSame(stored[field], next[field]))
  next.update_at = nextUpdate(stored)
  tellOrder(db, stored, next)
  return changed.includes('date_time')
    ? move(db, stored, { ...next, id: freeId, changed })
    : Object.assign(stored, next, { changed: [...new Set([...stored.changed, ...changed])] })
}

/** Copies a booking's new day, time and hall to the buyer's order. */
function tellOrder(db: Db, before: Plan, plan: Plan) {
  if (!plan.order_id || !isHolding(plan)) return
  const lines = db.orders.find(({ id }) => id === plan.order_id)?.lines ?? []
  for (const line of lines.filter(({ plan_ids }) => plan_ids.includes(plan.root_id))) {
    const halls = line.location.split('、')
    Object.assign(line, {
      planDate: dayOf(plan.date_time),
      planTime: plan.ampm,
      location: halls.map((hall) => (hall === before.location ? plan.location : hall)).join('、'),
    })
  }
}

function insert(db: Db, plan: Plan, fields: Partial<Plan>) {
  db.plans.push(Object.assign(plan, fields))
  return plan
}

function move(db: Db, old: Plan, next: Plan) {
  const sys_remark = `由${dayOf(old.date_time)}改到此日`
  Object.assign(old, {
    copy_to: next.id,
    sys_remark: `${next.updater_name}已改到${dayOf(next.date_time)}`,
    update_at: next.update_at,
  })
  return insert(db, next, { copy_id: old.id, sys_remark })
}

/** A booking made by an order ends only with that order, and old versions only with the newest. */
export const mayDelete = (rights: Rights, plan: Plan) =>
  mayPlace(rights) && !plan.copy_to && !(plan.order_id && isHolding(plan))

export function deletePlan(view: View, id: unknown) {
  const plan = sharedPlan(view, id)
  if (!mayDelete(view.rightsFor(plan) as Rights, plan)) refuse('此记录不能删除', 403)
  emit(view.db, 'planDeleting', plan)
  for (const version of view.db.plans) if (version.root_id === plan.root_id) version.plan_status = 0
}
