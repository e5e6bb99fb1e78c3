import { invoiceOf } from '@/features/order/rules'
import { fromCents, int, isAmount, isOne, toCents } from '@/utils'
import type { RentalOrder } from './types'

/** What staff settle a rental with, as typed. */
export interface Settlement {
  minutes: string
  fee: string
}

type Figures = Pick<
  RentalOrder,
  'pay_money' | 'just_unit_fee' | 'just_fee_clock' | 'merchant_config'
>

/** Why this many minutes are too few; more than were counted are never refused. */
export function limitRefusal(order: Figures, minutes: string): string | false {
  const limit = Number.parseFloat(String(order.merchant_config?.minute_limit))
  return Number(order.just_fee_clock) - Number(minutes) > limit && `您只能修改${limit}分钟`
}

/** Halves go up, also where a double falls just short of them. */
const twoDecimals = (amount: number) => fromCents(Math.round(Number((amount * 100).toFixed(6))))

export function byMinutes(order: Figures, before: Settlement, minutes: string): Settlement {
  if (!isAmount(minutes) || limitRefusal(order, minutes)) return { ...before, minutes }
  // No ride costs more than its deposit: else no minutes within the limit would settle a long one.
  const fee = Math.min(Number(order.just_unit_fee) * Number(minutes), Number(order.pay_money))
  return { minutes, fee: twoDecimals(fee) }
}

export function byFee(order: Figures, before: Settlement, fee: string): Settlement {
  const unit = Number(order.just_unit_fee)
  if (!isAmount(fee) || !unit) return { ...before, fee }
  return { minutes: twoDecimals(Number(fee) / unit), fee }
}

export const refundOf = (order: Figures, { fee }: Settlement) =>
  fromCents(toCents(order.pay_money) - toCents(fee))

/** In order; the first text stops the settlement. */
export const settlementChecks = (order: Figures, { minutes, fee }: Settlement) => [
  !isAmount(minutes) && '请填写正确的使用时间',
  limitRefusal(order, minutes),
  !isAmount(fee) && '请填写正确的扣款',
  toCents(fee) > toCents(order.pay_money) && '扣款不能超过押金',
]

/** A field is open unless the shop has said otherwise. */
export const isLocked = (setting: unknown) => setting !== undefined && Number(setting) === 0

/** The steps of a return, as the line's `refund_status` names them. */
const APPROVED = 4
const SETTLED = 5
const stepOf = (order: RentalOrder) =>
  int(order.product.find(({ id }) => id === int(order.just_product_order_id))?.refund_status)

export const isApproved = (order: RentalOrder) => stepOf(order) === APPROVED

/** What staff can still do with a deposit that was paid. */
export function deskActions(order: RentalOrder) {
  if (!(Number(order.pay_money) > 0) || invoiceOf(order) || stepOf(order) === SETTLED) return []
  if ([-4, 0, 202].includes(int(order.order_status))) return []
  const settle = { code: 'settle', text: '结账', primary: true }
  return isOne(order.order_status) ? [{ code: 'repair', text: '保修处理' }, settle] : [settle]
}
