import type { Status } from '@/components/status-tag/status'
import type { Num } from '@/utils'

/** The member's latest application for promoter or regional agent status. */
export interface Application {
  state?: Num
  created_at?: Num
  promoterLevel?: { name?: string }
  regional_agent_level?: Num
  address_name?: string
}

export const APPLICATION_STATES: Record<string, Status> = {
  0: { text: '待审核', tone: 'waiting' },
  1: { text: '已通过', tone: 'done' },
  [-1]: { text: '拒绝', tone: 'failed' },
}

/** `key` is the prefix of a level's amounts in the programme's settings. */
export const AGENT_LEVELS = [
  { value: 1, name: '省代', key: 'province' },
  { value: 2, name: '市代', key: 'city' },
  { value: 3, name: '区代', key: 'area' },
] as const

export const agentLevelOf = (level: unknown) =>
  AGENT_LEVELS.find(({ value }) => value === Number(level))
