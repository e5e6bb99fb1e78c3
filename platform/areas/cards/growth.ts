import { findOrRefuse } from '../../core'
import type { Db } from '../../db'
import { ofMember } from '../accounts/holders'
import { book } from '../accounts/log'
import { memberAccount, takingsOf } from '../accounts/record'
import type { Member } from '../members/samples'
import type { Order, OrderLine } from '../orders/samples'
import { levels } from './samples'

/** A card begins at the second level; from there on the growth value decides. */
export function placeLevel(db: Db, member: Member) {
  if (!member.member_card) return
  const { accumulate_growth } = memberAccount(db, member.id)
  const { id, name } =
    levels
      .slice(1)
      .filter(({ growth }) => growth <= accumulate_growth)
      .pop() ?? levels[1]
  member.memberLevel = { id, name }
}

/** One for every ten yuan. */
const growthOf = (cents: number) => Math.floor(cents / 1000)

function grow(db: Db, { member_id }: Order, num: number, remark: string) {
  if (!num) return
  book(db, ofMember(member_id), { kind: 'growth', num, remark, undoes: num < 0 })
  placeLevel(db, findOrRefuse(db.members, member_id))
}

export const earnGrowth = (db: Db, order: Order) =>
  grow(db, order, growthOf(takingsOf(order)), '完成订单')

/** Only a completed order has earned any. */
export function takeBackGrowth(db: Db, order: Order, line: OrderLine) {
  if (order.order_status !== 4) return
  const kept = takingsOf(order)
  const earned = growthOf(kept + line.money) - growthOf(kept)
  grow(db, order, -Math.min(earned, memberAccount(db, order.member_id).user_growth), '退款扣回')
}
