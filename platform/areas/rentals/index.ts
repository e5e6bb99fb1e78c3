/*
 * Registers bike rental as an area: its tables, endpoints, the staff right for the rental desk,
 * menu entries, and a view that lists the page behind the QR code on each bike.
 */
import { withQuery } from '../../../src/kit/route'
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { rentalsModule } from './endpoints'
import { holderOf } from './rules'
import { bikeStands, bikes } from './samples'

const tables = { bikes, bikeStands }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

/**
 * Shared by both menus, which differ only in the condition for showing it.
 */
const entry = {
  group: '订单管理',
  title: '单车订单',
  icon: 'iconsaomiao',
  url: '/pages/cycle/order/order',
} as const

export default {
  title: '单车租赁',
  tables,
  endpoints: [rentalsModule],
  rights: { rentals: { title: '单车租赁', list: { rentalDesk: '借车与结账' } } },
  menus: {
    merchant: [
      {
        ...entry,
        // Merchants without a bike stand do not get this entry.
        when: (db, me) => db.bikeStands.some((stand) => stand.merchant_id === me.merchant_id),
      },
    ],
    staff: [{ ...entry, right: 'rentals.rentalDesk' }],
  },
  views: [
    {
      title: '单车上的二维码',
      heads: ['单车', '当前订单', '扫码打开的页面'],
      rows: (db) =>
        db.bikes.map((bike) => {
          // The inner data is JSON text, from which bikeOf reads sku_id to find the bike.
          const data = {
            type: 'buy_now',
            data: JSON.stringify({ sku_id: bike.id, num: 1, isfleet: 2 }),
          }
          return [
            bike.name,
            holderOf(db, bike)?.id ?? '',
            withQuery('/pages/cycle/order', { data }),
          ]
        }),
    },
  ],
} satisfies Area
