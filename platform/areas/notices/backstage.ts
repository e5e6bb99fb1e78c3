/*
 * Lets an operator send a notice by hand. `findOrRefuse` runs first, so an unknown member number
 * stops the action before `notify` stores anything.
 */
import type { Action } from '../../area'
import { findOrRefuse } from '../../core'
import { notify } from '../members/rules'

export const actions: Action[] = [
  {
    title: '发送消息',
    fields: { member: '会员编号', title: '标题', content: '内容' },
    run: (db, { member, title, content }) =>
      notify(db, findOrRefuse(db.members, member).id, { title, content }),
  },
]
