/*
 * Manages the grants in `db.bookAuths` that open a shop's books to members. A grant arises in two
 * ways: a manager enters it, or a member applies through a book's link. Both start from `newAuth`,
 * which hides everything, and only the manager's edit sets levels afterwards. `managed` checks the
 * caller before grants are listed or changed, and `authOf` relies on there being at most one grant
 * for a book and member.
 */
import { applyBook } from '../../../src/api/member'
import * as api from '../../../src/api/shop'
import { authItem } from '../../../src/features/staff/authItem'
import {
  add,
  type Call,
  findOrRefuse,
  inShop,
  type Module,
  now,
  refuse,
  remove,
  text,
} from '../../core'
import type { Db } from '../../db'
import { readFlag, readMobile, readName } from '../../fields'
import type { Book } from '../books/samples'
import { expiredLink, linkedBy, memberByMobile } from '../staff/applying'
import type { Staff } from '../staff/samples'
import {
  allRights,
  authList,
  type BookAuth,
  HIDDEN,
  READ,
  type Rights,
  rightNames,
  rightsOn,
  WRITE,
} from './rights'

const bookHead = ({ id, title, merchant_id, create_at }: Book) => ({
  id,
  title,
  merchant_id,
  create_at,
})

/**
 * While `isNew` is set, each level goes out as '' so that it does not look like a choice already
 * made. The manager's first save clears the flag.
 */
const authRow = ({ isNew, ...auth }: BookAuth) => ({
  ...auth,
  ...(isNew && Object.fromEntries(rightNames.map((right) => [right, '']))),
})

/** The requested access levels. Nobody can grant a higher level than their own. */
function readLevels(body: Call['body'], held: Rights, before: Rights): Rights {
  const levels = { ...before }
  for (const right of rightNames) {
    // A right that is missing from the request becomes NaN, matches no level and is refused, so
    // the form must send every right.
    const level = ([HIDDEN, READ, WRITE] as const).find((each) => each === Number(body[right]))
    if (!level) refuse(`${authItem[right]}的权限空`)
    // The ceiling is the higher of the caller's level and the current one. A manager with READ may
    // thus save a grant that already has WRITE, but cannot raise one from READ to WRITE.
    if (level > Math.max(held[right], before[right]))
      refuse(`${authItem[right]}的权限不能高于您自己的`, 403)
    levels[right] = level
  }
  return levels
}

/** Removes a leaving employee's grants, so that they can no longer read the customers' data. */
export function endSharing(db: Db, { member_id, merchant_id }: Staff) {
  const books = inShop(db.books, merchant_id).map(({ id }) => id)
  const isEnded = (auth: BookAuth) => auth.member_id === member_id && books.includes(auth.book_id)
  // `filter` returns a new array, so removing records inside the loop skips none.
  for (const auth of db.bookAuths.filter(isEnded)) remove(db.bookAuths, auth)
}

export const sharingModule: Module = ({ db, get, put, form }) => {
  const authOf = (book: Book, memberId?: number) =>
    db.bookAuths.find((auth) => auth.book_id === book.id && auth.member_id === memberId)

  const newAuth = (book: Book, member_id: number): Omit<BookAuth, 'id'> => ({
    ...allRights(HIDDEN),
    book_id: book.id,
    member_id,
    name: '',
    member_phone: '',
    remark: '',
    a_status: 0,
    b_status: 0,
    status: 0,
    isNew: true,
    create_at: now(),
    update_at: now(),
  })

  /** A book that the caller may share, and the caller's own rights to it. */
  function managed(call: Call, id: unknown) {
    call.me()
    const book = findOrRefuse(db.books, id, '档期本不存在')
    const manager = call.worksFor(book.merchant_id, 'books.share')
    const held = rightsOn(db, manager, book) ?? refuse('您没有此档期本的权限', 403)
    return { book, manager, held }
  }

  get(api.planBookAuths, (call) => {
    if (!call.query.id) return { plans: [] }
    const { book } = managed(call, call.query.id)
    const auths = db.bookAuths.filter((auth) => auth.book_id === book.id).reverse()
    return { book: bookHead(book), authList, plans: call.page(auths).map(authRow) }
  })

  put(api.planBookAuthAdminEdit, (call) => {
    const { query, body } = call
    const stored = query.id ? findOrRefuse(db.bookAuths, query.id) : undefined
    // For a stored grant the book comes from the record, not from the request, so the check
    // applies to the book that the grant really opens.
    const { book, manager, held } = managed(call, stored?.book_id ?? body.book_id)
    const auth = stored ?? newAuth(book, memberByMobile(db, body.member_phone).id)
    if (!stored && authOf(book, auth.member_id)) refuse('对方已在列表中，请直接修改', 409)
    // Staff cannot change their own grant. The exception is a member whose own shop holds the
    // book.
    if (auth.member_id === manager.id && manager.merchant_id !== book.merchant_id)
      refuse('不能修改自己的权限', 403)
    // A grant that was disabled gives nothing, so each level counts as newly granted.
    const before = readFlag(body.status) > auth.status ? allRights(HIDDEN) : auth
    // All values are read before `Object.assign` writes, so a refused field leaves the grant as it
    // was.
    Object.assign(auth, {
      ...readLevels(body, held, before),
      name: readName(body.name),
      member_phone: text(body.member_phone),
      remark: text(body.remark),
      a_status: readFlag(body.a_status),
      b_status: readFlag(body.b_status),
      status: readFlag(body.status),
      isNew: false,
      update_at: now(),
    })
    if (!stored) add(db.bookAuths, auth)
  })

  // The applicant's page sends its own consent as `b_status`. It is stored as `a_status`.
  form(applyBook, {
    get({ query, viewer }) {
      const book = linkedBy(db.books, query)
      const auth = book && authOf(book, viewer?.id)
      if (!auth) return { book: book ? bookHead(book) : [] }
      const { id, name, member_phone, remark, a_status } = auth
      return { book: bookHead(book), model: { id, name, member_phone, remark, b_status: a_status } }
    },
    post(call) {
      const member = call.me()
      const { model = {}, option } = call.body
      const book = linkedBy(db.books, option) ?? expiredLink()
      const sent = {
        name: readName(model.name),
        member_phone: readMobile(model.member_phone),
        remark: text(model.remark),
        a_status: readFlag(model.b_status),
        update_at: now(),
      }
      // `sent` has no levels and no `status`, so applying again updates the applicant's details
      // without touching what the shop granted.
      Object.assign(authOf(book, member.id) ?? add(db.bookAuths, newAuth(book, member.id)), sent)
    },
  })
}
