import { money, split, toCents } from '../../amounts'
import type { Db } from '../../db'
import { lineTotals } from '../orders/rules'
import type { Order, OrderLine } from '../orders/samples'
import { newestOf } from './plan'
import { changeSum } from './save'

const WRITER = '线上订单'

/** An order line that books several halls divides its amounts evenly among them. */
const sharesOf = ({ plan_ids }: OrderLine, cents: number) =>
  split(
    cents,
    plan_ids.map(() => 1),
  )

/** Adds what a shopper paid online for a line, less refunds, to the paid sum of its booking. */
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
      // Keep a price that the shop has entered: it may cover more than the online order.
      plan.money ||= money(prices[turn])
      changeSum(plan, 'paid', byHand + plan.paid_online, WRITER)
    }
  }
}

/**
 * Updates a booking's price when its order is repriced, unless the shop has entered another price.
 */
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
