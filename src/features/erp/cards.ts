/*
 * Turns an order into the money and people entries of its card. Each exported card is a table of
 * functions that take the order, built from shared helpers. `amountCapsules` supplies the amounts
 * for ERP orders and their versions, while group orders list their own prices.
 */
import {
  type Capsule,
  filled,
  importTags,
  moneyCapsules,
  originTags,
  wholeMoney,
} from '@/features/booking/card'
import type { CardKind } from '@/features/booking/cardKinds'
import type { Plan } from '@/features/booking/types'
import { asList, int, type Num, withoutFloatError } from '@/utils/values'
import type { ErpOrder, GroupOrder } from './types'

/**
 * The rate is a fraction: 0.125 becomes 12.5 and is rounded to 13%. A missing rate or the number 0
 * gives an empty text.
 */
export const percentage = (rate?: Num) =>
  rate ? `${Math.round(withoutFloatError(Number(rate) * 100))}%` : ''

type Priced = Pick<ErpOrder, 'money' | 'paid' | 'unpaid' | 'paid_rate' | 'commission_rate'>

export const amountCapsules = (order: Priced): Capsule[] => [
  ...moneyCapsules(order),
  ...filled([
    ['收款比', percentage(order.paid_rate)],
    ['提点', percentage(order.commission_rate)],
  ]),
]

/**
 * The second advisor, the banquet manager and the last writer. The page defines the label for the
 * advisor.
 */
const people = (order: Plan, second?: string) =>
  filled([
    [second ?? '', second && order.salesman2_name],
    ['管家', order.waiter_name],
    ['录', order.updater_name],
  ])

const uploaded = (isThere: unknown) => (isThere ? '已上传' : '无')

export const orderCard: CardKind<ErpOrder> = {
  origins: originTags,
  money: (order) => [
    ...amountCapsules(order),
    ...filled([['提点2', percentage(order.salesman2_rate)]]),
  ],
  // A count of 0 or none falls back to the pictures in `options`, so either source is enough to
  // show 已上传.
  people: (order) => [
    ...people(order, '顾问2'),
    ['效果图', uploaded(order.concept)],
    ['合同', uploaded(int(order.agreement_count) || asList(order.options?.agreement).length)],
    ['资料', uploaded(int(order.document_count) || asList(order.options?.document_image).length)],
  ],
  actions: ['outlay', 'detail', 'delete', 'edit'],
}

/**
 * A `root_id` that `int` reads as 0 passes an empty text, not "0".
 */
const numbered = (label: string) => (order: ErpOrder) => [
  ...filled([[label, int(order.root_id) ? String(order.root_id) : '']]),
  ...amountCapsules(order),
]

export const versionCard: CardKind<ErpOrder> = {
  origins: originTags,
  money: numbered('单号'),
  people,
  actions: ['edit'],
}

/**
 * The spread must come first, because the fields below it replace those of `versionCard`; `people`
 * and `actions` stay shared.
 */
export const olderVersionCard: CardKind<ErpOrder> = {
  ...versionCard,
  status: '状态：',
  origins: () => [],
  money: numbered('根'),
}

export const groupCard: CardKind<Plan & GroupOrder> = {
  origins: importTags,
  tables: true,
  money: (order) =>
    filled([
      ['市场价', wholeMoney(order.market_price)],
      ['签单价', wholeMoney(order.money)],
      ['已付', wholeMoney(order.paid)],
      ['未付', wholeMoney(order.unpaid)],
    ]),
  people: (order) => people(order, '转移'),
  actions: ['share', 'history', 'delete', 'edit'],
}
