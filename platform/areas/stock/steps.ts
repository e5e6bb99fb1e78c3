import { emit } from '../../area'
import { now, refuse } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import { worksFor } from '../staff/rules'
import { NEEDED } from './access'
import type { StockItem } from './catalogue'
import type { Sheet, Step, StoredLine } from './samples'
import { handOut, put, takeIn } from './storeroom'

declare module '../../area' {
  interface Events {
    /** A sheet is about to be stored. A handler may refuse to stop that. */
    sheetSaving: [draft: Pick<Sheet, 'mode' | 'plan_id'>]
    /** A sheet was created, voided or edited. `before` is its previous content. */
    sheetChanged: [member: Member, sheet: Sheet, before?: Sheet]
  }
}

export const [INTAKE, ISSUE, PURCHASE, RECEIPT, KITCHEN] = [1, 2, 3, 20, 30]

/** The app's list and form that a sheet belongs to. */
export function displayOf({ type, mode }: Pick<Sheet, 'type' | 'mode'>) {
  if (type === KITCHEN) return 'cook'
  if (type <= PURCHASE) return 'stock'
  return mode ? 'erp' : 'service'
}

function may(db: Db, member: Member, sheet: Sheet, task: 'read' | 'sign' | 'manage') {
  const group = ['stock', 'cook'].includes(displayOf(sheet)) ? 'stock' : 'outlay'
  return worksFor(db, member, sheet.merchant_id, NEEDED[group][task])
}

/** A sheet's author loses access on leaving the shop. A guest keeps access to their dish orders. */
const isMaker = (db: Db, member: Member, sheet: Sheet) =>
  sheet.member_id === member.id &&
  (sheet.type === KITCHEN || worksFor(db, member, sheet.merchant_id))

export const mayRead = (db: Db, member: Member, sheet: Sheet) =>
  isMaker(db, member, sheet) ||
  (['read', 'sign', 'manage'] as const).some((task) => may(db, member, sheet, task))

/** Its author and those who approve sheets may edit or void it until it is confirmed or void. */
export const mayChange = (db: Db, member: Member, sheet: Sheet) =>
  !sheet.steps.manage &&
  !sheet.steps.void &&
  (isMaker(db, member, sheet) || may(db, member, sheet, 'sign'))

/** The steps of a sheet. Items moved to another storeroom are not returned. */
function wayOf({ type, target_id }: Sheet): Step[] {
  if (type === KITCHEN) return ['manage']
  if (type !== ISSUE && type !== PURCHASE) return ['sign', 'manage']
  return target_id
    ? ['sign', 'manage', 'receive']
    : ['sign', 'manage', 'receive', 'return', 'returnManage']
}

/** The steps that the member can sign now. */
export function stepsFor(db: Db, member: Member, sheet: Sheet): Step[] {
  const next = !sheet.steps.void && wayOf(sheet).find((step) => !sheet.steps[step])
  const isTheirs =
    next === 'receive' || next === 'return'
      ? isMaker(db, member, sheet) || may(db, member, sheet, 'manage')
      : may(db, member, sheet, next === 'sign' ? 'sign' : 'manage')
  return [
    ...(next && isTheirs ? [next] : []),
    ...(mayChange(db, member, sheet) ? ['void' as const] : []),
  ]
}

export const signatureOf = (member: Member) => ({
  name: member.realname || member.nickname,
  at: now(),
})

/**
 * A step's code contains the revision that the member has read, so that nobody signs unseen edits.
 */
export const codeOf = ({ revision }: Sheet, step: Step) => (revision ? `${step}-${revision}` : step)

/** Whether the goods go into a storeroom. Other purchases go straight to whoever requested them. */
const fillsStoreroom = ({ type, target_id }: Sheet) => type === INTAKE || !!target_id

/**
 * Gives an item created from a sheet's line the stock that results from the steps signed so far.
 */
export function fileLine(db: Db, sheet: Sheet, line: StoredLine, item: StockItem) {
  const { manage, returnManage } = sheet.steps
  line.after_product_id = item.id
  if (returnManage || (manage && fillsStoreroom(sheet))) takeIn(db, { ...sheet, list: [line] })
  else if (sheet.type === ISSUE && !manage) put(item, line.num)
}

export function takeStep(db: Db, member: Member, sheet: Sheet, code: string) {
  const step =
    stepsFor(db, member, sheet).find((each) => codeOf(sheet, each) === code) ??
    refuse('单据状态已变化或您暂无权限', 409)
  const movesThings = step === 'manage' && displayOf(sheet) === 'stock'
  if (movesThings && sheet.type === ISSUE) handOut(db, sheet)
  else if ((movesThings && fillsStoreroom(sheet)) || step === 'returnManage') takeIn(db, sheet)
  sheet.steps[step] = signatureOf(member)
  if (step === 'void') emit(db, 'sheetChanged', member, sheet)
}
