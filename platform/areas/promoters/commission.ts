/*
 * Creates the commissions of an order and keeps them in step with what the order has taken. The
 * first payment adds one row for each inviter who is a promoter and for each agent of the shop's
 * region, all with zero amounts. The same recalculation then fills in these rows and follows later
 * payments, refunds and completion, booking to a member's account only once a commission is
 * settled.
 */
import { add, findOrRefuse, now } from '../../core'
import type { Db } from '../../db'
import { ofMember } from '../accounts/holders'
import { book } from '../accounts/log'
import { takingsOf } from '../accounts/record'
import type { Member } from '../members/samples'
import type { Order } from '../orders/samples'
import { agentLevels, type Commission, promoterLevels } from './samples'

type Share = Pick<Commission, 'member_id' | 'record_type' | 'depth' | 'rate'>

/** The member's inviter, the inviter's own inviter and so on, up to three levels. */
function invitersOf(db: Db, member: Member, steps = 3): Member[] {
  // The search ends when the steps run out or no inviter is found, so even members who invited
  // each other in a circle cannot make it endless.
  const inviter = steps && db.members.find(({ id }) => id === member.inviter_id)
  return inviter ? [inviter, ...invitersOf(db, inviter, steps - 1)] : []
}

function sharesOf(db: Db, order: Order): Share[] {
  const shares: Share[] = []
  const inviters = invitersOf(db, findOrRefuse(db.members, order.member_id))
  for (const [depth, { id, promoter }] of inviters.entries()) {
    // Skipping a member does not move the others up. If the direct inviter is no promoter, the
    // next one still has depth 1 and gets `rates[1]`, such as 2 instead of 5 per cent.
    if (!promoter) continue
    const rate = findOrRefuse(promoterLevels, promoter.level_id).rates[depth]
    shares.push({ member_id: id, record_type: 'promoter_brokerage', depth, rate })
  }
  const { province_id, city_id, area_id } = findOrRefuse(db.merchants, order.merchant_id)
  for (const { id, promoter } of db.members) {
    const agency = promoter?.agency
    // An agency matches at any of the three levels, so one order can pay a province, a city and a
    // district agent together.
    if (!agency || ![province_id, city_id, area_id].includes(agency.region_id)) continue
    const rate = agentLevels[agency.level].award
    shares.push({ member_id: id, record_type: 'regional_agent_brokerage', depth: 0, rate })
  }
  return shares
}

/** Creates an order's commissions at its first payment. A presale's second payment adds none. */
export function openCommissions(db: Db, order: Order) {
  const isOpened = db.commissions.some(({ order_id }) => order_id === order.id)
  if (!isOpened && takingsOf(order))
    for (const share of sharesOf(db, order))
      add(db.commissions, {
        ...share,
        buyer_id: order.member_id,
        order_id: order.id,
        map_sn: order.order_sn,
        remark: order.lines.map((line) => line.product_name).join('、'),
        base: 0,
        amount: 0,
        state: 0,
        created_at: now(),
        accomplish_time: 0,
      })
  followOrder(db, order)
}

/** Recalculates an order's commissions after a payment or refund, and books only the difference. */
export function followOrder(db: Db, order: Order) {
  const isClosed = order.order_status === -4
  for (const record of db.commissions.filter(({ order_id }) => order_id === order.id)) {
    const settled = () => (record.state === 1 ? record.amount : 0)
    // Read before the record changes, so that the difference below compares the old settled amount
    // with the new one.
    const before = settled()
    record.base = isClosed ? 0 : takingsOf(order)
    // Fractions of a cent are dropped: 1999 cents at 5 per cent give 99.
    record.amount = Math.floor((record.base * record.rate) / 100)
    if (!record.base) record.state = -1
    else if (order.order_status === 4 && record.state === 0)
      Object.assign(record, { state: 1, accomplish_time: now() })
    // If a settled base of 128000 cents at 5 per cent falls to 64000, the amount goes from 6400 to
    // 3200 and -3200 is booked. A pending record counts as 0 on both sides and books nothing.
    const num = settled() - before
    const remark = num > 0 ? '佣金结算' : '退款扣回'
    if (num)
      book(db, ofMember(record.member_id), { kind: 'brokerage', num, remark, undoes: num < 0 })
  }
}
