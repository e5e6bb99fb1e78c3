/*
 * Registers the presets' table, endpoints and menu entry, and releases a preset when its order
 * closes.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { presetsModule } from './endpoints'
import { presets } from './samples'

const tables = { presets }
const entry = {
  group: '订单管理',
  title: '预设订单',
  icon: 'iconmoban',
  url: '/pages/staff/apply/presetting/index',
  order: 20,
} as const

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '预设订单',
  tables,
  endpoints: [presetsModule],
  menus: { merchant: [entry], staff: [entry] },
  private: { shop: { presets: ['code', 'remark'] } },
  on: {
    orderClosed(db, order) {
      // With 0 the preset counts as unused or past again and can be edited. The loop goes on after
      // a match.
      for (const preset of db.presets) if (preset.order_id === order.id) preset.order_id = 0
    },
  },
} satisfies Area
