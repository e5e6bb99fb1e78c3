import { authItem } from '../../../src/features/staff/authItem'
import { refuse } from '../../core'
import type { Db } from '../../db'
import type { Book } from '../books/samples'
import type { Member } from '../members/samples'
import { worksFor } from '../staff/rules'
import { bookIdsOf, type Plan } from './plan'

/** The access levels that an owner can grant. */
export const authList = { 1: '不可查看', 2: '仅查看', 3: '可编辑' }
export const HIDDEN = 1
export const READ = 2
export const WRITE = 3
export type Level = keyof typeof authList

export type Right = keyof typeof authItem
export type Rights = Record<Right, Level>

export const allRights = (level: Level) =>
  Object.fromEntries(Object.keys(authItem).map((right) => [right, level])) as Rights

/** A member's access to a book, granted by its owner or requested by the member. */
export interface BookAuth extends Rights {
  id: number
  book_id: number
  member_id: number
  name: string
  member_phone: string
  remark: string
  /** whether the applicant agrees, and whether the owner does */
  a_status: 0 | 1
  b_status: 0 | 1
  /** 1: active */
  status: 0 | 1
  /** the owner has not chosen the access levels yet */
  isNew?: boolean
  create_at: number
  update_at: number
}

const OWNER = allRights(WRITE)
const READER = allRights(READ)

/** A member's rights to a book's bookings, or null if the book is not shared with the member. */
export function rightsOn(db: Db, member: Member, book: Book): Rights | null {
  if (member.merchant_id === book.merchant_id) return OWNER
  // A grant for this one book overrides the rights of the member's job.
  const decided = db.bookAuths.find(
    (auth) => auth.book_id === book.id && auth.member_id === member.id && !auth.isNew,
  )
  if (decided) return decided.status ? decided : null
  const holds = (code: string) => worksFor(db, member, book.merchant_id, `books.${code}`)
  if (holds('write')) return OWNER
  return holds('view') || holds('share') ? READER : null
}

/** The books that a member may see, in their owners' order. */
export const booksOf = (db: Db, member: Member) =>
  db.books
    .filter((book) => rightsOn(db, member, book))
    .sort((a, b) => a.merchant_id - b.merchant_id || a.sort - b.sort)

/** The fields that each right covers. Anyone with access to the book sees the other fields. */
export const governed = {
  location: ['location', 'location_name', 'multi_location_name', 'table', 'table_id'],
  member_name: ['member_name'],
  plan_member_phone: ['member_phone'],
  member2_name: ['member2_name'],
  member2_phone: ['member2_phone'],
  money: ['money'],
  paid: ['paid'],
  unpaid: [],
  ampm: ['ampm', 'ampm_pid'],
  plan_remark: ['remark'],
  cate: ['cate', 'cate_id'],
} satisfies Record<Right, (keyof Plan)[]>

export const rightNames = Object.keys(authItem) as Right[]

/** The fields for which `rights` grant less than `level`. */
export const fieldsBelow = (rights: Rights, level: Level): (keyof Plan)[] =>
  rightNames.filter((right) => rights[right] < level).flatMap((right) => governed[right])

/** Whether any field may be edited. Otherwise the book is read-only for this member. */
export const mayWrite = (rights: Rights) => rightNames.some((right) => rights[right] === WRITE)

/** Adding, moving, locking and deleting a booking need the right to edit its time part. */
export const mayPlace = (rights: Rights) => rights.ampm === WRITE
export const PLACING = ['date_time', 'status', 'duration'] as const

/** A member's view of the books, computed once for each request. */
export function viewOf(db: Db, member: Member) {
  const books = booksOf(db, member)
  const granted = new Map(books.map((book) => [book.id, rightsOn(db, member, book) as Rights]))
  /** With several venues, the first shared one's book and rights apply, beginning with its own book. */
  function bookFor(plan: Plan): Book | undefined {
    const id = [plan.book_id, ...bookIdsOf(plan)].find((each) => granted.has(each))
    return books.find((book) => book.id === id)
  }
  const rightsFor = (plan: Plan) => granted.get(bookFor(plan)?.id ?? 0)
  return { db, member, books, granted, bookFor, rightsFor }
}
export type View = ReturnType<typeof viewOf>

/** Finds one of the view's books, or refuses the request. */
export const sharedBook = ({ books }: View, id: unknown) =>
  books.find((book) => String(book.id) === String(id)) ?? refuse('您没有此档期本的权限', 403)

/** Finds a booking that the member may see, or refuses the request. */
export function sharedPlan(view: View, id: unknown): Plan {
  const plan = view.db.plans.find((each) => String(each.id) === String(id))
  return plan?.plan_status && view.rightsFor(plan) ? plan : refuse('档期不存在或已删除', 404)
}
