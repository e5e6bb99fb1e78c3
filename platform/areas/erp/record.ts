/*
 * Turns bookings into the records that the ERP, group order and income pages show. `orderRecord`
 * is the base, and the other booking records extend, trim or rename its fields. Sheets come in
 * through `seenSheets`, which drops those that the member may not read, so the sums and statuses
 * built from them can differ between members.
 */
import type { ErpOrder, GroupOrder, InOutRecord } from '../../../src/features/erp/types'
import { money, toCents } from '../../amounts'
import type { Plan } from '../bookings/plan'
import { planRecord, seenWith } from '../bookings/record'
import type { Rights, View } from '../bookings/rights'
import { sheetRecord } from '../stock/record'
import type { Sheet } from '../stock/samples'
import { mayRead } from '../stock/steps'
import { EXPENSE, hasAccount, INCOME, isLive, sheetsOn, sumOf } from './account'
import { seenTerms } from './terms'

/** A booking with the additional fields of an ERP order. */
export function orderRecord(view: View, plan: Plan) {
  const record = planRecord(view, plan)
  // A price of 0 gives a rate of 0 and avoids the division. Otherwise the rate is rounded to four
  // decimals, so 1000 paid of 3000 gives 0.3333. `deletable`, in contrast to the sums, takes all
  // live sheets into account, even those that this member may not read.
  const price = toCents(record.money)
  return {
    ...record,
    ...seenTerms(view, plan),
    location_id: plan.book_id,
    paid_rate: price && Number((toCents(record.paid) / price).toFixed(4)),
    concept: plan.options.concept_image.length,
    deletable: hasAccount(view.db, plan) ? 0 : record.deletable,
  } satisfies ErpOrder
}

/** Rows in a list leave out the order's pictures and switches. */
export const withoutOptions = <T extends { options: unknown }>({ options: _, ...row }: T) => row

export const orderRow = (view: View, plan: Plan) =>
  ({
    ...withoutOptions(orderRecord(view, plan)),
    agreement_count: plan.options.agreement.length,
    document_count: plan.options.document_image.length,
  }) satisfies ErpOrder

export const seenSheets = ({ db, member }: View, plan: Plan) =>
  sheetsOn(db, plan).filter((sheet) => mayRead(db, member, sheet))

/**
 * Sheets belong to all versions through `root_id`, so a moved version gets an empty list.
 * Otherwise the history would repeat the same sheets under each version.
 */
export const versionRecord = (view: View, plan: Plan) =>
  ({
    ...orderRecord(view, plan),
    outlay: plan.copy_to
      ? []
      : seenSheets(view, plan).map((sheet) => sheetRecord(view.db, sheet, view.member)),
  }) satisfies ErpOrder

/**
 * Group orders use other names for the same fields. The fields to rename are taken out before the
 * rest is spread, so the old names don't appear in the result.
 */
export function groupRecord(view: View, plan: Plan) {
  const { member_name, member_phone, member2_name, member2_phone, ...order } = orderRecord(
    view,
    plan,
  )
  const {
    date,
    ampm,
    money: price,
    salesman_name,
    salesman2_name,
    waiter_name,
    sign_date,
    ...rest
  } = order
  return {
    ...rest,
    planDate: date,
    planTime: ampm,
    name: member_name,
    phone: member_phone,
    name2: member2_name,
    phone2: member2_phone,
    signing_price: price,
    signing_date: sign_date,
    salesman: salesman_name,
    salesman2: salesman2_name,
    waiter: waiter_name,
  } satisfies GroupOrder
}

const CONFIRMED = 3

/** The status of the sheet that is furthest behind. */
function stateOf(sheets: Sheet[]) {
  const live = sheets.filter(isLive)
  // Having only void sheets gives 0, and having none at all gives 1.
  if (!live.length) return sheets.length ? 0 : 1
  // `manage` outranks `sign`, even on a sheet that was never signed. One sheet with `manage` and
  // one with only `sign` give min(3, 2) = 2.
  return Math.min(...live.map(({ steps }) => (steps.manage ? CONFIRMED : steps.sign ? 2 : 1)))
}

/** An order's sheets for income or for expenses. With `direction` 0, it returns both. */
export const flowsOf = (view: View, plan: Plan, direction: number) =>
  seenSheets(view, plan).filter(({ mode }) => mode && (!direction || mode === direction))

/** The cents paid online for a booking, or 0 if only expenses are requested. */
export const onlineIncome = (view: View, plan: Plan, direction: number) =>
  direction === EXPENSE ? 0 : seenWith(view.rightsFor(plan) as Rights, plan).paid_online

/** An order's income and expenses as one row, with the people of its latest sheet. */
export function inOutRecord(view: View, plan: Plan, direction: number) {
  const { member_name: name, ...order } = orderRecord(view, plan)
  const sheets = flowsOf(view, plan, direction)
  // The last sheet in table order counts as the latest, even if it is void. The sums below leave
  // void sheets out.
  const latest: Sheet | undefined = sheets[sheets.length - 1]
  const online = onlineIncome(view, plan, direction)
  const income = sumOf(sheets, INCOME) + online
  const expense = sumOf(sheets, EXPENSE)
  // If both directions are requested, the larger sum decides. A tie counts as income, and so does
  // an order without any money.
  const type = direction || (income < expense ? EXPENSE : INCOME)
  // A sum of 0 drops out here, so an order with income alone shows only the '收' part.
  const sums = [income && `收${money(income)}`, expense && `支${money(expense)}`].filter(Boolean)
  // Online payments have no sheet to confirm, so a row with online income and no live sheet counts
  // as confirmed.
  return {
    ...order,
    name,
    type,
    type_name: type === INCOME ? '收入' : '支出',
    status: online && !sheets.some(isLive) ? CONFIRMED : stateOf(sheets),
    bepay: sums.join(' ') || '暂无收支',
    create_date: order.date,
    order_number: String(latest?.id ?? ''),
    pay_type_name: latest?.pay_type_name,
    staff_name: latest?.made.name,
    accounting_name: latest?.steps.manage?.name,
    manager_name: latest?.steps.sign?.name,
    updated_at: Math.max(plan.update_at, latest?.made.at ?? 0),
  } satisfies InOutRecord
}
