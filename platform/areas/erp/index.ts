/*
 * Registers the ERP area with its endpoints, its right, its menu entries and its hooks. The hooks
 * keep bookings and stock sheets in step: saving a booking can create a receipt, and a changed
 * sheet leads to a recount of the booking's paid sum.
 */
import type { Area } from '../../area'
import type { MenuEntry } from '../../menus'
import { booksOf } from '../bookings/rights'
import { bookPaid, checkDeleting, checkReceipt, checkSaving, followSheet } from './account'
import { erpModule } from './endpoints'

/**
 * The count serves as a yes or no: a member without books fails this condition.
 */
const when: MenuEntry['when'] = (db, member) => booksOf(db, member).length
const right = 'outlay.erpInOutList'

/**
 * Staff get these entries as they are. The merchant menu gets copies without `right`, but `when`
 * still applies there.
 */
const entries: MenuEntry[] = [
  {
    group: '订单管理',
    title: 'ERP订单',
    icon: 'icontuanduidingdan',
    url: '/pages/staff/erp/index/index',
    when,
  },
  {
    group: '订单管理',
    title: '团体订单',
    icon: 'cuIcon-group',
    url: '/pages/staff/erp/order/order',
    when,
  },
  {
    group: '财务管理',
    title: '订单收支',
    icon: 'cuIcon-calendar',
    url: '/pages/staff/erp/inout/index',
    when,
    right,
  },
  {
    group: '财务管理',
    title: '收支日志',
    icon: 'cuIcon-recharge',
    url: '/pages/staff/erp/money/money',
    right,
  },
]

export default {
  title: 'ERP订单',
  endpoints: [erpModule],
  rights: { erp: { title: 'ERP订单', list: { erpManage: '查看和修改提成与分成' } } },
  menus: { staff: entries, merchant: entries.map(({ right: _, ...entry }) => entry) },
  on: {
    planSaving: checkSaving,
    planSaved: bookPaid,
    planDeleting: checkDeleting,
    sheetSaving: checkReceipt,
    sheetChanged: followSheet,
  },
} satisfies Area
