/*
 * Bundles the shop tables and endpoints into one area, and adds the tables to the Db type for
 * other areas.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { merchantsModule } from './endpoints'
import { merchantCates, merchants } from './samples'

const tables = { merchantCates, merchants }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '商家',
  tables,
  endpoints: [merchantsModule],
} satisfies Area
