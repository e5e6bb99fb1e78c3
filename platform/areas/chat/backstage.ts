/*
 * Lets staff take the shop's side of a chat. The action stores a reply through `say`, which also
 * passes it to the open chats, and the view lists what members wrote.
 */
import type { Action, View } from '../../area'
import type { Db } from '../../db'
import { say } from './socket'

/** Sends a member a chat message from the shop's agent. */
export function agentSays(db: Db, memberId: number, merchantId: number, content: string) {
  say(db, {
    member_id: memberId,
    merchant_id: merchantId,
    user_type: merchantId ? 'merchant' : 'backend',
    type: 'text',
    content,
  })
}

export const actions: Action[] = [
  {
    title: '客服回复会员',
    fields: { member: '会员编号', merchant: '商家编号（0 为平台）', content: '内容' },
    run: (db, { member, merchant, content }) =>
      agentSays(db, Number(member), Number(merchant), content),
  },
]

export const views: View[] = [
  {
    title: '会员的最新客服消息',
    heads: ['会员', '商家（0 为平台）', '内容'],
    // Takes the last 20 member messages in table order and reverses them, so the last one stored
    // is on top.
    rows: (db) =>
      db.messages
        .filter((line) => line.user_type === 'member')
        .slice(-20)
        .reverse()
        .map((line) => [line.member_id, line.merchant_id, line.content]),
  },
]
