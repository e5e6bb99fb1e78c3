import { distributionMemberIndex } from '@/api/promoter'
import type { Status } from '@/components/status-tag/status'
import type { WorkspaceMember } from '@/features/centre/workspace'
import { $http, formatMoney, type Id, type Num } from '@/utils'
import { readMember } from '@/utils/store'

/** A member who was invited by a promoter. */
export interface Customer {
  id?: Id
  head_portrait?: string
  realname?: string
  nickname?: string
  created_at?: Num
}

export interface Earnings {
  promoter_money: Num
  regional_agent_money: Num
}

/** A promoter's commission for an order. */
export interface Commission extends Earnings {
  id: Id
  map_sn: string
  map_money: Num
  member?: Customer | null
  remark?: string
  explain?: string
  date?: string
  record_type: string
  /** 0 until it is settled */
  state: Num
  created_at: Num
  accomplish_time: Num
  expected_time?: Num
}

export const COMMISSION_STATES: Record<string, Status> = {
  0: { text: '待结算', tone: 'waiting' },
  1: { text: '已结算', tone: 'done' },
  [-1]: { text: '已失效', tone: 'off' },
}

/** The role in which a commission was earned, and its amount. */
export const earningOf = (record: Commission) =>
  record.record_type === 'promoter_brokerage'
    ? { label: '分销佣金', value: formatMoney(record.promoter_money) }
    : { label: '区代佣金', value: formatMoney(record.regional_agent_money) }

export async function loadPromoter() {
  const answer = await $http.get(distributionMemberIndex)
  return { ...answer, data: readMember<WorkspaceMember>(answer.data) }
}
