/*
 * Lists the products a member has viewed, latest first, and deletes single entries from that
 * history.
 */
import * as api from '../../../src/api/member'
import { findOrRefuse, type Module, remove } from '../../core'
import { keptProduct } from './record'

export const footprintsModule: Module = ({ db, get, del }) => {
  get(api.footPrintList, (call) => {
    const from = Number(call.query.start_time) || 0
    // Without an end the period stays open, as `Infinity` is above any time.
    const to = Number(call.query.end_time) || Infinity
    const rows = call
      .mine(db.footprints)
      .filter(({ updated_at }) => updated_at >= from && updated_at <= to)
      .sort((a, b) => b.updated_at - a.updated_at || b.id - a.id)
    return call.page(rows).map(({ id, product_id, updated_at }) => ({
      id,
      updated_at,
      marketing_type: '',
      product: keptProduct(db, product_id),
    }))
  })
  // Looks among the caller's own rows, so nobody can delete another member's entry.
  del(api.footPrintDel, (call) =>
    remove(db.footprints, findOrRefuse(call.mine(db.footprints), call.query.id)),
  )
}
