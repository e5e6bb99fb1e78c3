import { type Call, findOrRefuse, inShop, refuse } from '../../core'
import type { Db } from '../../db'
import { readMobile } from '../../fields'

/** Finds the member for whom an application is entered by phone number. */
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

/** The record that a scanned link refers to. All three values in the link must match. */
export const linkedBy = <T extends Shared>(rows: T[], link: Call['body'] | undefined) =>
  rows.find(
    (row) =>
      row.id === Number(link?.id) &&
      row.merchant_id === Number(link?.mid) &&
      row.create_at === Number(link?.ct),
  )

/** A record that belongs to the caller's own shop. */
export function shopRow<T extends Shared>(call: Call, rows: T[], id: unknown) {
  const shop = call.myShop()
  return findOrRefuse(inShop(rows, shop.id), id)
}
