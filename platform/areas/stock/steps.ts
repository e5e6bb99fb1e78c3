import { emit } from '../../area'
import { now, refuse } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import { worksFor } from '../staff/rules'
import { NEEDED } from './access'
import type { Sheet, Step } from './samples'
import { handOut, takeIn } from './storeroom'

declare module '../../area' {
  interface Events {
    /** A sheet was written, voided, or replaced what it said `before`. */
    sheetChanged: [sheet: Sheet, before?: Sheet]
  }
}

export const [INTAKE, ISSUE, PURCHASE, RECEIPT, KITCHEN] = [1, 2, 3, 20, 30]

/** Which of the app's lists and builders a sheet belongs to. */
export function displayOf({ type, mode }: Pick<Sheet, 'type' | 'mode'>) {
  if (type === KITCHEN) return 'cook'
  if (type <= PURCHASE) return 'stock'
  return mode ? 'erp' : 'service'
}

function may(db: Db, member: Member, sheet: Sheet, task: 'read' | 'sign' | 'manage') {
  const group = ['stock', 'cook'].includes(displayOf(sheet)) ? 'stock' : 'outlay'
  return worksFor(db, member, sheet.merchant_id, NEEDED[group][task])
}

/** Who has left the shop no longer sees its sheets; a guest keeps the dishes that he ordered. */
const isMaker = (db: Db, member: Member, sheet: Sheet) =>
  sheet.member_id === member.id &&
  (sheet.type === KITCHEN || worksFor(db, member, sheet.merchant_id))

export const mayRead = (db: Db, member: Member, sheet: Sheet) =>
  isMaker(db, member, sheet) ||
  (['read', 'sign', 'manage'] as const).some((task) => may(db, member, sheet, task))

/** Until it is confirmed or void, its maker and those who approve may change or void a sheet. */
export const mayChange = (db: Db, member: Member, sheet: Sheet) =>
  !sheet.steps.manage &&
  !sheet.steps.void &&
  (isMaker(db, member, sheet) || may(db, member, sheet, 'sign'))

/** The steps that a sheet goes through. What is moved to another storeroom does not come back. */
function wayOf({ type, target_id }: Sheet): Step[] {
  if (type === KITCHEN) return ['manage']
  if (type !== ISSUE && type !== PURCHASE) return ['sign', 'manage']
  return target_id
    ? ['sign', 'manage', 'receive']
    : ['sign', 'manage', 'receive', 'return', 'returnManage']
}

/** What the member can sign now. */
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

export function takeStep(db: Db, member: Member, sheet: Sheet, code: string) {
  const step =
    stepsFor(db, member, sheet).find((each) => each === code) ??
    refuse('单据状态已变化或您暂无权限', 409)
  if (step === 'manage' && sheet.type === ISSUE) handOut(db, sheet)
  // What is bought goes straight to who asked for it, unless it is bought for a storeroom.
  const comesIn = sheet.type === INTAKE || (sheet.type === PURCHASE && sheet.target_id)
  if ((step === 'manage' && comesIn) || step === 'returnManage') takeIn(db, sheet)
  sheet.steps[step] = signatureOf(member)
  if (step === 'void') emit(db, 'sheetChanged', sheet)
}
