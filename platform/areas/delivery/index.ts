/*
 * Registers the delivery area's title and its three tables, and merges their types into the shared
 * `Db`.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { carriers, deliveries, giftOffers } from './samples'

const tables = { carriers, deliveries, giftOffers }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '配送',
  tables,
} satisfies Area
