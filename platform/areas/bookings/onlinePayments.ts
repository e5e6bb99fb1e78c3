import { money, split, toCents } from '../../amounts'
import type { Db } from '../../db'
import { lineTotals } from '../orders/rules'
import type { Order, OrderLine } from '../orders/samples'
import { newestOf } from './plan'
import { changeSum } from './save'

const WRITER = '线上订单'

/** Halls that were booked together share a line's sums evenly. */
const sharesOf = ({ plan_ids }: OrderLine, cents: number) =>
  split(
    cents,
    plan_ids.map(() => 1),
  )

/** What a shopper has paid for a line, less its refund, counts as paid on the booking that it holds. */
export function followPayments(db: Db, order: Order) {
  const totals = lineTotals(order)
  for (const [at, line] of order.lines.entries()) {
    const prices = sharesOf(line, totals[at])
    const payments = sharesOf(line, line.refund_status === 5 ? 0 : line.money)
    for (const [turn, rootId] of line.plan_ids.entries()) {
      const plan = newestOf(db.plans, rootId)
      if (!plan || plan.paid_online === payments[turn]) continue
      const byHand = toCents(plan.paid) - plan.paid_online
      plan.paid_online = payments[turn]
      // A price that the shop has written in may cover more than was ordered online.
      plan.money ||= money(prices[turn])
      changeSum(plan, 'paid', byHand + plan.paid_online, WRITER)
    }
  }
}

/** A booking that took its price from the order takes the new one, too; the shop's own figure stays. */
export function followPrices(db: Db, order: Order, before: number[]) {
  const totals = lineTotals(order)
  for (const [at, line] of order.lines.entries()) {
    const [former, prices] = [sharesOf(line, before[at]), sharesOf(line, totals[at])]
    for (const [turn, rootId] of line.plan_ids.entries()) {
      const plan = newestOf(db.plans, rootId)
      if (plan?.money && toCents(plan.money) === former[turn] && prices[turn] !== former[turn])
        changeSum(plan, 'money', prices[turn], WRITER)
    }
  }
}
