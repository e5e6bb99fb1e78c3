import type { Db } from '../../db'
import type { Book } from '../../samples/books'
import type { Member } from '../../samples/members'

/** The levels that an owner grants, by their keys. */
export const authList = { 1: '不可查看', 2: '仅查看', 3: '可编辑' }
export const HIDDEN = 1
export const READ = 2
export const WRITE = 3
export type Level = keyof typeof authList

/** The eleven parts of a booking for each of which a level is granted, with their names. */
export const authItem = {
  location: '地点',
  member_name: '客户姓名',
  plan_member_phone: '客户手机号',
  member2_name: '客户2',
  member2_phone: '客户2手机号',
  money: '成交金额',
  paid: '已付金额',
  unpaid: '尾款',
  ampm: '时间段',
  plan_remark: '备注',
  cate: '状态',
}
export type Right = keyof typeof authItem
export type Rights = Record<Right, Level>

export const allRights = (level: Level) =>
  Object.fromEntries(Object.keys(authItem).map((right) => [right, level])) as Rights

/** What a book's owner has granted to a member, or is asked to. */
export interface BookAuth extends Rights {
  id: number
  book_id: number
  member_id: number
  name: string
  member_phone: string
  remark: string
  /** the applicant agrees, the owner agrees */
  a_status: 0 | 1
  b_status: 0 | 1
  /** 1: in force */
  status: 0 | 1
  create_at: number
  update_at: number
}

const OWNER = allRights(WRITE)

/** What a member may see and change of a book's bookings; null where the book is not shared. */
export function rightsOn(db: Db, member: Member, book: Book): Rights | null {
  if (member.merchant_id === book.merchant_id) return OWNER
  const isGranted = (auth: BookAuth) =>
    auth.book_id === book.id && auth.member_id === member.id && auth.status === 1
  return db.bookAuths.find(isGranted) ?? null
}

/** The books that a member owns or was granted, in the order that their owners gave them. */
export const booksOf = (db: Db, member: Member) =>
  db.books
    .filter((book) => rightsOn(db, member, book))
    .sort((a, b) => a.merchant_id - b.merchant_id || a.sort - b.sort)
