/*
 * Lets staff list their shops' documents and grant a phone number access for a limited time. The
 * list leaves out `content`, which is sent only by the detail call after `mayRead` has found
 * either a staff member or a grant that is still valid.
 */
import * as api from '../../../src/api/content'
import { add, DAY, findOrRefuse, type Module, now, refuse } from '../../core'
import type { Db } from '../../db'
import { readMobile } from '../../fields'
import type { Member } from '../members/samples'
import { worksFor } from '../staff/rules'
import type { InternalDocument } from './samples'

/** How many days a customer may read a document. */
const periods = [
  { name: '1天', value: 1 },
  { name: '7天', value: 7 },
  { name: '30天', value: 30 },
]

/**
 * A grant is tied to the phone number and not to the member's id, so a member who changes the
 * number loses access. It stops counting at the moment `expires_at` is reached.
 */
const mayRead = (db: Db, member: Member, { id, merchant_id }: InternalDocument) =>
  worksFor(db, member, merchant_id) ||
  db.documentGrants.some(
    (grant) =>
      grant.document_id === id && grant.mobile === member.mobile && grant.expires_at > now(),
  )

export const documentsModule: Module = ({ db, get, post }) => {
  get(api.singleIndex, (call) => {
    const member = call.me()
    // A missing id becomes NaN, which is falsy, so the list then covers all shops that the member
    // works for.
    const asked = Number(call.query.merchant_id)
    const open = db.documents.filter(
      ({ merchant_id }) => (!asked || merchant_id === asked) && worksFor(db, member, merchant_id),
    )
    return {
      models: call.page(open).map(({ content: _, ...row }) => row),
      phone: { id: 0, mobile: '', time_type: periods[0].value },
      options: { phone: { time_type: periods } },
    }
  })

  post(api.singleMobileEdit, (call) => {
    const { target_id, mobile, time_type } = call.body
    const { id, merchant_id } = findOrRefuse(db.documents, target_id)
    call.worksFor(merchant_id)
    // Only the listed periods are accepted. A `time_type` of '7' matches the second one and gives
    // 7 * DAY.
    const days =
      periods.find(({ value }) => value === Number(time_type)) ?? refuse('请选择授权时间')
    const expires_at = now() + days.value * DAY
    return add(db.documentGrants, { document_id: id, mobile: readMobile(mobile), expires_at })
  })

  get(api.singleDetail, (call) => {
    const model = findOrRefuse(db.documents, call.query.id)
    if (!mayRead(db, call.me(), model)) refuse('内部资料，请联系商家开通', 403)
    return { model, topTemplate: '', footerTemplate: '', config: { time_visible: 1 } }
  })
}
