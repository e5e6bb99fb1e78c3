/*
 * Registers the cart area: its two sample tables, which also extend the `Db` type, its endpoints,
 * and a cart entry in the member menu.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { cartModule } from './endpoints'
import { cartItems, plusBuys } from './samples'

const tables = { cartItems, plusBuys }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '购物车',
  tables,
  endpoints: [cartModule],
  private: { member: { cartItems: [] } },
  menus: {
    member: [{ title: '购物车', icon: 'icongouwuche2', url: '/pages/cart/cart', order: 5 }],
  },
} satisfies Area
