import { type Call, findOrRefuse, inShop, refuse } from '../../core'
import type { Db } from '../../db'
import { readMobile } from '../../fields'

/** The member for whom an application is entered by hand. */
export function memberByMobile(db: Db, sent: unknown) {
  const mobile = readMobile(sent)
  return db.members.find((member) => member.mobile === mobile) ?? refuse('该手机号还没有注册')
}

export const expiredLink = () => refuse('请求有误或过期', 404)

interface Shared {
  id: number
  merchant_id: number
  create_at: number
}

/** What a scanned link names, if its three values belong together. */
export const linkedBy = <T extends Shared>(rows: T[], link: Call['body'] | undefined) =>
  rows.find(
    (row) =>
      row.id === Number(link?.id) &&
      row.merchant_id === Number(link?.mid) &&
      row.create_at === Number(link?.ct),
  )

/** One of the rows of the caller's own shop. */
export function shopRow<T extends Shared>(call: Call, rows: T[], id: unknown) {
  const shop = call.myShop()
  return findOrRefuse(inShop(rows, shop.id), id)
}
