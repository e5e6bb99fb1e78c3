import { money, yuanText } from '../../amounts'
import { emit } from '../../area'
import { add, type Call, findOrRefuse, inShop, refuse, text, today } from '../../core'
import type { Db } from '../../db'
import { readDecimal, readList } from '../../fields'
import { createOnce } from '../../repeats'
import type { Member } from '../members/samples'
import type { Right } from '../staff/rules'
import { unitOf } from './access'
import { HEAD_IDS, HEAD_TEXTS, type Sheet, type StoredLine } from './samples'
import { displayOf, INTAKE, mayChange, RECEIPT, signatureOf } from './steps'
import { stockOf, storeroomsOf } from './storeroom'

type Sent = Call['body']
export type SheetDraft = Omit<Sheet, 'id' | 'member_id' | 'made' | 'steps'>

/** The types that staff may write, with the right that each needs. */
export const WRITING: Record<number, Right> = {
  1: 'stock.stockImportApply',
  2: 'stock.stockTakeReturn',
  3: 'stock.stockBuy',
  10: 'outlay.erpOutOrder',
  11: 'outlay.erpOutOrder',
  12: 'outlay.erpOutOrder',
  20: 'outlay.erpOutOrder',
}

const inYuan = (amount: string) => amount && yuanText(amount)

/** The booking, by any of its versions, that a shop's sheet is written for. */
export function planOf(db: Db, shopId: number, id: unknown) {
  const plans = inShop(db.plans, shopId)
  return Number(id) ? findOrRefuse(plans, id, '客户订单不存在') : undefined
}

function readLine(
  db: Db,
  sent: Sent,
  sheet: Pick<Sheet, 'merchant_id' | 'mode' | 'type'>,
): StoredLine {
  const own = inShop(db.stockItems, sheet.merchant_id)
  const item = Number(sent.product_id)
    ? findOrRefuse(own, sent.product_id, `本单位没有“${text(sent.name)}”`)
    : undefined
  if (item && !item.product_status) refuse(`“${item.name}”已暂时失效`)
  const name = item?.name ?? (text(sent.name) || refuse('请填写物品名称'))
  const num = Number(readDecimal(sent.num, '数量')) || refuse(`请填写“${name}”的数量`)
  const [price, width, length] = [sent.price, sent.width, sent.length].map((each) =>
    readDecimal(each, '单价或尺寸'),
  )
  const area = (item?.calc_type && Number(width) * Number(length)) || 1
  const computed =
    sheet.mode === -1 && Math.round(Number((num * Number(price) * area * 100).toPrecision(12)))
  const isTaken = displayOf(sheet) === 'stock' && sheet.type !== INTAKE
  return {
    id: Number(sent.id) || 0,
    product_id: item?.id ?? 0,
    after_product_id: 0,
    name,
    num,
    unit: text(sent.unit),
    picture: item?.covers[0] ?? text(sent.picture),
    barcode: text(sent.barcode),
    stock: isTaken ? (item ? stockOf(item) : 0) : undefined,
    price,
    price_origin: text(sent.price_origin),
    type: item?.calc_type,
    width,
    length,
    money: computed ? money(computed) : inYuan(readDecimal(sent.money, '金额')),
    remark: text(sent.remark),
  }
}

/** A sheet as staff have sent it, checked against their rights and their shop's records. */
export function readSheet(db: Db, call: Call): SheetDraft {
  const { body, query } = call
  const merchant_id = unitOf(db, call)
  const type = Number(body.type)
  call.worksFor(merchant_id, WRITING[type] ?? refuse('请选申请类型'))
  const isExpense = query.display === 'erp' && (type === 10 || type === 11)
  const kind = { merchant_id, type, mode: type === RECEIPT ? 1 : isExpense ? -1 : 0 } as const

  const lines = readList<Sent>(body.list)
  const sheet: SheetDraft = {
    ...kind,
    money: inYuan(readDecimal(body.money, '金额')),
    list: lines.map((line) => readLine(db, line ?? {}, kind)),
  }
  for (const field of HEAD_TEXTS) sheet[field] = text(body[field])
  for (const field of HEAD_IDS) sheet[field] = Number(body[field]) || undefined
  if (kind.mode && !Number(sheet.money)) refuse('请输入金额')
  if (!kind.mode && !lines.length) refuse('请先选择物品或项目')

  const plan = planOf(db, merchant_id, query.plan_id || body.plan_id)
  sheet.plan_id = plan?.root_id
  if (sheet.target_id) call.worksFor(sheet.target_id)
  if (sheet.target_cate_id)
    findOrRefuse(storeroomsOf(db, sheet.target_id ?? 0), sheet.target_cate_id, '目标小库不存在')
  return sheet
}

/** Gives new lines their ids; a line that the sheet had keeps its id and the item made of it. */
function numbered(db: Db, lines: StoredLine[], before: StoredLine[]): StoredLine[] {
  let highest = db.stockSheets
    .flatMap(({ list }) => list)
    .reduce((most, { id }) => Math.max(most, Math.abs(id)), 0)
  const unclaimed = new Set(before)
  return lines.map((line) => {
    const old = [...unclaimed].find(({ id, name }) => id === line.id && name === line.name)
    if (old && unclaimed.delete(old)) return { ...line, after_product_id: old.after_product_id }
    highest += 1
    return { ...line, id: line.product_id ? highest : -highest }
  })
}

/** Stores a new sheet or, with `id`, replaces one. A changed sheet has to be approved anew. */
export function storeSheet(db: Db, member: Member, draft: SheetDraft, id?: unknown): Sheet {
  emit(db, 'sheetSaving', draft)
  const create_date = draft.create_date || today()
  if (!Number(id)) {
    const list = numbered(db, draft.list, [])
    const sheet = add(db.stockSheets, {
      ...draft,
      list,
      create_date,
      member_id: member.id,
      made: signatureOf(member),
      steps: {},
    })
    emit(db, 'sheetChanged', member, sheet)
    return sheet
  }
  const sheet = findOrRefuse(db.stockSheets, id, '单据不存在')
  if (!mayChange(db, member, sheet)) refuse('该单据已不能修改', 409)
  if (sheet.merchant_id !== draft.merchant_id) refuse('单据不能改到其他单位')
  if (displayOf(sheet) !== displayOf(draft)) refuse('单据不能改为这种类型')
  const before = { ...sheet }
  Object.assign(sheet, draft, {
    list: numbered(db, draft.list, sheet.list),
    create_date,
    steps: {},
    revision: (sheet.revision ?? 0) + 1,
  })
  emit(db, 'sheetChanged', member, sheet, before)
  return sheet
}

/** Stores the sheet of a request, which may come a second time. */
export function storeSentSheet(db: Db, call: Call, draft: SheetDraft, id?: unknown): Sheet {
  const store = () => storeSheet(db, call.me(), draft, id)
  if (Number(id)) return store()
  const standing = db.stockSheets.filter(({ steps }) => !steps.void)
  return createOnce(call, standing, '相同的单据刚才已保存；如需再开一张，请在备注中注明', store)
}
