import { money } from '../../amounts'
import type { Db } from '../../db'
import type { Order } from '../orders/samples'
import { drawnBy } from '../withdrawals/rules'
import { ofMember, ofShop } from './holders'
import { isGain, logOf, totalsOf } from './log'
import type { Credit, CreditKind } from './samples'

/** What was paid for an order and has not gone back, in cents. */
export const takingsOf = (order: Order) =>
  order.receipts.reduce((sum, { balance, outside }) => sum + balance + outside, 0)

/** A member's figures. Money travels as text; what was consumed is below 0; nothing is ever frozen. */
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

/** A shop's money. What was paid for orders that are not complete yet is frozen. */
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

/** Points and growth travel with two decimals too, but are counted whole. */
const isMoney = (kind: Credit['kind']) => kind === 'money' || kind === 'brokerage'

/**
 * A log's rows, newest first, with what was held after each. `side` "1" lists what the total of
 * income is made of, "2" that of spending: a refund stands beside its payment.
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
