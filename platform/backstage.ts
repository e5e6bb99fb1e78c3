import { say } from './areas/chat/socket'
import type { Opinion } from './areas/feedback/samples'
import { notify } from './areas/members/rules'
import { orderActions } from './areas/orders/backstage'
import { add, findOrRefuse, now } from './core'
import type { Db } from './db'

// What other people do while a member uses the app. Tests call these functions; the page at
// /backstage offers them as forms.

/** The SMS code that went out last to this number, or to any. */
export function lastCode(db: Db, mobile?: string): string | undefined {
  return db.smsCodes.filter((sent) => !mobile || sent.mobile === mobile).pop()?.code
}

/** Signs a member out on every device. */
export function revokeSessions(db: Db, memberId: number) {
  for (const session of db.sessions) if (session.member_id === memberId) session.revoked = true
}

/** The platform's staff answer feedback or a report. */
export function answerOpinion(rows: Opinion[], id: unknown, reply: string) {
  findOrRefuse(rows, id).reply = reply
}

/** The operator changes a site setting. */
export function changeSetting(db: Db, name: string, value: string) {
  db.settings[name] = value
}

/** A new version of the app comes out. */
export function releaseVersion(db: Db, type: 1 | 2, version: string, url = '') {
  const title = '发现新版本'
  add(db.versions, { type, version, title, content: '体验优化', url, created_at: now() })
}

/** The agent who serves a member's chat writes to them. */
export function agentSays(db: Db, memberId: number, merchantId: number, content: string) {
  say(db, {
    member_id: memberId,
    merchant_id: merchantId,
    user_type: merchantId ? 'merchant' : 'backend',
    type: 'text',
    content,
  })
}

export interface Action {
  title: string
  /** what to ask for: a field's name and its label */
  fields: Record<string, string>
  run(db: Db, fields: Record<string, string>): void
}

const member = { member: '会员编号' }

export const actions: Action[] = [
  ...orderActions,
  {
    title: '让会员的登录失效',
    fields: member,
    run: (db, fields) => revokeSessions(db, Number(fields.member)),
  },
  {
    title: '发送消息',
    fields: { ...member, title: '标题', content: '内容' },
    run: (db, { member, title, content }) =>
      notify(db, findOrRefuse(db.members, member).id, { title, content }),
  },
  {
    title: '回复意见反馈',
    fields: { id: '反馈编号', reply: '回复' },
    run: (db, { id, reply }) => answerOpinion(db.opinions, id, reply),
  },
  {
    title: '回复举报',
    fields: { id: '举报编号', reply: '回复' },
    run: (db, { id, reply }) => answerOpinion(db.reports, id, reply),
  },
  {
    title: '客服回复会员',
    fields: { ...member, merchant: '商家编号（0 为平台）', content: '内容' },
    run: (db, { member, merchant, content }) =>
      agentSays(db, Number(member), Number(merchant), content),
  },
  {
    title: '修改平台设置',
    fields: { name: '名称，如 close_login', value: '值' },
    run: (db, { name, value }) => changeSetting(db, name, value),
  },
  {
    title: '发布新版本',
    fields: { type: '1 安卓，2 iOS', version: '版本号', url: '下载地址或 App Store 编号' },
    run: (db, { type, version, url }) =>
      releaseVersion(db, Number(type) === 2 ? 2 : 1, version, url),
  },
]
