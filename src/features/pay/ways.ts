import { $mPayment, int, isOne } from '@/utils'
import type { PayType } from '@/utils/payment'
import type { PayOrder } from './types'

export const BALANCE = 5
/** The site's settings that switch the ways on. */
export const PAY_SETTINGS = 'order_balance_pay,order_wechat_pay,order_ali_pay,order_bytedance_pay'

export interface PayRow {
  code: PayType
  title: string
  note: string
  icon: string
  color: string
}

/** The ways that the site has switched on. Who pays by a code of the staff has no use of a balance. */
export function payRows(settings: Record<string, unknown>, balance: string | false): PayRow[] {
  const rows: (PayRow | false)[] = [
    isOne(settings.order_wechat_pay) && {
      code: 1,
      title: '微信支付',
      note: '推荐使用微信支付',
      icon: 'i-tabler-brand-wechat',
      color: '#07a35a',
    },
    isOne(settings.order_ali_pay) &&
      !$mPayment.isWechat() && {
        code: 2,
        title: '支付宝支付',
        note: '推荐使用支付宝支付',
        icon: 'i-tabler-brand-alipay',
        color: '#1677ff',
      },
    balance !== false &&
      settings.order_balance_pay === '1' && {
        code: BALANCE,
        title: '预存款支付',
        note: `可用余额 ${balance}`,
        icon: 'i-tabler-wallet',
        color: '#f0883a',
      },
  ]
  return rows.filter((row): row is PayRow => !!row)
}

/** The way that holds before anything was tapped: never one that is not shown. */
export const firstWay = (rows: PayRow[], usual: PayType) =>
  rows.find(({ code }) => code === usual)?.code ?? rows[0]?.code

/** What is due of an order: the first payment, or the rest of it. */
export function dueMoney({ pay_status, pay_money, final_payment_money }: PayOrder): string {
  const isFirst = int(pay_status) === 0
  return !isFirst && Number(final_payment_money) > 0 ? final_payment_money : pay_money
}

/** How much of an order the platform has received: 0 nothing, 1 its deposit, 2 everything. */
export const paidPart = ({ order_status }: PayOrder) =>
  ({ 0: 0, [-4]: 0, 202: 1 })[int(order_status)] ?? 2

/** The balance can be mixed with another way only where it does not do alone. */
export const mayUnite = (money: unknown, balance: unknown) =>
  Number(balance) > 0 && Number(money) > Number(balance)

/** Why nothing is due any more; nothing for an order that waits for its money. */
export function settledText({ order_status }: PayOrder): string {
  if ([0, 202].includes(int(order_status))) return ''
  return int(order_status) === -4 ? '订单已关闭' : '订单已支付'
}
