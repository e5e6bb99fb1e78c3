import { add, now, refuse } from '../../core'
import type { Db } from '../../db'
import { ofMember } from '../accounts/holders'
import { book, isGain } from '../accounts/log'
import type { CreditKind } from '../accounts/samples'
import type { Notice } from '../notices/samples'
import type { Member } from './samples'

const cents = (yuan: number) => Math.round(yuan * 100) / 100

/**
 * Pays into (above 0) or out of a member's account and keeps the change in the member's log.
 * Refuses to take what is not there. What `undoes` a payment lessens what was spent.
 */
export function changeAccount(
  db: Db,
  member: Member,
  kind: CreditKind,
  num: number,
  remark: string,
  { undoes = false } = {},
) {
  const { account } = member
  const left = cents(account[`user_${kind}`] + num)
  if (left < 0) refuse(kind === 'money' ? '账户余额不足' : '积分不足')
  account[`user_${kind}`] = left
  const total = `${isGain({ num, undoes }) ? 'accumulate' : 'consume'}_${kind}` as const
  account[total] = cents(account[total] + num)
  book(db, ofMember(member.id), { kind, num: cents(num), remark, undoes })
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
