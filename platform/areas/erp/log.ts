/*
 * Builds the money log, which merges order receipts and stock sheets into one list. `logAnswer`
 * first finds the shops whose log the member may see, then `entriesOf` turns both sources into
 * `Entry` objects for the chosen tab. Group, period and search filters narrow that list before it
 * is sorted, newest first, and paged. An entry holds its booking in the reduced form that the
 * member may see, and the booking filters and the output work from that form.
 */
import dayjs from 'dayjs'
import type { MoneyLog, MoneyRecord } from '../../../src/features/erp/types'
import { TYPE_NAMES } from '../../../src/features/stockSheet/typeNames'
import { money } from '../../amounts'
import { type Call, mentions, refuse, text } from '../../core'
import type { Db } from '../../db'
import { onDayEverywhere } from '../../zones'
import { countMarks, matcherOf, periodOf, searchItem } from '../bookings/calendar'
import { hourCate, hourClass } from '../bookings/hours'
import type { Plan } from '../bookings/plan'
import { seenWith } from '../bookings/record'
import type { View } from '../bookings/rights'
import type { DatedReceipt, Order } from '../orders/samples'
import { worksFor } from '../staff/rules'
import type { Sheet } from '../stock/samples'
import { INCOME, isLive } from './account'

/**
 * An empty value means no filter. The others must equal `Entry.group`, which is 'online' for order
 * receipts and the sheet's type as text for sheets.
 */
const GROUPS = {
  incom: [
    { value: '', name: '全部' },
    { value: 'online', name: '线上订单' },
    { value: '20', name: '线下收款' },
  ],
  outlay: [
    { value: '', name: '全部' },
    { value: '11', name: '本单支出' },
    { value: '10', name: '付款单' },
  ],
}

interface Entry {
  /** when the money moved */
  time: number
  /** places the entry on the day given on its sheet, whatever the browser's time zone */
  listedAt?: number
  group: string
  /** the booking that the payment belongs to, with only the fields that the member may see */
  plan?: Plan
  record: MoneyRecord
}

/**
 * Skips versions that were moved, so a payment is linked to the version without `copy_to`. The
 * result is undefined if no booking matches, and falsy if the member has no rights to it.
 */
function planSeen(view: View, isIt: (plan: Plan) => boolean) {
  const plan = view.db.plans.find((each) => isIt(each) && !each.copy_to)
  const rights = plan && view.rightsFor(plan)
  return rights && seenWith(rights, plan)
}

function sheetEntry(view: View, sheet: Sheet): Entry {
  // A sheet has only the day of the payment, so the time of day is that at which it was written.
  const made = dayjs.unix(sheet.made.at)
  const day = dayjs(sheet.create_date)
  // Adds the seconds since midnight of the writing time to the start of the payment's day. A sheet
  // for the 3rd that was written on the 6th at 14:30 gets 14:30 on the 3rd. If the day can't be
  // parsed, the writing time stands in for both.
  const time = day.isValid()
    ? day.startOf('day').unix() + made.diff(made.startOf('day'), 'second')
    : sheet.made.at
  // A sheet's `plan_id` is matched with `root_id`, which the versions of a booking share, so the
  // link survives an edit that creates a new version.
  const plan = planSeen(view, ({ root_id }) => root_id === sheet.plan_id)
  const what = [TYPE_NAMES[sheet.type], sheet.pay_type_name, sheet.receiver_unit || sheet.receiver]
  return {
    time,
    listedAt: day.isValid() ? onDayEverywhere(time) : undefined,
    plan,
    group: String(sheet.type),
    record: {
      id: `S${sheet.id}`,
      record_type: sheet.mode,
      pay_fee: sheet.mode === INCOME ? sheet.money : `-${sheet.money}`,
      pay_time: time,
      remark: sheet.remark,
      updater_name: sheet.made.name,
      order: {
        product: [
          {
            planDate: sheet.date,
            planTime: plan?.ampm,
            product_name: what.filter(Boolean).join(' · '),
          },
        ],
        receiver_name: sheet.name,
      },
      memberWithOrderProduct: { location: sheet.location },
    },
  }
}

/** The log entry for one payment of an order. A presale has two, usually on different days. */
function orderEntry(view: View, order: Order, receipt: DatedReceipt, turn: number): Entry {
  // What was paid but is neither left in `balance` nor counted in `outside` is shown as refunded.
  // With 10000 paid, 7000 in `balance` and 1000 in `outside`, that is 2000 cents.
  const { paid, paid_at, refunded_at, balance, outside } = receipt
  const buyer = view.db.members.find(({ id }) => id === order.member_id)
  const { lines, receiver } = order
  // The first payment keeps the order's id and the second gets the suffix '-2', so two payments of
  // one order never share an id.
  return {
    time: paid_at,
    plan: planSeen(view, ({ order_id }) => order_id === order.id),
    group: 'online',
    record: {
      id: turn ? `${order.id}-${turn + 1}` : order.id,
      record_type: INCOME,
      pay_fee: money(paid),
      refund_fee: money(paid - balance - outside),
      pay_time: paid_at,
      refunded_at,
      out_trade_no: order.out_trade_no,
      remark: order.buyer_message,
      order: {
        product: lines.map(({ planDate, planTime, product_name }) => ({
          planDate,
          planTime,
          product_name,
        })),
        receiver_region_name: receiver?.address_name,
        receiver_address: receiver?.address_details,
        receiver_name: receiver?.realname,
        receiver_mobile: receiver?.mobile,
        receiver2_name: receiver?.realname2,
        receiver2_mobile: receiver?.mobile2,
      },
      member: { nickname: buyer?.nickname, realname: buyer?.realname, mobile: buyer?.mobile },
      memberWithOrderProduct: { location: lines[0].location },
    },
  }
}

