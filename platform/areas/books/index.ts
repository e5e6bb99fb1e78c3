import type { Area } from '../../area'
import type { Tables } from '../../db'
import { books, bookTimes, type ClosedDay, plans } from './samples'

const tables = {
  books,
  bookTimes,
  plans,
  closedDays: (): ClosedDay[] => [],
}

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '档期',
  tables,
} satisfies Area
