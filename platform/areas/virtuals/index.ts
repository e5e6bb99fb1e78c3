/*
 * Assembles the write-off code area. Codes are created when the orderPaid event reaches
 * issueCodes, and are then read and redeemed through the endpoints. Staff and merchants share one
 * menu entry, while members have their own page.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import type { MenuEntry } from '../../menus'
import { views } from './backstage'
import { virtualsModule } from './endpoints'
import { issueCodes } from './rules'
import { virtualCodes } from './samples'

const tables = { virtualCodes }

/**
 * Lets other modules use db.virtualCodes with its type.
 */
declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

const writeOffs: MenuEntry = {
  group: '订单管理',
  title: '核销订单',
  icon: 'iconerweima',
  url: '/pages/staff/virtual/index',
}

export default {
  title: '核销码',
  tables,
  endpoints: [virtualsModule],
  private: { member: { virtualCodes: ['code'] } },
  on: { orderPaid: issueCodes },
  menus: {
    member: [{ title: '核销码', icon: 'iconerweima', url: '/pages/user/virtual/index', order: 30 }],
    staff: [writeOffs],
    merchant: [writeOffs],
  },
  views,
} satisfies Area
