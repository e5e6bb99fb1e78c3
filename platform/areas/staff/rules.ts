import { gather } from '../../area'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import type { Staff } from './samples'

/** A group of related rights. `list` maps each code to its label. */
export interface RightGroup {
  title: string
  list: Record<string, string>
}

/** A group and one of its codes, such as "stock.stockBuy". Two groups may use the same code. */
export type Right = `${string}.${string}`

export const typeNames = { 1: '正式工', 2: '全职工', 3: '临时工' }

/** The member's current jobs, in the order that the member has chosen. */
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

/** All groups of rights by key, for the field `authList` of a response. */
export const rightGroups = (db: Db) => Object.fromEntries(gather(db.areas, (area) => area.rights))

/**
 * The codes of one group that the member has at a shop, for the field `options.auth` of a response.
 */
export const codesOf = (db: Db, member: Member, shopId: number, group: string) =>
  Object.keys(rightGroups(db)[group].list).filter((code) =>
    worksFor(db, member, shopId, `${group}.${code}`),
  )
