import type { Area } from '../../area'
import type { Tables } from '../../db'
import { presetsModule } from './endpoints'
import { presets } from './samples'

const tables = { presets }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '预设订单',
  tables,
  endpoints: [presetsModule],
  private: { shop: { presets: ['code', 'remark'] } },
  on: {
    orderClosed(db, order) {
      for (const preset of db.presets) if (preset.order_id === order.id) preset.order_id = 0
    },
  },
} satisfies Area
