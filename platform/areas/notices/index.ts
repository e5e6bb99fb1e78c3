/*
 * Bundles the tables, endpoints and operator action for notices into one `Area`.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { actions } from './backstage'
import { noticesModule } from './endpoints'
import { announcements, notices } from './samples'

const tables = { notices, announcements }

/**
 * Merging into `Db` gives `db.notices` and `db.announcements` their types from the factories
 * above.
 */
declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '消息',
  tables,
  endpoints: [noticesModule],
  private: { member: { notices: ['content'] } },
  actions,
} satisfies Area
