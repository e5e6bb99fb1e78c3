import { money, split, toCents } from '../../amounts'
import type { Db } from '../../db'
import { lineTotals } from '../orders/rules'
import type { Order } from '../orders/samples'
import { newestOf } from './plan'
import { changePaid } from './save'

/**
 * What a shopper has paid for a line, less its refund, counts as paid on the booking that the line
 * holds. Halls that were booked together share it evenly.
 */
export function followPayments(db: Db, order: Order) {
  const totals = lineTotals(order)
  for (const [at, line] of order.lines.entries()) {
    const evenly = line.plan_ids.map(() => 1)
    const prices = split(totals[at], evenly)
    const payments = split(line.refund_status === 5 ? 0 : line.money, evenly)
    for (const [turn, rootId] of line.plan_ids.entries()) {
      const plan = newestOf(db.plans, rootId)
      if (!plan || plan.paid_online === payments[turn]) continue
      const byHand = toCents(plan.paid) - plan.paid_online
      plan.paid_online = payments[turn]
      // A price that the shop has written in may cover more than was ordered online.
      plan.money ||= money(prices[turn])
      changePaid(plan, byHand + plan.paid_online, '线上订单')
    }
  }
}
