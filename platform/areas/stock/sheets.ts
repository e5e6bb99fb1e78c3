/*
 * Answers the requests to list, open, save and sign sheets. One GET serves two purposes: with `id`
 * it returns a single sheet and the buttons the member may use, otherwise a filtered page of one
 * shop's sheets with totals and search choices. Saving runs through readSheet and storeSheet,
 * signing through askedSheet and takeStep, so the checks on rights and state happen there.
 */
import * as api from '../../../src/api/stock'
import type { SheetAnswer } from '../../../src/features/stockSheet/types'
import { money, toCents } from '../../amounts'
import { type Call, dayOf, findOrRefuse, type Module, mentions, refuse } from '../../core'
import type { Db } from '../../db'
import { authOf, unitChoices, unitOf } from './access'
import { operateBtns, savedAnswer, sheetRecord, typeChoices } from './record'
import type { Sheet } from './samples'
import { readSheet, storeSheet } from './saving'
import { displayOf, mayRead, takeStep } from './steps'

const ALL = { value: '', name: '全部' }

/**
 * The state filters by query value. A void sheet does not count as unconfirmed.
 */
const STATES: Record<string, [name: string, holds: (steps: Sheet['steps']) => unknown]> = {
  nmanage: ['未确认', (steps) => !steps.manage && !steps.void],
  manage: ['已确认', (steps) => steps.manage],
  nreturn: ['未还回', (steps) => steps.receive && !steps.returnManage],
  void: ['已作废', (steps) => steps.void],
}

/**
 * The display comes from type and mode together: type 11 with mode -1 is 'erp', with mode 0
 * 'service'. Type "12" therefore finds all service sheets, including those of types 10 and 11
 * without a direction, and "9" finds all stock sheets.
 */
function isOfType(sheet: Sheet, { display, type }: Call['query']) {
  const own = displayOf(sheet)
  if (display === 'erp')
    return (
      own === 'erp' &&
      (type === 'allOut' ? sheet.mode === -1 : !type || sheet.type === Number(type))
    )
  if (type === '12' || (display === 'service' && !type)) return own === 'service'
  return own !== 'erp' && (type === '9' ? own === 'stock' : !type || sheet.type === Number(type))
}

/**
 * The values offered here must be ones that isOfType understands; 'allOut' and 9 are not sheet
 * types.
 */
function typesOf(display: string) {
  if (display === 'erp')
    return [ALL, { value: 'allOut', name: '全部支出' }, ...typeChoices(10, 11, 20)]
  if (display === 'service') return [ALL]
  return [ALL, { value: 9, name: '出入库' }, ...typeChoices(1, 2, 3, 12, 30)]
}

function matches(sheet: Sheet, query: Call['query']): boolean {
  // A blank filter accepts everything, but a filled one rejects a sheet that lacks the value.
  const is = (asked: string, value?: number) => !asked || Number(asked) === value
  // Compares days as text, which needs a format that sorts by date. A sheet without a day passes
  // only if neither limit is set.
  const within = (day = '', first = '', last = '') =>
    day >= first && (!last || (!!day && day <= last))
  const { remark, use_time, date, name, names, list } = sheet
  // Every entry must hold. An unknown operator doesn't filter, and a creator's id takes precedence
  // over the name. The product filter also finds a typed line through the item later created from
  // it.
  return [
    isOfType(sheet, query),
    STATES[query.operator]?.[1](sheet.steps) || !STATES[query.operator],
    is(query.order_id, sheet.id),
    is(query.plan_id, sheet.plan_id),
    is(query.creater_id, sheet.member_id),
    query.creater_id || mentions(query.creater, sheet.made.name),
    mentions(query.receiver_unit, sheet.receiver_unit, sheet.receiver),
    mentions(query.keyword, remark, use_time, date, name, names, ...list.map((line) => line.name)),
    within(date, query.date_min, query.date_max),
    within(dayOf(sheet.made.at), query.cdate_min, query.cdate_max),
    !query.product_id ||
      list.some((line) => is(query.product_id, line.product_id || line.after_product_id)),
  ].every(Boolean)
}

function totalText(sheets: Sheet[], display: string) {
  // Adds in whole cents to avoid fractions that floating point can't hold. Void sheets add
  // nothing, though the count below includes them.
  const sum = (mode: number) =>
    money(
      sheets.reduce(
        (cents, sheet) =>
          cents + (sheet.mode === mode && !sheet.steps.void ? toCents(sheet.money) : 0),
        0,
      ),
    )
  return `共${sheets.length}单${display === 'erp' ? `，收入${sum(1)}元，支出${sum(-1)}元` : ''}`
}

function askedSheet(db: Db, call: Call): Sheet {
  const me = call.me()
  const sheet = findOrRefuse(db.stockSheets, call.query.id, '单据不存在')
  return mayRead(db, me, sheet) ? sheet : refuse('您暂无权限', 403)
}

export const sheetsModule: Module = ({ db, get, put }) => {
  get(api.StockOrderList, (call): SheetAnswer => {
    const me = call.me()
    const { query } = call
    // The sheet's own page always sends `id`, even if its link had none.
    if ('id' in query) {
      const sheet = askedSheet(db, call)
      const record = sheetRecord(db, sheet, me)
      // The lines of a kitchen sheet are dishes, which have no item form to open.
      const auth = displayOf(sheet) === 'cook' ? [] : authOf(db, me, sheet.merchant_id)
      const options = {
        auth,
        operateBtns: operateBtns(db, sheet, me),
        addBtn: Number(displayOf(sheet) === 'stock' && auth.includes('stockTakeReturn')),
        share: { title: `${record.merchant.title} ${record.type_name} ${dayOf(sheet.made.at)}` },
      }
      return { models: [record], options }
    }

    const merchant_id = unitOf(db, call)
    // filter() returns a new array, so reverse() puts the latest added sheets first without
    // reordering the table.
    const found = db.stockSheets
      .filter(
        (sheet) =>
          sheet.merchant_id === merchant_id && matches(sheet, query) && mayRead(db, me, sheet),
      )
      .reverse()
    // Only stock sheets can have return steps, so this choice would be pointless elsewhere.
    const states = Object.entries(STATES).filter(
      ([key]) => key !== 'nreturn' || query.display === 'stock',
    )
    // Records are built for the requested page alone, while the totals cover all sheets found.
    return {
      models: call.page(found).map((sheet) => sheetRecord(db, sheet, me)),
      merchants: unitChoices(db, me),
      options: {
        merchant_id,
        auth: authOf(db, me, merchant_id),
        totalText: totalText(found, query.display),
        search: {
          types: typesOf(query.display),
          operators: [ALL, ...states.map(([value, [name]]) => ({ value, name }))],
        },
      },
    }
  })

  // readSheet runs as an argument, so its refusals come before storeSheet changes anything.
  // Without an id in the body, a new sheet is created.
  put(api.StockOrderEdit, (call) => {
    const sheet = storeSheet(db, call.me(), readSheet(db, call), call.body.id)
    return savedAnswer(sheet)
  })

  // `type` is a step's code from codeOf here, not a type of sheet.
  put(api.StockOrderOperate, (call) =>
    takeStep(db, call.me(), askedSheet(db, call), call.query.type),
  )
}
