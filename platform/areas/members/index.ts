import type { Area } from '../../area'
import type { Tables } from '../../db'
import { actions, views } from './backstage'
import { accountModule } from './endpoints'
import { memberMenu } from './menu'
import { members, sessions, smsCodes } from './samples'

const tables = {
  members,
  sessions,
  smsCodes,
  wrongCodes: (): { mobile: string; tried_at: number }[] => [],
  /** numbers whose owners have confirmed them and may now replace them */
  releasedMobiles: () => new Set<string>(),
  /** phones registered for push notifications */
  devices: (): { id: string; system: string; member_id: number }[] => [],
}

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '会员',
  tables,
  endpoints: [accountModule],
  menus: { member: memberMenu },
  actions,
  views,
} satisfies Area
