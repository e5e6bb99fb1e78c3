import type { Area } from '../../area'
import type { Tables } from '../../db'
import { memberCard } from './paying'
import { memberCards } from './samples'

const tables = { memberCards }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '会员卡',
  tables,
  payGroups: { memberCard },
} satisfies Area
