import type { Action } from '../../area'
import type { Db } from '../../db'
import { say } from './socket'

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

export const actions: Action[] = [
  {
    title: '客服回复会员',
    fields: { member: '会员编号', merchant: '商家编号（0 为平台）', content: '内容' },
    run: (db, { member, merchant, content }) =>
      agentSays(db, Number(member), Number(merchant), content),
  },
]
