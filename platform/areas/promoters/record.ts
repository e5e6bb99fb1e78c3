/*
 * Turns stored commissions, applications and members into the figures and rows that the endpoints
 * return. Balances come from the account log, while sales and the split by commission type are
 * added up from the commission records. Sums are kept in cents and pass through `money` only on
 * the way out. The sales total also decides whether a member may apply as an agent.
 */
import { money } from '../../amounts'
import { DAY, findOrRefuse } from '../../core'
import type { Db } from '../../db'
import { ofMember } from '../accounts/holders'
import { logOf, totalsOf } from '../accounts/log'
import type { Member } from '../members/samples'
import { drawnBy } from '../withdrawals/rules'
import {
  type AgentApplication,
  type Commission,
  type PromoterApplication,
  promoterLevels,
} from './samples'

/** The usual time between the payment and the completion of an order. */
const usualWait = 10 * DAY

/**
 * Adds up one type and ignores the other, giving zero for an empty list. The state is not looked
 * at, so callers must first drop the records they don't want.
 */
const earnedAs = (records: readonly Commission[], type: Commission['record_type']) =>
  money(records.reduce((sum, each) => sum + (each.record_type === type ? each.amount : 0), 0))

/** The orders of a member's own customers, without refunded ones, and their total in cents. */
export function salesOf(db: Db, { id }: Member) {
  // Pending commissions count too, so a sale is included before its order is complete. Regional
  // commissions are left out, or an order that earned a member both types would be counted twice.
  const own = db.commissions.filter(
    ({ member_id, record_type, depth, state }) =>
      member_id === id && record_type === 'promoter_brokerage' && !depth && state >= 0,
  )
  // This sums `base`, the order money, and not `amount`, the commission. A partial refund lowers
  // it, because the base is rewritten after each refund.
  return { count: own.length, cents: own.reduce((sum, { base }) => sum + base, 0) }
}

/** A promoter's figures, or null if the member is not a promoter. */
export function promoterRecord(db: Db, member: Member) {
  if (!member.promoter) return null
  const { agency } = member.promoter
  const { held, gained } = totalsOf(logOf(db, ofMember(member.id), 'brokerage'))
  // The two figures by type below cover settled commissions only, unlike the sales, which include
  // pending ones.
  const settled = db.commissions.filter((each) => each.member_id === member.id && each.state === 1)
  const sales = salesOf(db, member)
  return {
    user_brokerage: money(held),
    accumulate_brokerage: money(gained),
    amount_drawn_brokerage: money(drawnBy(db, ofMember(member.id))),
    promoter_brokerage: earnedAs(settled, 'promoter_brokerage'),
    regional_agent_brokerage: earnedAs(settled, 'regional_agent_brokerage'),
    sell_num: sales.count,
    sell_money: money(sales.cents),
    is_regional_agent: agency ? 1 : 0,
    regional_agent_level: agency?.level ?? 0,
    regional_agent_address_name: agency?.address_name ?? '',
  }
}

export const levelNamed = (id: number) => ({ name: findOrRefuse(promoterLevels, id).name })

/** The fields of a customer that a promoter may see. */
export const customerRow = ({ id, head_portrait, realname, nickname, created_at }: Member) => ({
  id,
  head_portrait,
  realname,
  nickname,
  created_at,
})

export function commissionRow(db: Db, record: Commission) {
  // `expected_time` is an estimate, ten days after creation, and is given even when
  // `accomplish_time` holds the real time. The sums at the end cover this one record, so the field
  // of the other type is zero.
  const { id, map_sn, remark, record_type, state, created_at, accomplish_time } = record
  return {
    id,
    map_sn,
    remark,
    record_type,
    state,
    created_at,
    accomplish_time,
    expected_time: created_at + usualWait,
    explain: `${record.depth ? '团队订单' : '直接订单'}，佣金比例${record.rate}%`,
    member: customerRow(findOrRefuse(db.members, record.buyer_id)),
    map_money: money(record.base),
    ...sumsOf([record]),
  }
}

export const sumsOf = (records: readonly Commission[]) => ({
  promoter_money: earnedAs(records, 'promoter_brokerage'),
  regional_agent_money: earnedAs(records, 'regional_agent_brokerage'),
})

/**
 * The state is sent as text here, whereas the agent's row below keeps it a number.
 */
export const applicationRow = ({
  id,
  promoter_level_id,
  state,
  created_at,
}: PromoterApplication) => ({
  id,
  promoter_level_id,
  promoterLevel: levelNamed(promoter_level_id),
  state: String(state),
  created_at,
})

export const agentApplicationRow = ({ id, agency, state, created_at }: AgentApplication) => ({
  id,
  regional_agent_level: agency.level,
  address_name: agency.address_name,
  state,
  created_at,
})
