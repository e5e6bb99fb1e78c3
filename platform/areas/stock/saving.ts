/*
 * Turns a request into a checked draft and writes it to the sheet table. readSheet settles shop,
 * type and direction first, since the right to check and the records to look up depend on them,
 * then reads the lines and the head fields. storeSheet takes that draft, numbers its lines, and
 * either adds a sheet or overwrites one and clears its signatures. Handlers of 'sheetSaving' run
 * before the write, those of 'sheetChanged' after it.
 */
import { yuanText } from '../../amounts'
import { emit } from '../../area'
import { add, type Call, findOrRefuse, inShop, refuse, text } from '../../core'
import type { Db } from '../../db'
import { readDecimal, readList } from '../../fields'
import type { Member } from '../members/samples'
import type { Right } from '../staff/rules'
import { unitOf } from './access'
import { HEAD_IDS, HEAD_TEXTS, type Sheet, type StoredLine } from './samples'
import { displayOf, mayChange, RECEIPT, signatureOf } from './steps'
import { storeroomsOf } from './storeroom'

type Sent = Call['body']
/**
 * What a request may decide. Id, author and signatures are set by storeSheet, so they can't be
 * sent in.
 */
export type SheetDraft = Omit<Sheet, 'id' | 'member_id' | 'made' | 'steps'>

/** The types of sheets that staff can create, with the right that each needs. */
export const WRITING: Record<number, Right> = {
  1: 'stock.stockImportApply',
  2: 'stock.stockTakeReturn',
  3: 'stock.stockBuy',
  10: 'outlay.erpOutOrder',
  11: 'outlay.erpOutOrder',
  12: 'outlay.erpOutOrder',
  20: 'outlay.erpOutOrder',
}

/**
 * Keeps an empty amount empty instead of formatting it.
 */
const inYuan = (amount: string) => amount && yuanText(amount)

/** The shop's booking that a sheet belongs to. `id` may be that of any version. */
export function planOf(db: Db, shopId: number, id: unknown) {
  const plans = inShop(db.plans, shopId)
  return Number(id) ? findOrRefuse(plans, id, '客户订单不存在') : undefined
}

function readLine(db: Db, sent: Sent, shopId: number): StoredLine {
  const name = text(sent.name) || refuse('请填写物品名称')
  // A product_id of 0 or blank means an item typed by hand, which skips the catalogue checks.
  const item = Number(sent.product_id)
    ? findOrRefuse(inShop(db.stockItems, shopId), sent.product_id, `本单位没有“${name}”`)
    : undefined
  if (item && !item.product_status) refuse(`“${name}”已暂时失效`)
  const [price, width, length] = [sent.price, sent.width, sent.length].map((each) =>
    readDecimal(each, '单价或尺寸'),
  )
  // The id is only a claim that numbered() verifies against the stored lines, and after_product_id
  // starts at 0 because numbered() restores it from there. A quantity of 0 is refused. A stock
  // sent as "0" stays 0, while a blank one becomes undefined.
  return {
    id: Number(sent.id) || 0,
    product_id: item?.id ?? 0,
    after_product_id: 0,
    name,
    num: Number(readDecimal(sent.num, '数量')) || refuse(`请填写“${name}”的数量`),
    unit: text(sent.unit),
    picture: text(sent.picture),
    barcode: text(sent.barcode),
    stock: text(sent.stock) ? Number(sent.stock) : undefined,
    price,
    price_origin: text(sent.price_origin),
    type: Number(sent.type) || 0,
    width,
    length,
    money: inYuan(readDecimal(sent.money, '金额')),
    remark: text(sent.remark),
  }
}

/** The allowed modes for a type of sheet. */
const modesOf = (type: number): Sheet['mode'][] =>
  type === RECEIPT ? [1] : type === 10 || type === 11 ? [0, -1] : [0]

/**
 * Reads a sheet from a request, and checks it against the member's rights and the shop's records.
 */
export function readSheet(db: Db, call: Call): SheetDraft {
  const { body } = call
  const merchant_id = unitOf(db, call)
  const type = Number(body.type)
  // A type without an entry in WRITING is refused, so kitchen sheets (30) can't be created this
  // way.
  call.worksFor(merchant_id, WRITING[type] ?? refuse('请选申请类型'))
  // Compared as text, because Number('') is 0 and a blank mode would pass as "neither". Type 20
  // accepts only "1", type 11 "0" or "-1".
  const mode = modesOf(type).find((each) => String(each) === text(body.mode))
  // `??` is needed here, as 0 is a valid mode.
  const kind = { merchant_id, type, mode: mode ?? refuse('收支方向与单据类型不符') }

  const lines = readList<Sent>(body.list)
  const sheet: SheetDraft = {
    ...kind,
    money: inYuan(readDecimal(body.money, '金额')),
    list: lines.map((line) => readLine(db, line ?? {}, merchant_id)),
  }
  for (const field of HEAD_TEXTS) sheet[field] = text(body[field])
  // The undefined is assigned on purpose: on an edit, Object.assign copies it and so clears the
  // old value.
  for (const field of HEAD_IDS) sheet[field] = Number(body[field]) || undefined
  // A sheet with a direction needs an amount but no lines, such as a deposit of 5000.00. One
  // without needs at least one line.
  if (kind.mode && !Number(sheet.money)) refuse('请输入金额')
  if (!kind.mode && !lines.length) refuse('请先选择物品或项目')

  // Called only for its refusal if the booking is not this shop's.
  planOf(db, merchant_id, sheet.plan_id)
  if (sheet.target_id) call.worksFor(sheet.target_id)
  if (sheet.target_cate_id)
    findOrRefuse(storeroomsOf(db, sheet.target_id ?? 0), sheet.target_cate_id, '目标小库不存在')
  return sheet
}

/** Assigns ids to new lines. Existing lines keep their id and the item created from them. */
function numbered(db: Db, lines: StoredLine[], before: StoredLine[]): StoredLine[] {
  // Counts over the sheets of all shops and ignores the sign. With 5 and -7 stored, the next new
  // lines get 8 if from the catalogue, or -9 if typed.
  let highest = db.stockSheets
    .flatMap(({ list }) => list)
    .reduce((most, { id }) => Math.max(most, Math.abs(id)), 0)
  // Each old line can be claimed once, so a second line sent with the same id gets a new one. A
  // renamed line also counts as new.
  const unclaimed = new Set(before)
  return lines.map((line) => {
    const old = [...unclaimed].find(({ id, name }) => id === line.id && name === line.name)
    if (old && unclaimed.delete(old)) return { ...line, after_product_id: old.after_product_id }
    highest += 1
    return { ...line, id: line.product_id ? highest : -highest }
  })
}

/** Stores a new sheet, or replaces the one with `id`. An edited sheet must be approved again. */
export function storeSheet(db: Db, member: Member, draft: SheetDraft, id?: unknown): Sheet {
  emit(db, 'sheetSaving', draft)
  if (!Number(id)) {
    const list = numbered(db, draft.list, [])
    const sheet = add(db.stockSheets, {
      ...draft,
      list,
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
  // A shallow copy is enough, because the assignment below replaces `list` and `steps` rather than
  // changing them in place.
  const before = { ...sheet }
  // Raising the revision changes the step codes, for example from "sign" to "sign-1", so approval
  // from an outdated page is refused.
  Object.assign(sheet, draft, {
    list: numbered(db, draft.list, sheet.list),
    steps: {},
    revision: (sheet.revision ?? 0) + 1,
  })
  emit(db, 'sheetChanged', member, sheet, before)
  return sheet
}
