import type { Area } from '../../area'
import { refuse } from '../../core'
import type { Tables } from '../../db'
import { actions, views } from './backstage'
import { closeBargains, releaseBargain } from './bargains'
import { closeDeals } from './buying'
import { campaignsModule } from './endpoints'
import { closeGroups, groupOf, leavePlace, payPlace } from './groups'
import { giveStockBack } from './rules'
import { bargains, campaignSales, campaigns, combinations, groups, liveRooms } from './samples'

const tables = { campaigns, campaignSales, groups, bargains, combinations, liveRooms }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '营销活动',
  tables,
  endpoints: [campaignsModule],
  // Bargains are not private: friends lower their price.
  private: { member: { groups: [] } },
  menus: {
    member: [
      { title: '我的拼团', icon: 'iconpintuan', url: '/pages/marketing/wholesale/my' },
      { title: '我的砍价', icon: 'iconkanjia', url: '/pages/marketing/bargain/my' },
    ],
  },
  on: {
    orderPlaced: closeDeals,
    orderPaid: payPlace,
    orderLeaving(db, order) {
      if (groupOf(db, order)?.state === 1) refuse('拼团还未满员，暂不能发货')
    },
    orderClosed(db, order) {
      giveStockBack(db, order)
      leavePlace(db, order)
      releaseBargain(db, order)
    },
    orderRefunded(db, order, line) {
      giveStockBack(db, order, line.product_id)
      if (order.order_status === -4) leavePlace(db, order)
    },
  },
  passTime(db) {
    closeGroups(db)
    closeBargains(db)
  },
  actions,
  views,
} satisfies Area
