/*
 * Registers red packets as an area: the table, the endpoints, an entry in the merchants' marketing
 * menu, and red_name as a field private to the shop.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { redPacketsModule } from './endpoints'
import { redPackets } from './samples'

const tables = { redPackets }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '红包',
  tables,
  endpoints: [redPacketsModule],
  private: { shop: { redPackets: ['red_name'] } },
  menus: {
    merchant: [
      {
        group: '营销推广',
        title: '红包',
        icon: 'iconhongbao',
        url: '/pages/merchant/redpack/list',
        order: 20,
      },
    ],
  },
} satisfies Area
