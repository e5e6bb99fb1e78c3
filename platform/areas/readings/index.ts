/*
 * Registers articles and courses as an area: three tables, of which readingOrders starts empty,
 * the endpoints, and handOver as the reaction to a paid order.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { readingsModule } from './endpoints'
import { handOver } from './rules'
import { articleCates, type ReadingOrder, readings } from './samples'

const tables = { articleCates, readings, readingOrders: (): ReadingOrder[] => [] }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '知识与课程',
  tables,
  endpoints: [readingsModule],
  private: { shop: { readings: ['paid_content'] } },
  on: { orderPaid: handOver },
} satisfies Area
