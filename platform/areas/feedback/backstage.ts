/*
 * Gives staff a reply action and a list of unanswered entries for both feedback and reports.
 * Saving a non-empty reply is what removes an entry from its list.
 */
import type { Action, View } from '../../area'
import { findOrRefuse } from '../../core'

/**
 * `as const` keeps the table names as literal types, which `db[table]` needs.
 */
const kinds = [
  { table: 'opinions', name: '意见反馈' },
  { table: 'reports', name: '举报' },
] as const

export const actions = kinds.map(
  ({ table, name }): Action => ({
    title: `回复${name}`,
    fields: { id: `${name}编号`, reply: '回复' },
    run(db, { id, reply }) {
      findOrRefuse(db[table], id).reply = reply
    },
  }),
)

export const views = kinds.map(
  ({ table, name }): View => ({
    title: `待回复的${name}`,
    heads: ['编号', '会员', '内容'],
    rows: (db) =>
      db[table]
        .filter((each) => !each.reply)
        .map((each) => [each.id, each.member_id, each.content]),
  }),
)
