/*
 * Turns a rental into labelled rows: its times and repair for the rider, and the facts and fees of
 * an order. A row whose time or id is not above 0 becomes `false` and keeps its place in the list.
 */
import { type Facts, money } from '@/components/fact-rows/fact'
import { marketingRow } from '@/features/order/rows'
import { formatDate, formatMoney, int } from '@/utils'
import type { RentalLine, RentalOrder } from './types'

const timeRow = (label: string, time: unknown) =>
  int(time) > 0 && { label, value: formatDate(time) }

/** The details of the rider's own rental. */
export const rideRows = ({ order, refund_status_time, repair_time }: RentalLine): Facts => [
  timeRow('付款时间：', order?.pay_time),
  timeRow('还车申请时间：', refund_status_time),
  timeRow('报修时间：', order?.consign_time),
  int(repair_time) > 0 && {
    label: '维修时长：',
    value: `${int(order?.consign_time_adjust)}分钟(维修完成)`,
  },
]

export const rentalFacts = (order: RentalOrder): Facts => [
  int(order.brand2_id) > 0 && { label: '收车点位', value: order.brands?.[order.brand2_id] },
  timeRow('付款时间', order.pay_time),
  timeRow('报修时间', order.consign_time),
  timeRow('完成维修', order.repair_done),
  int(order.repair_done) > 0 && {
    label: '维修时长',
    value: `${int(order.consign_time_adjust)}分钟`,
  },
]

export function rentalFees(order: RentalOrder): Facts {
  // The fallback applies if the original price is missing, empty or the number 0, but not for the
  // string "0", which is truthy.
  const deposit = [
    money('押金', order.product_original_money || order.product_money),
    ...(order.marketingDetail ?? []).map((entry) => marketingRow(entry, '扣款')),
  ]
  if (int(order.order_status) === 0) return deposit
  // Only a value that parses to 0 pauses the amounts. A missing `is_calc` parses to NaN, which
  // differs from 0, so the amounts are shown.
  const runs = Number.parseInt(String(order.is_calc), 10) !== 0
  const counted = (amount: unknown) => (runs ? formatMoney(amount) : '暂停计费...')
  return [
    ...deposit,
    money('实付金额', order.pay_money),
    { label: '扣款', value: counted(order.just_fee) },
    { label: '使用时间', value: runs ? `${Number(order.just_fee_clock)}分钟` : '暂停计时...' },
    { label: '退款金额', value: counted(order.calc_refund_money), accent: true },
  ]
}
