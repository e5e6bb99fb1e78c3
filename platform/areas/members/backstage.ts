/*
 * Lets an operator look behind the app and step in: two tables show the issued SMS codes and the
 * members with their roles and balances, and one action ends a member's sessions. Rows are
 * computed from the database when `rows` is called, so they reflect its state at that moment.
 */
import { money } from '../../amounts'
import type { Action, View } from '../../area'
import { clock } from '../../core'
import type { Db } from '../../db'
import { postsOf } from '../staff/rules'
import { balanceOf } from './rules'
import { type Member, samplePassword } from './samples'

/** The latest SMS code sent to this number, or to any number. */
export function lastCode(db: Db, mobile?: string): string | undefined {
  // `filter` returns a new array, so `pop` takes its newest entry without removing the code from
  // the table.
  return db.smsCodes.filter((sent) => !mobile || sent.mobile === mobile).pop()?.code
}

/** Signs a member out on every device. */
export function revokeSessions(db: Db, memberId: number) {
  for (const session of db.sessions) if (session.member_id === memberId) session.revoked = true
}

export const actions: Action[] = [
  {
    title: '让会员的登录失效',
    fields: { member: '会员编号' },
    run: (db, fields) => revokeSessions(db, Number(fields.member)),
  },
]

function rolesOf(db: Db, member: Member): string {
  // Ids, counts, flags and objects are mixed here because just their truthiness counts: 0 and null
  // both mean that the role is not held. A member with `merchant_id` 1 and a promoter record
  // becomes "商家、推广员".
  const roles = {
    商家: member.merchant_id,
    员工: postsOf(db, member).length,
    红娘: member.is_datingAgent,
    单身会员: member.is_datingSingle,
    推广员: member.promoter,
    服务商: member.supplier,
    会员卡: member.member_card,
  }
  const held = Object.entries(roles).filter(([, has]) => has)
  return held.map(([role]) => role).join('、') || '普通用户'
}

export const views: View[] = [
  {
    title: '短信验证码',
    heads: ['手机号码', '验证码', '用途', '有效至'],
    // `map` makes the copy that `reverse` then turns newest first, so the table keeps its order.
    rows: (db) =>
      db.smsCodes
        .map((sent) => [sent.mobile, sent.code, sent.usage, clock(sent.expires_at)])
        .reverse(),
  },
  {
    title: `会员（示例会员的密码：${samplePassword}）`,
    heads: ['编号', '手机号码', '姓名', '身份', '余额'],
    rows: (db) =>
      db.members.map((each) => [
        each.id,
        each.mobile,
        each.realname || each.nickname,
        rolesOf(db, each),
        money(balanceOf(db, each)),
      ]),
  },
]
