import { gather } from '../../area'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import type { Staff } from './samples'

/** Rights that belong together: `list` leads from each code to its label. */
export interface RightGroup {
  title: string
  list: Record<string, string>
}

/** A group's key and one of its codes, as in "stock.stockBuy": groups may use the same codes. */
export type Right = `${string}.${string}`

export const typeNames = { 1: '正式工', 2: '全职工', 3: '临时工' }

/** The posts in which a member serves now, in the member's own order. */
export const postsOf = (db: Db, member: Member) =>
  db.staff
    .filter((post) => post.member_id === member.id && post.status === 1)
    .sort((a, b) => a.sort - b.sort)

function allows({ auth }: Staff, right?: Right): boolean {
  if (!right) return true
  const [group, code] = right.split('.')
  return !!auth[group]?.includes(code)
}

/** The ids of the shops that have the member on their staff, with `right` if one is named. */
export const employersOf = (db: Db, member: Member, right?: Right) =>
  postsOf(db, member)
    .filter((post) => allows(post, right))
    .map((post) => post.merchant_id)

/** Whether the member owns this shop, and so may do everything, or is its staff with `right`. */
export const worksFor = (db: Db, member: Member, shopId: number, right?: Right) =>
  shopId > 0 && (member.merchant_id === shopId || employersOf(db, member, right).includes(shopId))

/** Every group of rights by its key: an answer's `authList`. */
export const rightGroups = (db: Db) => Object.fromEntries(gather(db.areas, (area) => area.rights))

/** The codes of one group that the member holds at a shop: an answer's `options.auth`. */
export const codesOf = (db: Db, member: Member, shopId: number, group: string) =>
  Object.keys(rightGroups(db)[group].list).filter((code) =>
    worksFor(db, member, shopId, `${group}.${code}`),
  )
