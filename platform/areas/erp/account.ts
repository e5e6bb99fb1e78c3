import { money, toCents } from '../../amounts'
import { type Call, refuse } from '../../core'
import type { Db } from '../../db'
import { newestOf, type Plan } from '../bookings/plan'
import { changeSum, nameOf } from '../bookings/save'
import type { Member } from '../members/samples'
import { worksFor } from '../staff/rules'
import type { Sheet } from '../stock/samples'
import { storeSheet } from '../stock/saving'
import { payType, receiptFor } from './samples'

// The paid sum of an ERP order is always the sum of its receipts that are not void plus its online
// payments, no matter on which page either of them changes.

export const [EXPENSE, INCOME] = [-1, 1] as const

export const isErp = (plan: Plan) => plan.mode === 2

/** The sheets that belong to any version of a booking. */
export const sheetsOn = (db: Db, plan: Plan) =>
  db.stockSheets.filter(({ plan_id }) => plan.root_id && plan_id === plan.root_id)

export const isLive = (sheet: Sheet) => !sheet.steps.void

/** The total in cents of these sheets' income or expenses. */
export const sumOf = (sheets: Sheet[], mode: Sheet['mode']) =>
  sheets
    .filter((sheet) => sheet.mode === mode && isLive(sheet))
    .reduce((cents, sheet) => cents + toCents(sheet.money), 0)

const received = (db: Db, plan: Plan) => sumOf(sheetsOn(db, plan), INCOME) + plan.paid_online

export const mayTakeMoney = (db: Db, member: Member, shopId: number) =>
  worksFor(db, member, shopId, 'outlay.erpOutOrder')

/**
 * Receipts stay in the shop's accounts until they are voided, so a booking with receipts must stay
 * too.
 */
export const hasAccount = (db: Db, plan: Plan) =>
  sheetsOn(db, plan).some((sheet) => sheet.mode && isLive(sheet))

export function checkDeleting(db: Db, plan: Plan) {
  if (hasAccount(db, plan)) refuse('此订单已有收支记录，不能删除', 409)
}

function checkValid({ terms }: Plan) {
  if (terms.state === 0) refuse('无效订单不能入账，请先开启“订单有效”', 409)
}

/** An invalid order accepts no more income. Expenses and voiding a receipt are still possible. */
export function checkReceipt(db: Db, { mode, plan_id }: Pick<Sheet, 'mode' | 'plan_id'>) {
  const plan = newestOf(db.plans, plan_id)
  if (plan && mode === INCOME) checkValid(plan)
}

export function checkSaving(db: Db, member: Member, stored: Plan, next: Plan) {
  if (stored.merchant_id !== next.merchant_id && hasAccount(db, stored))
    refuse('此订单已有收支记录，不能改到其他单位', 409)
  const held = isErp(next) ? received(db, stored) : toCents(stored.paid)
  const rise = toCents(next.paid) - held
  if (rise > 0) checkValid(next)
  if (!isErp(next)) return
  if (rise < 0) refuse(`此订单已收款${money(held)}元，已付金额不能少于此数`, 409)
  if (rise > 0 && !mayTakeMoney(db, member, next.merchant_id)) refuse('您没有收款的权限', 403)
}

/** Forms always send the total paid, so only the part without a receipt gets a new one. */
export function bookPaid(db: Db, member: Member, plan: Plan, body: Call['body']) {
  const rise = isErp(plan) ? toCents(plan.paid) - received(db, plan) : 0
  const kind = payType.find(({ value }) => value === Number(body.incomeRecord?.pay_type))
  if (rise > 0) storeSheet(db, member, receiptFor(plan, rise, kind))
}

/** Recalculates an order's paid sum from its receipts and online payments. */
export function recount(db: Db, rootId: number | undefined, writer: Member) {
  const plan = newestOf(db.plans, rootId)
  if (plan && isErp(plan) && toCents(plan.paid) !== received(db, plan))
    changeSum(plan, 'paid', received(db, plan), nameOf(writer))
}

/**
 * The first receipt turns a plain booking into an ERP order. What was paid by hand before that gets
 * a receipt of its own.
 */
export function followSheet(db: Db, member: Member, sheet: Sheet, before?: Sheet) {
  const plan = newestOf(db.plans, sheet.plan_id)
  if (plan && !isErp(plan) && sheet.mode === INCOME) {
    plan.mode = 2
    const paid = toCents(plan.paid) - plan.paid_online
    if (paid) storeSheet(db, member, { ...receiptFor(plan, paid), remark: '此前已付' })
  }
  for (const rootId of [sheet.plan_id, before?.plan_id]) recount(db, rootId, member)
}
