import type { Area } from '../../area'
import type { Tables } from '../../db'
import { postsModule } from './endpoints'
import { articleCates, articles, collects, type PromoterVisit, type Transmit } from './samples'

const tables = {
  articleCates,
  articles,
  collects,
  promoterVisits: (): PromoterVisit[] => [],
  transmits: (): Transmit[] => [],
}

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '动态',
  tables,
  endpoints: [postsModule],
  private: { member: { collects: [] } },
} satisfies Area
