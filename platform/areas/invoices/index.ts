/*
 * Registers the invoice titles as an area and marks the title and tax number as private to the
 * member.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { invoicesModule } from './endpoints'
import { invoices } from './samples'

const tables = { invoices }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '发票',
  tables,
  endpoints: [invoicesModule],
  private: { member: { invoices: ['title', 'duty_paragraph'] } },
} satisfies Area
