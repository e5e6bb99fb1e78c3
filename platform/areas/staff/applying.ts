import { MOBILE } from '../../../src/utils/graceChecker'
import { type Call, findOrRefuse, refuse, text } from '../../core'
import type { Db } from '../../db'

/** A mobile number as members are known by it: without the country's code. */
export const readMobile = (sent: unknown) =>
  MOBILE.test(text(sent)) ? text(sent).slice(-11) : refuse('请输入正确的手机号码')

export const readName = (sent: unknown) => text(sent) || refuse('请填写姓名')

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
  return findOrRefuse(
    rows.filter((row) => row.merchant_id === shop.id),
    id,
  )
}
