/*
 * Answers the public shop list and the page of a single shop, both built by merchantRecord from
 * the stored merchants, the viewer and the position in the query.
 */
import * as merchants from '../../../src/api/merchants'
import { findOrRefuse, type Module } from '../../core'
import { readIds } from '../../fields'
import { findMerchants, merchantRecord, positionIn } from './record'

export const merchantsModule: Module = ({ db, get }) => {
  get(merchants.merchantIndex, (call) =>
    call
      .page(findMerchants(db, call.query))
      .map((merchant) => merchantRecord(db, merchant, call.viewer, positionIn(call.query))),
  )

  get(merchants.merchantView, ({ query, viewer }) => {
    const merchant = findOrRefuse(db.merchants, query.id, '店铺不存在')
    const record: Record<string, unknown> = merchantRecord(db, merchant, viewer, positionIn(query))
    const wanted = readIds(query.field)
    if (!wanted.length) return record
    // The id is returned even if it was not asked for. Without a field list, the whole record goes
    // out.
    return Object.fromEntries(['id', ...wanted].map((name) => [name, record[name]]))
  })
}
