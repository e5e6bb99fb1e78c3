/*
 * Sorts an order's `outlay` into sections by mode and prepares the details and signature labels of
 * each sheet. `isLikeService` steers both, so a change to it affects the details and the labels
 * together.
 */
import type { Facts } from '@/components/fact-rows/fact'
import { signatures } from '@/features/stockSheet/rules'
import { TYPE_NAMES } from '@/features/stockSheet/typeNames'
import type { StockOrder } from '@/features/stockSheet/types'
import { asList, int } from '@/utils/values'
import type { ErpOrder } from './types'

export const [SERVICE, EXPENSE, INCOME] = [0, -1, 1]

export const SECTIONS = [
  { mode: SERVICE, title: '服务项目' },
  { mode: EXPENSE, title: '本单支出' },
  { mode: INCOME, title: '收款记录' },
]

/** The sheets of a section, each with the name of its type. */
export const sheetsOf = ({ outlay }: ErpOrder, mode: number) =>
  asList<StockOrder>(outlay)
    .filter((sheet) => int(sheet.mode) === mode)
    .map((sheet) => ({ ...sheet, type_name: TYPE_NAMES[int(sheet.type)] }))

/**
 * An empty value or 0 gives false instead of an entry.
 */
const fact = (label: string, value?: string | number) => !!value && { label, value: String(value) }

/** The older page shows expenses in the way the newer one shows services. */
export const isLikeService = (sheet: StockOrder, isOlder: boolean) =>
  isOlder || int(sheet.mode) === SERVICE

/** The details above a sheet's lines. */
export function sheetFacts(sheet: StockOrder, isOlder: boolean): Facts {
  if (isLikeService(sheet, isOlder)) return [fact('使用时间', sheet.use_time)]
  // Reached only on the newer page, since the older one has returned above even for receipts. What
  // remains after this line is treated as an expense.
  if (int(sheet.mode) === INCOME) return []
  return [
    fact('付款单号', sheet.id),
    fact('收款单位', sheet.receiver_unit),
    fact('收款人', sheet.receiver),
  ]
}

/**
 * On the newer page, an expense gets neither the `manager` nor the `creater` label from here.
 */
export const sheetSignatures = (sheet: StockOrder, isOlder: boolean) =>
  signatures(sheet, 'page', {
    deleter: '作废人:',
    ...(isLikeService(sheet, isOlder) && {
      manager: int(sheet.type) === 1 ? '入库人:' : '出库人:',
    }),
    ...(isOlder && { creater: int(sheet.mode) === INCOME ? '记录人:' : '申请人:' }),
  })
