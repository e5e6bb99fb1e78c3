import { findOrRefuse } from '../../core'
import type { Db } from '../../db'
import { takingsOf } from '../accounts/record'
import { balanceOf, changeAccount, holdsCard } from '../members/rules'
import type { Member } from '../members/samples'
import type { Order, OrderLine } from '../orders/samples'
import { centsPerGrowth, levels } from './samples'

const [, cardLevel] = levels

/** A card holder has at least the card's own level. More growth leads to higher ones. */
export function levelOf(db: Db, member: Member) {
  if (!holdsCard(member)) return undefined
  const held = Math.max(balanceOf(db, member, 'growth'), cardLevel.growth)
  return levels.filter(({ growth }) => growth <= held).pop()
}

/**
 * Raises a new holder's growth to the card's level. Otherwise the app would show growth as missing
 * for a level that the member already has.
 */
export function growToCardLevel(db: Db, member: Member) {
  const lacking = cardLevel.growth - balanceOf(db, member, 'growth')
  if (lacking > 0) changeAccount(db, member, 'growth', lacking, '开通会员卡')
}

const growthOf = (cents: number) => Math.floor(cents / centsPerGrowth)
const buyerOf = (db: Db, order: Order) => findOrRefuse(db.members, order.member_id)

export function earnGrowth(db: Db, order: Order) {
  const earned = growthOf(takingsOf(order))
  if (earned) changeAccount(db, buyerOf(db, order), 'growth', earned, '完成订单')
}

/** Takes back the growth that a refunded line had earned. Only completed orders have earned any. */
export function takeBackGrowth(db: Db, order: Order, line: OrderLine) {
  if (order.order_status !== 4) return
  const buyer = buyerOf(db, order)
  const kept = takingsOf(order)
  const earned = growthOf(kept + line.money) - growthOf(kept)
  const lost = Math.min(earned, balanceOf(db, buyer, 'growth'))
  if (lost) changeAccount(db, buyer, 'growth', -lost, '退款扣回', { undoes: true })
}
