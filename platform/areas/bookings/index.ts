import type { Area } from '../../area'
import type { Tables } from '../../db'
import type { MenuEntries, MenuEntry } from '../../menus'
import { worksFor } from '../staff/rules'
import { bookingsModule } from './endpoints'
import { followPayments, followPrices } from './onlinePayments'
import { booksOf, mayPlace, viewOf } from './rights'
import { bookAuths, plans } from './samples'
import { endSharing, sharingModule } from './sharing'

const tables = { plans, bookAuths }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

/** On a phone the list of venues has no button for a new booking, so the menu opens the form. */
const newBanquet: MenuEntry = {
  group: '档期管理',
  title: '宴会预定',
  icon: 'cuIcon-activity',
  url: '/pages/staff/apply/books/customer_edit',
  order: 30,
  when: (db, member) => [...viewOf(db, member).granted.values()].some(mayPlace),
}

const lists = [
  ['场地档期', 'cuIcon-location', 'location'],
  ['包间预定', 'cuIcon-shop', 'room'],
  ['台位总览', 'cuIcon-apps', 'gridview'],
].map(
  ([title, icon, page], at): MenuEntry => ({
    group: '档期管理',
    title,
    icon,
    url: `/pages/staff/apply/plan/${page}`,
    order: 31 + at,
    when: (db, member) => booksOf(db, member).length,
  }),
)

/**
 * The sharing page needs a book's id, and staff can open it only from the menu. So each book has an
 * entry.
 */
const sharingEntries: MenuEntries = (db, member) =>
  booksOf(db, member)
    .filter((book) => worksFor(db, member, book.merchant_id, 'books.share'))
    .map(({ id, title }) => ({
      group: '授权档期本',
      title,
      icon: 'iconfenxiang',
      url: `/pages/staff/apply/books/auth?id=${id}`,
    }))

export default {
  title: '预定',
  tables,
  endpoints: [sharingModule, bookingsModule],
  rights: {
    books: { title: '档期本', list: { view: '查档期', write: '录档期', share: '授权档期本' } },
  },
  private: {
    member: { bookAuths: ['member_phone', 'remark'] },
    shop: { plans: ['member_name', 'member_phone', 'member2_phone', 'remark'] },
  },
  menus: { staff: [newBanquet, ...lists, sharingEntries], merchant: [newBanquet, ...lists] },
  on: {
    staffLeft: endSharing,
    orderPaid: followPayments,
    orderRefunded: followPayments,
    orderRepriced: followPrices,
  },
} satisfies Area
