/*
 * Builds receipts for bookings. `receiptFor` fills the fields that follow from a booking, a sum
 * and a payment method. `eventReceipts` calls it for up to two payments per sample order, a
 * deposit and a balance, and adds the id, staff and dates. The number of receipts in `others` sets
 * where the new ids start.
 */
import { money, toCents } from '../../amounts'
import { dayOf, now } from '../../core'
import type { Plan } from '../bookings/plan'
import { plans } from '../bookings/samples'
import type { Sheet } from '../stock/samples'

/** The payment methods that staff can choose for a receipt. */
export const payType = [
  { value: 1, name: '微信' },
  { value: 2, name: '支付宝' },
  { value: 3, name: '现金' },
  { value: 4, name: '银行转账' },
  { value: 5, name: '刷卡' },
]

/** A receipt with the details of its booking. */
export const receiptFor = (plan: Plan, cents: number, kind?: (typeof payType)[number]) => ({
  merchant_id: plan.merchant_id,
  plan_id: plan.root_id,
  mode: 1 as const,
  type: 20,
  money: money(cents),
  name: `${plan.member_name} ${plan.member2_name}`.trim(),
  date: dayOf(plan.date_time),
  location: plan.location,
  pay_type: String(kind?.value ?? ''),
  pay_type_name: kind?.name ?? '',
  list: [],
})

/** Receipts that, together with `others`, add up to the paid sums of the sample orders. */
export function eventReceipts(others: Sheet[]): Sheet[] {
  const orders = plans().filter(({ mode, copy_to }) => mode === 2 && !copy_to)
  const payments = orders.flatMap((plan) => {
    const known = others.find(({ plan_id, mode }) => plan_id === plan.root_id && mode === 1)
    // What `others` already covers is taken off first, so that the sums are not counted twice.
    const open = toCents(plan.paid) - toCents(known?.money ?? 0)
    // The deposit is a fifth of the price, or less if less is open. With a price of 50000 and
    // 30000 paid, it is 10000 and the balance 20000.
    const deposit = Math.min(open, toCents(plan.money) / 5)
    return [
      { plan, cents: deposit, remark: '定金', at: plan.create_at },
      { plan, cents: open - deposit, remark: '尾款', at: plan.date_time + 21 * 3600 },
    ].filter(({ cents }) => cents > 0)
  })
  // Sorting comes before numbering, so ids and the rotation of payment methods follow the payment
  // times.
  return payments
    .sort((a, b) => a.at - b.at)
    .map(({ plan, cents, remark, at }, turn) => {
      // Signed ten minutes after the payment, but not later than now.
      const owner = { name: '周志强', at: Math.min(at + 600, now()) }
      return {
        ...receiptFor(plan, cents, payType[turn % payType.length]),
        id: others.length + turn + 1,
        member_id: 4,
        remark,
        create_date: dayOf(at),
        made: { name: '吴婷', at },
        steps: { sign: owner, manage: owner },
      }
    })
}
