import type { Status } from '@/components/status-tag/status'
import { asList, formatDate, formatMoney, fromCents, int, type Num, toCents } from '@/utils'
import type { BargainView, GroupMember, GroupOrder, GroupView, Invitation, LiveRoom } from './types'

type Phase = 'running' | 'done' | 'closed'

/**
 * The phase of a group or bargain. Only the server closes it: this phone's clock may be wrong, and an
 * expired bargain may still be bought.
 */
export function phaseOf(invitation?: Partial<Invitation> | null): Phase {
  const state = int(invitation?.state)
  if (state === 1) return 'running'
  return state === 0 || state === 3 ? 'closed' : 'done'
}

export type Kind = '拼团' | '砍价'

export const statusOf = (kind: Kind, phase: Phase): Status =>
  (
    ({
      running: { text: `正在${kind}`, tone: 'active' },
      done: { text: `${kind}成功`, tone: 'done' },
      closed: { text: '已结束', tone: 'off' },
    }) as const
  )[phase]

/** The members with a place in the group. A closed order has none. */
export const placeHolders = ({ members }: GroupView) =>
  asList<GroupMember>(members).filter(({ order_status }) => int(order_status) !== -4)

/**
 * The number of free places. An unpaid order takes a place too, even if `number` does not count it.
 */
export const freePlaces = (group: GroupView) =>
  Math.max(0, int(group.total_number) - Math.max(int(group.number), placeHolders(group).length))

export const alreadyCut = ({ bargain_money, surplus_money }: BargainView) =>
  fromCents(toCents(bargain_money) - toCents(surplus_money))

export const priceReached = ({ min_money, surplus_money }: BargainView) =>
  fromCents(toCents(min_money) + toCents(surplus_money))

/** What a member paid for a place in a group: money, points or both. */
export function groupOrderPrice(order: GroupOrder): string {
  const { point_exchange_type, product_money, point, gift_flag } = order
  if (int(point_exchange_type) === 2) return `${product_money} + ${point}积分`
  if (int(point_exchange_type) === 4) return `${point}积分`
  return formatMoney(product_money) + (gift_flag === 0 && int(point) > 0 ? ` + ${point}积分` : '')
}

export function liveTime({ live_status, start_time, end_time }: LiveRoom): string {
  const [start, end] = [start_time, end_time].map((time) => formatDate(time, 'MM-DD HH:mm'))
  const lines: Record<Num, string> = {
    101: `直播开始于 ${start}`,
    102: `直播于 ${start} 开始`,
    103: `直播: ${start} - ${end}`,
  }
  return lines[live_status] ?? ''
}
