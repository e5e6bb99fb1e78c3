/*
 * Registers the storeroom area: its tables, endpoints, private fields, rights and menus, and an
 * action that moves a sheet forward. The staff and merchant menus share one list of entries. The
 * action works on the same sheets as the endpoints and takes its step through the functions in
 * `steps`.
 */
import type { Area } from '../../area'
import { findOrRefuse, refuse } from '../../core'
import type { Tables } from '../../db'
import type { MenuEntry } from '../../menus'
import { rights } from './access'
import { stockItems, suppliers } from './catalogue'
import { itemFormModule } from './itemForm'
import { pickingModule } from './picking'
import { stockSheets } from './samples'
import { sheetsModule } from './sheets'
import { codeOf, stepsFor, takeStep } from './steps'

const tables = { stockItems, stockSheets, suppliers }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

/**
 * An entry without `right` asks for no particular right. The merchant menu is a copy of this list
 * with `right` removed, so a new entry appears in both menus.
 */
const entries: MenuEntry[] = [
  { group: '库存管理', title: '库房', icon: 'iconyishouhuo', url: '/pages/staff/stock/index' },
  {
    group: '库存管理',
    title: '出入库记录',
    icon: 'iconzhuanzhang',
    url: '/pages/staff/stock/order?display=stock',
    right: 'stock.stockInOutList',
  },
  {
    group: '库存管理',
    title: '定价',
    icon: 'cuIcon-tag',
    url: '/pages/store/category/pricing',
    right: 'stock.stockGoodsAdd',
  },
  {
    group: '库存管理',
    title: '服务项目',
    icon: 'iconfuwu',
    url: '/pages/staff/select',
    right: 'outlay.erpOutOrder',
  },
  {
    group: '财务管理',
    title: '开付款单',
    icon: 'cuIcon-edit',
    url: '/pages/staff/erp/inout/select',
    right: 'outlay.erpOutOrder',
  },
  {
    group: '财务管理',
    title: '收支明细',
    icon: 'cuIcon-list',
    url: '/pages/staff/stock/order?display=erp',
    right: 'outlay.erpInOutList',
  },
]

export default {
  title: '库房',
  tables,
  endpoints: [pickingModule, sheetsModule, itemFormModule],
  private: {
    shop: { stockItems: ['sketch'], stockSheets: ['remark'], suppliers: ['linkman_phone'] },
  },
  rights,
  // The owner needs no right for these entries.
  menus: { staff: entries, merchant: entries.map(({ right: _, ...entry }) => entry) },
  actions: [
    {
      title: '负责人签署单据的下一步',
      fields: { id: '单据编号' },
      run(db, { id }) {
        const sheet = findOrRefuse(db.stockSheets, id, '单据不存在')
        // The step is taken in the name of the shop's owner, so a shop that no member owns is
        // refused.
        const owner =
          db.members.find((member) => member.merchant_id === sheet.merchant_id) ??
          refuse('该店没有负责人')
        // Voiding is skipped because it would end the sheet instead of advancing it.
        const step = stepsFor(db, owner, sheet).find((each) => each !== 'void')
        // The refusal is evaluated before `takeStep` is called, so a sheet with no step left stays
        // unchanged.
        takeStep(db, owner, sheet, codeOf(sheet, step ?? refuse('该单据已办结')))
      },
    },
  ],
} satisfies Area
