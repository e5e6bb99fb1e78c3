import { StockOrderEdit } from '../../../src/api/stock'
import { money, toCents } from '../../amounts'
import { type Call, dayOf, findOrRefuse, type Module, refuse, text } from '../../core'
import type { Db } from '../../db'
import { readList } from '../../fields'
import { savedAnswer } from '../stock/record'
import type { Sheet, StoredLine } from '../stock/samples'
import { type SheetDraft, storeSheet, WRITING } from '../stock/saving'
import { INTAKE, ISSUE, KITCHEN, mayChange, PURCHASE } from '../stock/steps'
import { sheetLine } from './orderedAhead'
import { bookingAt, readPortions, shopOf, whyNoDishes } from './rules'

/** The stock sheets that staff can create from a basket of dishes, besides a kitchen sheet. */
export const STOCK_TYPES = [INTAKE, ISSUE, PURCHASE]

/** The requested kitchen sheet. Refuses if the member can no longer change it. */
export function changedSheet(db: Db, call: Call) {
  const me = call.me()
  const sheets = db.stockSheets.filter(({ type }) => type === KITCHEN)
  const sheet = findOrRefuse(sheets, call.query.id, '单据不存在')
  return mayChange(db, me, sheet) ? sheet : refuse('该单据已不能修改', 409)
}

/** The fields that a sheet copies from its booking. */
function bookingFields(db: Db, call: Call, shopId: number, id: unknown): Partial<SheetDraft> {
  const plan = bookingAt(db, shopId, id) ?? refuse('预定不存在或已取消', 404)
  const why = whyNoDishes(db, call.me(), plan)
  if (why) refuse(why, 403)
  return {
    plan_id: plan.root_id,
    name: plan.member_name || plan.member2_name,
    date: dayOf(plan.date_time),
  }
}

/** Saved lines stay unless `deleteIds` names them. Lines without a saved id are added. */
function changedLines(before: Sheet | undefined, sent: StoredLine[], deleteIds: unknown) {
  const replaced = [...readList(deleteIds).map(Number), ...sent.map(({ id }) => id)]
  return [...(before?.list ?? []).filter(({ id }) => !replaced.includes(id)), ...sent]
}

function readDishSheet(db: Db, call: Call): SheetDraft {
  const { body, query } = call
  const merchant_id = shopOf(db, query.merchant_id).id
  const type = Number(body.type)
  const isKitchen = type === KITCHEN
  if (!isKitchen)
    call.worksFor(merchant_id, STOCK_TYPES.includes(type) ? WRITING[type] : refuse('请选申请类型'))
  const before = Number(query.id) ? changedSheet(db, call) : undefined
  const sent = readPortions(db, merchant_id, body.list).map((each) => ({
    ...sheetLine(each),
    // Dishes are not storeroom items, so a stock sheet holds them as lines typed in by hand.
    ...(!isKitchen && { product_id: 0 }),
  }))
  const list = changedLines(before, sent, body.data?.deleteIds)
  return {
    merchant_id,
    type,
    mode: 0,
    // Half portions may cost half a cent, so only the sum is rounded.
    money: money(
      Math.round(list.reduce((sum, { price = 0, num }) => sum + toCents(price) * num, 0)),
    ),
    names: text(body.names),
    remark: text(body.remark),
    location: text(body.location),
    use_time: text(body.use_time),
    target_cate_id: Number(body.target_cate_id) || undefined,
    list,
    ...(Number(body.plan_id)
      ? bookingFields(db, call, merchant_id, body.plan_id)
      : { plan_id: undefined, name: '', date: '' }),
  }
}

export const kitchenModule: Module = ({ db, put }) => {
  put(
    StockOrderEdit,
    (call) => savedAnswer(storeSheet(db, call.me(), readDishSheet(db, call), call.query.id)),
    { when: ({ query }) => query.from === 'cook' },
  )
}
