import * as api from '../../../src/api/member'
import type { Area } from '../../area'
import { add, findOrRefuse, type Module, now, remove } from '../../core'
import type { Tables } from '../../db'
import { collectionsModule } from './collections'
import { keptProduct } from './record'
import { footprints } from './samples'

const tables = { footprints }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

const footprintsModule: Module = ({ db, get, del }) => {
  get(api.footPrintList, (call) => {
    const from = Number(call.query.start_time) || 0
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
  del(api.footPrintDel, (call) =>
    remove(db.footprints, findOrRefuse(call.mine(db.footprints), call.query.id)),
  )
}

export default {
  title: '足迹与收藏',
  tables,
  endpoints: [footprintsModule, collectionsModule],
  private: { member: { footprints: [] } },
  on: {
    productViewed(db, { id: product_id }, { id: member_id }) {
      const last = db.footprints.find(
        (each) => each.member_id === member_id && each.product_id === product_id,
      )
      if (last) last.updated_at = now()
      else add(db.footprints, { member_id, product_id, updated_at: now() })
    },
  },
} satisfies Area
