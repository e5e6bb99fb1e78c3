import { add, now } from '../../core'
import type { Db } from '../../db'
import type { Holder } from './holders'
import type { Credit } from './samples'

/** The rows of one member or one shop, in a new list. */
export const heldBy = <Row extends Holder>(rows: readonly Row[], holder: Holder) =>
  rows.filter((row) => row.member_id === holder.member_id && row.merchant_id === holder.merchant_id)

/** Oldest first. */
export const logOf = (db: Db, holder: Holder, kind: Credit['kind']) =>
  heldBy(db.credits, holder).filter((each) => each.kind === kind)

/** Adds an entry to the log. For a member's balance, points and growth, call `changeAccount`. */
export function book(
  db: Db,
  { member_id, merchant_id }: Holder,
  movement: Pick<Credit, 'kind' | 'num' | 'remark' | 'undoes'>,
) {
  add(db.credits, { member_id, merchant_id, ...movement, created_at: now() })
}

/** Whether a movement belongs to the income total rather than to the spent total. */
export const isGain = ({ num, undoes }: Pick<Credit, 'num' | 'undoes'>) => num > 0 !== !!undoes

/** The totals of a log, in its own unit. `spent` is negative. */
export function totalsOf(log: readonly Credit[]) {
  const sum = (some: readonly Credit[]) => some.reduce((all, each) => all + each.num, 0)
  const [held, gained] = [sum(log), sum(log.filter(isGain))]
  return { held, gained, spent: held - gained }
}
