/*
 * Registers the payment tables and endpoints as one area, and merges the tables' types into `Db`
 * so that `db.payments` type-checks.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { cashierModule } from './cashier'
import { paymentsModule } from './endpoints'
import { payments, peerPays } from './samples'

const tables = { payments, peerPays }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '支付',
  tables,
  endpoints: [paymentsModule, cashierModule],
} satisfies Area
