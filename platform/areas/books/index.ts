/*
 * Assembles the booking calendar area: its tables, endpoints, private fields and menu entries. The
 * table functions supply the starting records, and the `Db` declaration gives other areas typed
 * access to the same tables. Menu entries with a `when` depend on which books `booksOf` returns
 * for the member.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { booksOf } from '../bookings/rights'
import { postsOf } from '../staff/rules'
import { daysModule } from './days'
import { booksModule, pickersModule, timesModule } from './endpoints'
import { books, bookTimes, type ClosedDay } from './samples'

const tables = {
  books,
  bookTimes,
  // Starts empty. The return type is written out because an empty array does not tell what its
  // rows look like.
  closedDays: (): ClosedDay[] => [],
}

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '档期',
  tables,
  endpoints: [booksModule, timesModule, pickersModule, daysModule],
  private: { shop: { books: [], bookTimes: [], plans: ['member_name', 'member_phone'] } },
  menus: {
    // A member with access to a book who is not on any shop's staff has no staff centre to open it
    // from.
    member: [
      {
        title: '档期本',
        icon: 'iconrili',
        url: '/pages/staff/apply/books/index',
        order: 71,
        // A book of the member's own shop does not count here; at least one must belong to another
        // shop.
        when: (db, member) =>
          !postsOf(db, member).length &&
          booksOf(db, member).some((book) => book.merchant_id !== member.merchant_id),
      },
    ],
    merchant: [
      {
        group: '档期管理',
        title: '档期本',
        icon: 'iconrili',
        url: '/pages/merchant/books/index',
        order: 10,
      },
      {
        group: '档期管理',
        title: '时间段',
        icon: 'cuIcon-time',
        url: '/pages/merchant/time/index',
        order: 20,
      },
    ],
    staff: [
      {
        group: '档期管理',
        title: '档期本',
        icon: 'iconrili',
        url: '/pages/staff/apply/books/index',
        order: 10,
        // The count serves as the condition, so 0 books hides the entry.
        when: (db, member) => booksOf(db, member).length,
      },
      {
        group: '档期管理',
        title: '全部档期',
        icon: 'cuIcon-list',
        url: '/pages/staff/apply/plan/all_index',
        order: 20,
        when: (db, member) => booksOf(db, member).length,
      },
    ],
  },
} satisfies Area
