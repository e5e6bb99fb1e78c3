/*
 * Checks the settings of books and time parts before they are stored, and keeps stored names in
 * step when a time part is renamed. The readers only return values or refuse; their callers do the
 * storing. Books hold the ids and names of their choices in parallel lists, which `chosen` builds
 * and `renameTime` relies on.
 */
import { type Call, inShop, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import { readFlag, readList } from '../../fields'
import { liesOn } from '../bookings/plan'
import { clockTimes, gaps, orderCounts, orderLengths, statusNames } from './dictionaries'
import { type Book, type BookTime, dayParts, weekDays } from './samples'

export const timesOf = (db: Db, shopId: number) =>
  inShop(db.bookTimes, shopId).sort((a, b) => a.sort - b.sort)

export const namesOf = (times: BookTime[]): Record<string, string> =>
  Object.fromEntries(times.map(({ id, name }) => [id, name]))

/**
 * The requested keys that exist in `offered`, and their names. Names in the request are ignored.
 */
function chosen(sent: unknown, offered: object): [keys: string[], names: string[]] {
  const keys = readList(sent).map(text)
  // The result follows the order of `offered`, not of the request, and a repeated key counts once:
  // ['2', '1', '2'] gives ['1', '2']. Keys and names come from the same entries, so their
  // positions match.
  const entries = Object.entries(offered).filter(([key]) => keys.includes(key))
  return [entries.map(([key]) => key), entries.map(([, name]) => name)]
}

/**
 * The requested number, which must be a key of `offered`, or `otherwise` if the request has none.
 */
function oneOf(sent: unknown, offered: object, otherwise: number): number {
  if (!text(sent)) return otherwise
  // Compares texts, so '8' is a valid hour but '08' is not.
  return Object.keys(offered).includes(text(sent)) ? Number(sent) : refuse('所选的设置无效')
}

const count = (sent: unknown) =>
  orderCounts.includes(Number(sent ?? 1)) ? Number(sent ?? 1) : refuse('接单数量无效')

/** Reads a book's settings from a request. Missing fields keep their value from `stored`. */
export function readSettings(db: Db, shopId: number, body: Call['body'], stored?: Book) {
  // A field that is sent empty still replaces the stored one: an empty `start_at` gives the
  // default 8, not the book's previous hour.
  const sent: Call['body'] = { ...stored, ...body }
  const [disable_date_id, disable_date] = chosen(sent.disable_date_id, weekDays)
  // Only this shop's time parts are offered, so ids of other shops or of removed parts drop out
  // silently.
  const [ampms_id, ampms] = chosen(sent.ampms_id, namesOf(timesOf(db, shopId)))
  const [cate_id, cate] = chosen(sent.cate_id, statusNames)
  const settings = {
    title: text(sent.title) || refuse('请填写档期本名称'),
    sort: Number.parseInt(sent.sort, 10) || 0,
    status: readFlag(sent.status),
    start_at: oneOf(sent.start_at, clockTimes, 8),
    end_at: oneOf(sent.end_at, clockTimes, 18),
    unit: oneOf(sent.unit, orderLengths, 60),
    gap: oneOf(sent.gap, gaps, 0),
    disable_date_id,
    disable_date,
    max_order_count: count(sent.max_order_count),
    limit: count(sent.limit),
    is_open_custom_ampm: readFlag(sent.is_open_custom_ampm),
    ampms_id,
    ampms,
    cate_id,
    cate,
    is_location: readFlag(sent.is_location),
    location: text(sent.location),
    hold_min: text(sent.hold_min),
    hold_max: text(sent.hold_max),
    multi_table: readList(sent.multi_table).map((entry) => {
      const table = Object(entry)
      return { name: text(table.name) || refuse('桌号空！'), text: text(table.text) }
    }),
    update_at: now(),
  } satisfies Partial<Book>

  const hours = settings.end_at - settings.start_at
  if (hours <= 0) refuse('结束时间不能小于开始时间')
  if (disable_date_id.length >= weekDays.length) refuse('每天不接单，这平台没有意义了')
  if (settings.is_open_custom_ampm && !ampms_id.length) refuse('请选择时间段')
  // From 8 to 18 is 10 hours, so an order may last up to 600 minutes and 720 is refused. Custom
  // time parts have no such limit.
  if (!settings.is_open_custom_ampm && settings.unit > hours * 60)
    refuse('订单时长不能超过每日接单时间')
  // Both are stored as texts and need converting: compared as texts, '90' would be greater than
  // '450'. An empty maximum sets no limit.
  if (settings.hold_max && Number(settings.hold_min) > Number(settings.hold_max))
    refuse('最少容纳不能大于最多容纳')
  return settings
}

export function readTime(db: Db, shopId: number, body: Call['body'], stored?: BookTime) {
  const name = text(body.name) || refuse('请填写时间段名称')
  // Names must be unique within a shop because bookings refer to a time part by name. `stored`
  // must be the very object from the table, or a part would clash with itself.
  if (timesOf(db, shopId).some((time) => time !== stored && time.name === name))
    refuse('已有同名的时间段')
  const floating_fee = Number(text(body.floating_fee))
  if (!Number.isFinite(floating_fee)) refuse('浮动金额无效')
  return {
    name,
    pid: Object.keys(dayParts).find((key) => key === text(body.pid)) ?? refuse('请选系统时间段'),
    floating_fee,
    sort: Number.parseInt(body.sort, 10) || 0,
    status: readFlag(body.status),
  } satisfies Partial<BookTime>
}

/** Bookings store the name of their time part. Without this, a renamed part would appear free. */
export function renameTime(db: Db, time: BookTime, name: string) {
  for (const book of db.books) {
    // Going through the books that use this id leaves a part of the same name in another shop
    // alone.
    const at = book.ampms_id.indexOf(String(time.id))
    if (at < 0) continue
    book.ampms = book.ampms.map((each, position) => (position === at ? name : each))
    for (const plan of db.plans.filter((each) => liesOn(each, book.id)))
      for (const field of ['ampm', 'ampm_pid'] as const)
        if (plan[field] === time.name) plan[field] = name
  }
}
