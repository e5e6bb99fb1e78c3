/*
 * Registers the feedback and report tables with their endpoints, staff actions and views.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { actions, views } from './backstage'
import { feedbackModule } from './endpoints'
import { opinions, reports } from './samples'

const tables = { opinions, reports }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

/**
 * `private` names, per table, the columns with a member's own words and contact details.
 */
export default {
  title: '反馈与举报',
  tables,
  endpoints: [feedbackModule],
  private: {
    member: { opinions: ['content', 'contact_way'], reports: ['content', 'contact_way'] },
  },
  actions,
  views,
} satisfies Area
