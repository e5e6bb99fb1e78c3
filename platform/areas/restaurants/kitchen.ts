import { StockOrderEdit } from '../../../src/api/stock'
import { money } from '../../amounts'
import { type Call, dayOf, findOrRefuse, type Module, refuse, text } from '../../core'
import type { Db } from '../../db'
import { sheetRecord } from '../stock/record'
import { type SheetDraft, storeSentSheet, WRITING } from '../stock/saving'
import { INTAKE, ISSUE, KITCHEN, mayChange, PURCHASE } from '../stock/steps'
import { sheetLine } from './orderedAhead'
import { bookingAt, centsOf, readPortions, shopOf, whyNoDishes } from './rules'

/** What staff may save a basket of dishes as, besides a kitchen's sheet. */
export const STOCK_TYPES = [INTAKE, ISSUE, PURCHASE]

/** The kitchen's sheet that the query names, for who may still change it. */
export function changedSheet(db: Db, call: Call) {
  const me = call.me()
  const sheets = db.stockSheets.filter(({ type }) => type === KITCHEN)
  const sheet = findOrRefuse(sheets, call.query.id, '单据不存在')
  return mayChange(db, me, sheet) ? sheet : refuse('该单据已不能修改', 409)
}

/** What a sheet says of the booking that it was ordered for. */
function bookingFields(db: Db, call: Call, shopId: number, id: unknown): Partial<SheetDraft> {
  const plan = bookingAt(db, shopId, id) ?? refuse('预定不存在或已取消', 404)
  const why = whyNoDishes(db, call.me(), plan)
  if (why) refuse(why, 403)
  return {
    plan_id: plan.root_id,
    name: plan.member_name || plan.member2_name,
    location: plan.location,
    date: dayOf(plan.date_time),
    use_time: `${dayOf(plan.date_time)} ${plan.ampm}`,
  }
}

function readDishSheet(db: Db, call: Call): SheetDraft {
  const { body, query } = call
  const merchant_id = shopOf(db, query.merchant_id).id
  const type = Number(body.type)
  const isKitchen = type === KITCHEN
  if (!isKitchen)
    call.worksFor(merchant_id, STOCK_TYPES.includes(type) ? WRITING[type] : refuse('请选申请类型'))
  const before = Number(query.id) ? changedSheet(db, call) : undefined
  const planId = before ? before.plan_id : Number(body.plan_id)
  const portions = readPortions(db, merchant_id, body.list)
  const names = text(body.names).slice(0, 20)
  return {
    merchant_id,
    type,
    mode: 0,
    money: money(centsOf(portions)),
    names,
    // The staff's own pages have no row for the table.
    location_name: names && `桌号${names}`,
    remark: text(body.remark).slice(0, 200),
    location: text(body.location) || before?.location || '大厅',
    // Dishes are no things of the storeroom: on its sheets they stand as if typed in by hand.
    list: portions.map((each) => ({ ...sheetLine(each), ...(!isKitchen && { product_id: 0 }) })),
    ...(!!planId && bookingFields(db, call, merchant_id, planId)),
  }
}

export const kitchenModule: Module = ({ db, put }) => {
  put(
    StockOrderEdit,
    (call) => {
      const me = call.me()
      const sheet = storeSentSheet(db, call, readDishSheet(db, call), call.query.id)
      return { model: sheetRecord(db, sheet, me) }
    },
    { when: ({ query }) => query.from === 'cook' },
  )
}
