/*
 * Registers the review table and its endpoints as an area, and adds the table to the `Db` type.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { evaluatesModule } from './endpoints'
import { evaluates } from './samples'

const tables = { evaluates }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '评价',
  tables,
  endpoints: [evaluatesModule],
} satisfies Area
