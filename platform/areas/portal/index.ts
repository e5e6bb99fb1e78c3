/*
 * Assembles the portal area from its three modules and adds one table, the view counts of singles,
 * which starts out as an empty map.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { centresModule } from './centres'
import { homesModule } from './homes'
import { recommendModule } from './recommend'

const tables = {
  /** the number of views of each single, by id */
  personViews: () => new Map<number, number>(),
}

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '相亲会',
  tables,
  endpoints: [homesModule, recommendModule, centresModule],
} satisfies Area
