import { invoiceOf } from '@/features/order/rules'
import { fromCents, int, isAmount, isOne, sameId, toCents } from '@/utils'
import type { RentalOrder } from './types'

/**
 * The amounts of a settlement. Staff enter the minutes or the fee, and the other amounts follow.
 */
export interface Settlement {
  minutes: string
  fee: string
  refund: string
}

type Figures = Pick<
  RentalOrder,
  | 'pay_money'
  | 'just_unit_fee'
  | 'just_fee'
  | 'just_fee_clock'
  | 'calc_refund_money'
  | 'merchant_config'
>

/**
 * Why staff cannot reduce the minutes this much, or false if they can. More minutes are always
 * allowed.
 */
export function limitRefusal(order: Figures, minutes: string): string | false {
  const limit = Number.parseFloat(String(order.merchant_config?.minute_limit))
  return Number(order.just_fee_clock) - Number(minutes) > limit && `您只能修改${limit}分钟`
}

const twoDecimals = (amount: number) => fromCents(toCents(amount))

/** our choice: a fee above the deposit is sent with a refund of 0, never a negative one */
const refundAfter = (order: Figures, fee: string) =>
  fromCents(Math.max(0, toCents(order.pay_money) - toCents(fee)))

/** The amounts calculated by the server, with which the form opens. */
export const asCounted = ({
  just_fee_clock,
  just_fee,
  calc_refund_money,
}: Figures): Settlement => ({
  minutes: String(just_fee_clock ?? ''),
  fee: String(just_fee ?? ''),
  refund: fromCents(Math.max(0, toCents(calc_refund_money))),
})

export function byMinutes(order: Figures, before: Settlement, minutes: string): Settlement {
  if (!isAmount(minutes) || limitRefusal(order, minutes)) return { ...before, minutes }
  // The fee cannot be higher than the deposit.
  const fee = twoDecimals(
    Math.min(Number(order.just_unit_fee) * Number(minutes), Number(order.pay_money)),
  )
  return { minutes, fee, refund: refundAfter(order, fee) }
}

export function byFee(order: Figures, before: Settlement, fee: string): Settlement {
  if (!isAmount(fee)) return { ...before, fee }
  const unit = Number(order.just_unit_fee)
  // If a long ride uses up the deposit, its fee is capped, so the minutes must not be reduced to
  // match it.
  const least = toCents(fee) >= toCents(order.pay_money) ? Number(order.just_fee_clock) : 0
  const minutes = unit ? twoDecimals(Math.max(Number(fee) / unit, least)) : before.minutes
  return { minutes, fee, refund: refundAfter(order, fee) }
}

/**
 * The checks in their order. The first message stops the settlement. Only the server's own fee may
 * exceed the deposit.
 */
export const settlementChecks = (order: Figures, { minutes, fee }: Settlement) => [
  !(minutes.trim() && Number(minutes) >= 0) && '请填写正确的使用时间',
  limitRefusal(order, minutes),
  !isAmount(fee) && fee !== String(order.just_fee) && '请填写正确的扣款',
  toCents(fee) > Math.max(toCents(order.pay_money), toCents(order.just_fee)) && '扣款不能超过押金',
]

/** Whether a field is read-only. The shop must have set it to 0. */
export const isLocked = (setting: unknown) => setting !== undefined && Number(setting) === 0

// our choice: the line's `refund_status` once the return is approved, and once it is settled
const APPROVED = 4
const SETTLED = 5
const stepOf = (order: RentalOrder) =>
  int(order.product.find(({ id }) => sameId(id, order.just_product_order_id))?.refund_status)

export const isApproved = (order: RentalOrder) => stepOf(order) === APPROVED
/** Whether a rental is settled, which is when its return point is stored. */
export const isSettled = (order: RentalOrder) =>
  stepOf(order) === SETTLED || int(order.brand2_id) > 0

/** The actions that staff can still take for a paid deposit. */
export function deskActions(order: RentalOrder) {
  if (!(Number(order.pay_money) > 0) || invoiceOf(order) || isSettled(order)) return []
  if ([-4, 0, 202].includes(int(order.order_status))) return []
  const settle = { code: 'settle', text: '结账', primary: true }
  return isOne(order.order_status) ? [{ code: 'repair', text: '保修处理' }, settle] : [settle]
}
