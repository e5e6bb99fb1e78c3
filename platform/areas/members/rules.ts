import { add, now, refuse } from '../../core'
import type { Db } from '../../db'
import { ofMember } from '../accounts/holders'
import { book, logOf, totalsOf } from '../accounts/log'
import type { CreditKind } from '../accounts/samples'
import type { Notice } from '../notices/samples'
import type { Member } from './samples'

/** A member's balance in cents, points or growth value. No figure is stored: it is the log's sum. */
export const balanceOf = (db: Db, { id }: Pick<Member, 'id'>, kind: CreditKind = 'money') =>
  totalsOf(logOf(db, ofMember(id), kind)).held

/**
 * Adds to a member's account (`num` above 0) or takes from it, in cents or points, with an entry in
 * the log. It refuses an overdraft. A refund (`undoes`) lowers the spent total and is no income.
 */
export function changeAccount(
  db: Db,
  member: Member,
  kind: CreditKind,
  num: number,
  remark: string,
  { undoes = false } = {},
) {
  if (balanceOf(db, member, kind) + num < 0) refuse(kind === 'money' ? '账户余额不足' : '积分不足')
  book(db, ofMember(member.id), { kind, num, remark, undoes })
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
