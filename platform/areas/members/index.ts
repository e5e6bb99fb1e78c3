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
  /** numbers that proved themselves and may be replaced */
  releasedMobiles: () => new Set<string>(),
  /** phones that take push notices */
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
