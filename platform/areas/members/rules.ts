import { add, now, refuse } from '../../core'
import type { Db } from '../../db'
import type { Notice } from '../notices/samples'
import type { Member } from './samples'

/** One change of a member's balance, points or growth value. */
export interface Credit {
  id: number
  member_id: number
  kind: CreditKind
  /** what came in is above 0 */
  num: number
  remark: string
  created_at: number
}
export type CreditKind = 'money' | 'integral' | 'growth'

const cents = (yuan: number) => Math.round(yuan * 100) / 100

/**
 * Pays into (above 0) or out of a member's account and keeps the change in the member's log.
 * Refuses to take what is not there.
 */
export function changeAccount(
  db: Db,
  member: Member,
  kind: CreditKind,
  num: number,
  remark: string,
) {
  const { account } = member
  const left = cents(account[`user_${kind}`] + num)
  if (left < 0) refuse(kind === 'money' ? '账户余额不足' : '积分不足')
  account[`user_${kind}`] = left
  const total = num > 0 ? (`accumulate_${kind}` as const) : (`consume_${kind}` as const)
  account[total] = cents(account[total] + num)
  add(db.credits, { member_id: member.id, kind, num: cents(num), remark, created_at: now() })
}

/** Puts a notice into a member's messages: give the title, the text and what it is about. */
export function notify(
  db: Db,
  member_id: number,
  notice: Pick<Notice, 'title' | 'content'> & Partial<Notice>,
) {
  add(db.notices, {
    target_type: '',
    target_id: 0,
    action: '',
    url: '',
    paramsQuery: '',
    ...notice,
    member_id,
    is_read: false,
    created_at: now(),
  })
}

/** Whether the member pays member prices now. */
export const holdsCard = ({ member_card }: Member) =>
  member_card?.status === 1 && member_card.end_time > now()
