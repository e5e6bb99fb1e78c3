import { add, now, refuse } from '../../core'
import type { Db } from '../../db'
import { ofMember } from '../accounts/holders'
import { book, logOf, totalsOf } from '../accounts/log'
import type { CreditKind } from '../accounts/samples'
import type { Notice } from '../notices/samples'
import type { Member } from './samples'

/** A member's balance in cents, points or growth value, which is always summed up from the log. */
export const balanceOf = (db: Db, { id }: Pick<Member, 'id'>, kind: CreditKind = 'money') =>
  totalsOf(logOf(db, ofMember(id), kind)).held

/**
 * Changes a member's account by `num` cents or points and logs it. Refuses if the balance is too
 * low. A refund (`undoes`) lowers the spent total and does not count as income.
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

/** Sends a notice to a member, with a title, a text and the record that it is about. */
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

/** Whether the member currently gets member prices. */
export const holdsCard = ({ member_card }: Member) =>
  member_card?.status === 1 && member_card.end_time > now()
