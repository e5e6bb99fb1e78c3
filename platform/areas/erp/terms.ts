import { toCents } from '../../amounts'
import { type Call, refuse, text } from '../../core'
import { readFlag, readMoneyText } from '../../fields'
import { type Plan, type Terms, unpaidOf } from '../bookings/plan'
import { READ, type View, WRITE } from '../bookings/rights'
import { worksFor } from '../staff/rules'
import { isErp } from './account'

type Readers = Record<string, (sent: unknown) => string>

const rate = (sent: unknown) =>
  Number(text(sent)) >= 0 && Number(text(sent)) <= 1 ? text(sent) : refuse('提成比须在0到1之间')

const SHARES = {
  commission_rate: rate,
  salesman2_rate: rate,
  marketing: text,
  grant: (sent) => readMoneyText(sent, '赠送金额'),
  hall_money: (sent) => readMoneyText(sent, '酒店分成'),
  leader_money: text,
} satisfies Readers

const PRICES = {
  market_price: (sent) => readMoneyText(sent, '市场价格'),
  locate_price: (sent) => readMoneyText(sent, '成交金额'),
} satisfies Readers

/** Commission shares need the manager's right. Prices need the right to the booking's price. */
function openTo(view: View, plan: Plan, level: number): Readers {
  const isManager = worksFor(view.db, view.member, plan.merchant_id, 'erp.erpManage')
  return { ...(isManager && SHARES), ...((view.rightsFor(plan)?.money ?? 0) >= level && PRICES) }
}

/** The fields of an ERP order that the member may see. */
export function seenTerms(view: View, plan: Plan): Partial<Terms> {
  const open = openTo(view, plan, READ)
  const seen = Object.entries(plan.terms).filter(([name]) => name in open)
  return { ...Object.fromEntries(seen), state: plan.terms.state ?? 1 }
}

/**
 * The unpaid sum is calculated, so a form may only send the sum that follows from its other fields.
 */
export function checkUnpaid(stored: Plan, next: Plan, { unpaid, update_at }: Call['body']) {
  // An outdated form gets its own error message later.
  if (!text(unpaid) || Number(update_at) < stored.update_at) return
  if (![stored, next].map(unpaidOf).includes(toCents(readMoneyText(unpaid, '未付金额'))))
    refuse('未付金额应等于成交金额减已付金额')
}

/**
 * Reads the additional fields of an ERP order. Fields that the member may not edit stay unchanged.
 */
export function readTerms(view: View, plan: Plan, body: Call['body']): Partial<Plan> {
  const sent = Object.entries(openTo(view, plan, WRITE))
    .filter(([name]) => name in body)
    .map(([name, read]) => [name, read(body[name])])
  const mode = Number(body.mode) === 2 ? 2 : plan.mode
  const before = plan.terms.state ?? 1
  const state = 'state' in body ? readFlag(body.state) : before
  const touchesAccounts = state !== before || (mode === 2 && !isErp(plan))
  if (touchesAccounts && view.rightsFor(plan)?.money !== WRITE)
    refuse('您没有修改成交金额的权限', 403)
  return { mode, terms: { ...plan.terms, ...Object.fromEntries(sent), state } }
}