/** The income and expenses of these shops, both online and by hand, for one of the four tabs. */
function entriesOf(view: View, shops: number[], tab = ''): Entry[] {
  const { orders, stockSheets }: Db = view.db
  // Each receipt of an order becomes an entry of its own. Sheets that are void or have no `mode`
  // stay out, because they don't count as income or expense.
  const all = [
    ...orders
      .filter((order) => shops.includes(order.merchant_id))
      .flatMap((order) => order.receipts.map((each, turn) => orderEntry(view, order, each, turn))),
    ...stockSheets
      .filter((sheet) => shops.includes(sheet.merchant_id) && sheet.mode && isLive(sheet))
      .map((sheet) => sheetEntry(view, sheet)),
  ]
  // This tab lists refunds at the time of the refund instead of the payment. Sheet entries have no
  // `refunded_at` and drop out, so no `listedAt` remains that would override the new time.
  if (tab === 'inout')
    return all
      .filter(({ record }) => record.refunded_at)
      .map((entry) => ({ ...entry, time: Number(entry.record.refunded_at) }))
  // Without a tab everything stays, 'in' keeps the income, and any other tab keeps the expenses.
  return all.filter(({ record }) => !tab || (record.record_type === INCOME) === (tab === 'in'))
}

/**
 * Descends into nested objects and arrays, so that a keyword also finds a product name inside
 * `order.product`. Null has the type 'object' too, hence the second test.
 */
const textsOf = (value: unknown): string[] =>
  typeof value === 'object' && value ? Object.values(value).flatMap(textsOf) : [text(value)]

/** The keyword searches all texts on a card. The other filters apply to its booking. */
function searchOf(query: Call['query']) {
  // `location` holds the keyword. It is blanked here and tested on its own, because it may match
  // the card instead of the booking.
  const fits = matcherOf({ ...query, location: '' })
  const hasWord = matcherOf({ location: query.location })
  // A status of 0 is a real choice, hence `>= 0`. A missing status becomes NaN and doesn't count,
  // nor does the category '不限'.
  const isAboutPlans = [
    query.source,
    query.business_type,
    query.cate !== '不限' && query.cate,
    Number(query.status) >= 0,
    Number(query.locStatus) >= 0,
    Number(query.edited) > 0,
  ].some(Boolean)
  // A payment without a visible booking can be found only by the texts on its card, and only while
  // no booking filter is set.
  return ({ plan, record }: Entry) =>
    (!isAboutPlans || (plan && fits(plan))) &&
    ((plan && hasWord(plan)) || mentions(query.location, ...textsOf(record)))
}

/**
 * The period filter and the day marks use this time, while sorting uses `time`.
 */
const listedAt = (entry: Entry) => entry.listedAt ?? entry.time
/**
 * Drops the minutes within the hour: 14:30 gives 840.
 */
const minutesOf = (time: number) => dayjs.unix(time).hour() * 60

export function logAnswer(view: View, { query, page }: Call): MoneyLog {
  const { db, member } = view
  // One shop with this right is enough to open the log, which then covers only the shops that
  // grant it.
  const shops = db.merchants
    .map(({ id }) => id)
    .filter((id) => worksFor(db, member, id, 'outlay.erpInOutList'))
  if (!shops.length) refuse('您暂无权限', 403)

  const group = query.incomType ?? ''
  // Kept separate from `asked`, because the day marks must also count entries outside the chosen
  // period.
  const entries = entriesOf(view, shops, query.displayType).filter(
    (entry) => !group || entry.group === group,
  )
  const isInPeriod = periodOf(query)
  const isFound = query.displayMode === 'search' ? searchOf(query) : () => true
  const asked = entries
    .filter((entry) => isInPeriod(listedAt(entry)) && isFound(entry))
    .sort((a, b) => b.time - a.time)
  // The request has one field for the group but the answer has two. The tab decides which of them
  // gets it, and the other stays empty.
  const isOut = query.displayType === 'out'
  return {
    models: page(asked, 30).map(({ record, plan, time }) => ({
      ...record,
      source_name: plan?.source_name,
      business_type_name: plan?.business_type_name,
      salesman_name: plan?.salesman_name,
      filter_css: hourClass(minutesOf(time)),
    })),
    totalCount: asked.length,
    selected: countMarks(query, entries.map(listedAt), '笔'),
    hourCate: hourCate([0, 12, 15, 20].map((hour) => hour * 60)),
    filterItem: { ...GROUPS, incomType: isOut ? '' : group, outlayType: isOut ? group : '' },
    searchItem,
  }
}
