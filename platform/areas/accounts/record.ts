import { money } from '../../amounts'
import type { Db } from '../../db'
import type { Order } from '../orders/samples'
import { drawnBy } from '../withdrawals/rules'
import { ofMember, ofShop } from './holders'
import { isGain, logOf, totalsOf } from './log'
import type { Credit, CreditKind } from './samples'

/** What was paid for an order, less its refunds, in cents. */
export const takingsOf = (order: Order) =>
  order.receipts.reduce((sum, { balance, outside }) => sum + balance + outside, 0)

/**
 * A member's account as it is sent. Amounts of money are strings, and spent amounts are negative.
 */
export function memberAccount(db: Db, memberId: number) {
  const totals = (kind: CreditKind) => totalsOf(logOf(db, ofMember(memberId), kind))
  const [purse, points, growth] = [totals('money'), totals('integral'), totals('growth')]
  return {
    user_money: money(purse.held),
    accumulate_money: money(purse.gained),
    consume_money: money(purse.spent),
    user_integral: points.held,
    accumulate_integral: points.gained,
    consume_integral: points.spent,
    frozen_integral: 0,
    user_growth: growth.held,
    accumulate_growth: growth.gained,
    consume_growth: growth.spent,
    frozen_growth: 0,
  }
}

/** A shop's account. Payments for orders that are not complete yet count as frozen. */
export function shopAccount(db: Db, shopId: number) {
  const { held, gained, spent } = totalsOf(logOf(db, ofShop(shopId), 'money'))
  const frozen = db.orders
    .filter((order) => order.merchant_id === shopId && ![4, -4].includes(order.order_status))
    .reduce((sum, order) => sum + takingsOf(order), 0)
  return {
    user_money: money(held),
    accumulate_money: money(gained),
    consume_money: money(spent),
    frozen_money: money(frozen),
    amount_drawn_money: money(drawnBy(db, ofShop(shopId))),
  }
}

/** Points and growth are also sent with two decimals, but stored as whole numbers. */
const isMoney = (kind: Credit['kind']) => kind === 'money' || kind === 'brokerage'

/**
 * A log's rows, newest first, each with the balance after it. `side` "1" returns the entries that
 * count as income, "2" those that count as spending. A refund is listed as spending, like its
 * payment.
 */
export function movementRows(log: readonly Credit[], side?: string) {
  let held = 0
  return log
    .flatMap((each) => {
      held += each.num
      if (side && isGain(each) !== (side === '1')) return []
      const { id, remark, created_at } = each
      const write = (num: number) => money(isMoney(each.kind) ? num : num * 100)
      return { id, remark, created_at, num: write(each.num), new_num: write(held) }
    })
    .reverse()
}
