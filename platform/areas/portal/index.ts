import type { Area } from '../../area'
import type { Tables } from '../../db'
import { centresModule } from './centres'
import { homesModule } from './homes'
import { recommendModule } from './recommend'

const tables = {
  /** how often each single was shown, by their id */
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
