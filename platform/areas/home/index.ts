/*
 * Registers the home page as an area, with its tables, its endpoints and two entries in the
 * merchant menu.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { homeModule } from './endpoints'
import { decorations, storefront } from './samples'

const tables = { storefront, decorations }

/**
 * Adds `storefront` and `decorations` to the type of `db`.
 */
declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '首页',
  tables,
  endpoints: [homeModule],
  menus: {
    merchant: [
      {
        group: '店铺管理',
        title: '店铺首页',
        icon: 'icondianpu2',
        url: '/pages/merchant/agent/agent',
      },
      {
        group: '店铺管理',
        title: '店铺名片',
        icon: 'cuIcon-addressbook',
        // A function, because the link contains the member's own shop.
        url: (_, member) => `/pages/marketing/merchant/card?id=${member.merchant_id}`,
      },
    ],
  },
} satisfies Area
