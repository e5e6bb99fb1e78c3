import { type Call, refuse } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import { codesOf, type Right, worksFor } from '../staff/rules'
import type { ItemKind } from './catalogue'

export const rights = {
  stock: {
    title: '库房',
    list: {
      stockImportApply: '申请入库',
      stockTakeReturn: '申领与还回',
      stockBuy: '申请采购',
      stockInOutList: '查看出入库记录',
      stockGoodsAdd: '添加和修改物品',
      11: '从单据打开物品',
      stockSign: '审批单据',
      stockManage: '确认出入库',
    },
  },
  outlay: {
    title: '收支与服务项目',
    list: {
      erpOutOrder: '开收付款单和服务单',
      erpInOutList: '查看收支记录',
      erpGoodsAdd: '添加和修改项目',
      erpSign: '审批收支',
      erpConfirm: '财务确认',
    },
  },
}

/** The right that each task needs, for stock and for money. */
export const NEEDED = {
  stock: {
    read: 'stock.stockInOutList',
    sign: 'stock.stockSign',
    manage: 'stock.stockManage',
    items: 'stock.stockGoodsAdd',
  },
  outlay: {
    read: 'outlay.erpInOutList',
    sign: 'outlay.erpSign',
    manage: 'outlay.erpConfirm',
    items: 'outlay.erpGoodsAdd',
  },
} satisfies Record<keyof typeof rights, Record<string, Right>>

/** The right to add and edit items of this kind. */
export const itemRight = (kind: ItemKind) => NEEDED[kind === 'stock' ? 'stock' : 'outlay'].items

/** The field `options.auth` of a response. */
export const authOf = (db: Db, member: Member, shopId: number) =>
  Object.keys(rights).flatMap((group) => codesOf(db, member, shopId, group))

/** The shops whose storerooms the member may open. */
export const unitsOf = (db: Db, member: Member) =>
  db.merchants.filter(({ id }) => worksFor(db, member, id))

export const unitChoices = (db: Db, member: Member) =>
  unitsOf(db, member).map(({ id, title }) => ({ value: String(id), text: title }))

/** The requested shop, or the member's first one. Refuses if the member does not work there. */
export function unitOf(db: Db, call: Call): number {
  const id =
    Number(call.query.merchant_id) || unitsOf(db, call.me())[0]?.id || refuse('您暂无权限', 403)
  call.worksFor(id)
  return id
}
