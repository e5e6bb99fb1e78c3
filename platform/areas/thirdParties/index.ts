/*
 * Registers the tables and endpoints for outside accounts; Db takes its types from `tables`, so a
 * table added there is typed everywhere.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { thirdPartiesModule } from './endpoints'
import { bindings, grants, outsideAccounts } from './samples'

const tables = { outsideAccounts, bindings, grants }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '第三方账号',
  tables,
  endpoints: [thirdPartiesModule],
  private: { member: { bindings: ['nickname', 'oauth_client_user_id'] } },
} satisfies Area
