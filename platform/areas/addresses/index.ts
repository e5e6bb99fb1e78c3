/*
 * Registers the address table, its endpoints and the member menu entry as an area, and adds the
 * table's type to `Db` by declaration merging.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { addressesModule } from './endpoints'
import { addresses } from './samples'

const tables = { addresses }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '收货地址',
  tables,
  endpoints: [addressesModule],
  private: { member: { addresses: ['realname', 'mobile', 'address_details'] } },
  menus: {
    member: [
      { title: '收货地址', icon: 'icondizhi1', url: '/pages/user/address/address', order: 25 },
    ],
  },
} satisfies Area
