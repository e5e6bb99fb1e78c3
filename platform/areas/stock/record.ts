/*
 * Turns stored items and sheets into the rows, records and buttons that the app displays. What a
 * viewer gets depends on the sheet's display, its finished steps and whether the viewer may still
 * change it. These functions only read the database; the rules about steps and changes come from
 * `steps`.
 */
import type { Item } from '../../../src/features/items/types'
import { TYPE_NAMES } from '../../../src/features/stockSheet/typeNames'
import type { StockOrder } from '../../../src/features/stockSheet/types'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import type { StockItem } from './catalogue'
import type { Sheet, Step } from './samples'
import { codeOf, displayOf, INTAKE, mayChange, stepsFor } from './steps'
import { exact, stockOf } from './storeroom'

export const typeChoices = (...types: number[]) =>
  types.map((value) => ({ value, name: TYPE_NAMES[value] }))

/** The app cannot edit a row marked as closed, so a disabled item is not marked for its editors. */
export function itemRow(db: Db, item: StockItem, supplierId: number, mayEdit: boolean) {
  const { id, name, barcode, sketch, unit, price, calc_type, deals } = item
  // `stocks` names just the rooms that hold some of the item. An item is closed if it is disabled
  // and the viewer may not edit it. `deals` has one entry at most, the price of the given
  // supplier.
  return {
    id,
    name,
    barcode,
    sketch: item.product_status ? sketch : '暂时失效',
    unit,
    price,
    calc_type,
    picture: item.covers[0] ?? '',
    stock: stockOf(item),
    stocks: db.productCates
      .filter((room) => item.stocks[room.id])
      .map((room) => ({ storeroom: { title: room.title }, num: item.stocks[room.id] })),
    is_close_price: item.product_status || mayEdit ? 0 : 1,
    deals: deals[supplierId] ? [{ price: deals[supplierId] }] : [],
  } satisfies Item
}

/** The edit pages that the app cannot open by an action code. */
const EDIT_PAGES: Record<string, string> = {
  service: '/pages/staff/erp/service/select',
  cook: '/pages/store/cook/select',
}

export function sheetRecord(db: Db, sheet: Sheet, viewer: Member) {
  // `made`, `steps`, `member_id` and `revision` are taken out so that spreading `head` does not
  // send them. The first two return below as flat names and times, which are undefined for steps
  // not yet taken.
  const { made, steps, member_id: _, revision: __, ...head } = sheet
  const { id, merchant_id, mode, list, plan_id } = sheet
  const display = displayOf(sheet)
  // Stays falsy for a viewer who may not change the sheet and for the displays stock and erp,
  // which have no page here. The spread at the end then adds no link.
  const editPage = mayChange(db, viewer, sheet) && EDIT_PAGES[display]
  // Keys after `head` replace its own, so `mode` and `type` go out as text. `mode` runs from -1 to
  // 1 and is shifted by one to index its names: -1 gives 支出. A line without an item lends its own
  // id to `ids`.
  return {
    ...head,
    merchant: {
      id: merchant_id,
      title: db.merchants.find((shop) => shop.id === merchant_id)?.title ?? '',
    },
    mode: String(mode),
    mode_name: display === 'service' ? '服务项目' : ['支出', '非收支', '收入'][mode + 1],
    type: String(sheet.type),
    type_name: TYPE_NAMES[sheet.type],
    ids: list.map((line) => line.product_id || line.id),
    num: list.map((line) => String(line.num)),
    total: list.length,
    count: exact(list.reduce((sum, line) => sum + line.num, 0)),
    is_get: steps.void ? 0 : 1,
    creater: made.name,
    created_at: made.at,
    signer: steps.sign?.name,
    signed_at: steps.sign?.at,
    manager: steps.manage?.name,
    manage_at: steps.manage?.at,
    confirmer: steps.receive?.name,
    confirmed_at: steps.receive?.at,
    returner: steps.return?.name,
    return_at: steps.return?.at,
    rmanager: steps.returnManage?.name,
    rmanage_at: steps.returnManage?.at,
    deleter: steps.void?.name,
    delete_at: steps.void?.at,
    ...(display === 'cook' &&
      plan_id && { url_detail: `/pages/public/order/share?id=${merchant_id}&oid=${plan_id}` }),
    ...(editPage && {
      edit_title: '修改',
      url_edit: `${editPage}?mchid=${merchant_id}&id=${id}${plan_id ? `&oid=${plan_id}` : ''}`,
    }),
  } satisfies StockOrder & { ids: number[]; num: string[] }
}

export const savedAnswer = ({ id, merchant_id, type }: Sheet) => ({
  model: { id, merchant_id, type: String(type) },
})

/**
 * `operateBtns` replaces the title of `manage` with one that suits the display.
 */
const STEP_TITLES: Record<Step, string> = {
  sign: '审批通过',
  manage: '确认',
  receive: '确认领取',
  return: '还回',
  returnManage: '确认还回',
  void: '作废',
}

/**
 * Offers the steps that `stepsFor` allows this viewer, in its order, and adds an edit button if
 * the sheet may still be changed.
 */
export function operateBtns(db: Db, sheet: Sheet, viewer: Member) {
  const display = displayOf(sheet)
  const confirms = {
    stock: sheet.type === INTAKE ? '确认入库' : '确认出库',
    erp: '财务确认',
    service: '确认',
    cook: '接单',
  }
  const buttons = stepsFor(db, viewer, sheet).map((step): { title: string; authCode: string } => ({
    title: step === 'manage' ? confirms[display] : STEP_TITLES[step],
    authCode: codeOf(sheet, step),
  }))
  // Stock sheets have their own edit code. Others can be edited by code if their mode is -1; for
  // the rest this is false and no button is added.
  const editCode = display === 'stock' ? 'stockOrderEdit' : sheet.mode === -1 && 'erpOrderEdit'
  // The app highlights the first button, so the one that voids the sheet must not come first.
  const at = buttons.length - 1
  // Inserts before the last button: 审批通过, 作废 becomes 审批通过, 修改, 作废. With no buttons the index is
  // -1, which `splice` treats as the start of the empty list.
  if (editCode && mayChange(db, viewer, sheet))
    buttons.splice(at, 0, { title: '修改', authCode: editCode })
  return buttons
}
