/*
 * Registers the viewing history and the favourites, and records product views through the
 * `productViewed` handler.
 */
import type { Area } from '../../area'
import { add, now } from '../../core'
import type { Tables } from '../../db'
import { collectionsModule } from './collections'
import { footprintsModule } from './endpoints'
import { footprints } from './samples'

const tables = { footprints }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '足迹与收藏',
  tables,
  endpoints: [footprintsModule, collectionsModule],
  private: { member: { footprints: [] } },
  on: {
    productViewed(db, { id: product_id }, { id: member_id }) {
      // One row is kept per member and product. Viewing a product again moves its time forward
      // instead of adding a second row.
      const last = db.footprints.find(
        (each) => each.member_id === member_id && each.product_id === product_id,
      )
      if (last) last.updated_at = now()
      else add(db.footprints, { member_id, product_id, updated_at: now() })
    },
  },
} satisfies Area
