import type { Area } from '../../area'
import type { Tables } from '../../db'
import { campaigns, liveRooms } from './samples'

const tables = { campaigns, liveRooms }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '营销活动',
  tables,
} satisfies Area
