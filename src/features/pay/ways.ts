import { $mPayment, int, isOne, sameId, toCents } from '@/utils'
import { BALANCE, type PayType } from '@/utils/payment'
import type { PayOrder } from './types'

/** The names of the site settings that enable the payment methods. */
export const PAY_SETTINGS = 'order_balance_pay,order_wechat_pay,order_ali_pay,order_bytedance_pay'

export interface PayRow {
  code: PayType
  title: string
  note: string
  icon: string
  color: string
}

/** Settings that enable every method, for pages that ignore those for orders. */
export const EVERY_WAY = { order_wechat_pay: '1', order_ali_pay: '1', order_balance_pay: '1' }

/** The methods that the settings enable. With `balance` false, the balance is left out. */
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

/** The initially selected method: `usual` if it is available, otherwise the first one. */
export const firstWay = (rows: PayRow[], usual: PayType) =>
  rows.find(({ code }) => code === usual)?.code ?? rows[0]?.code

/** The usual method for an order: the balance if it covers the amount, otherwise WeChat Pay. */
export const usualWay = (money: unknown, balance: unknown): PayType =>
  toCents(balance) >= toCents(money) ? BALANCE : 1

/** The amount that is due for an order: the first payment, or the rest. */
export function dueMoney({ pay_status, pay_money, final_payment_money }: PayOrder): string {
  const isFirst = int(pay_status) === 0
  return !isFirst && Number(final_payment_money) > 0 ? final_payment_money : pay_money
}

/** Whether the server says that nothing was paid. If the record has no status, this is false. */
export const isUnpaid = ({ order_status }: Partial<PayOrder>) =>
  sameId(order_status, 0) || sameId(order_status, -4)

/**
 * Whether an order has received a payment since `before`. After a partial payment the status may
 * still be 202, so the status alone is not enough. Returns undefined if it is unclear.
 */
export function hasReceived(before: PayOrder, now: PayOrder): boolean | undefined {
  if (isUnpaid(now)) return false
  const hasMoved = int(now.order_status) > 0 && int(now.order_status) !== int(before.order_status)
  const rest = now.final_payment_money ?? before.final_payment_money
  const isLessDue = toCents(rest) < toCents(before.final_payment_money)
  return hasMoved || int(now.pay_status) > int(before.pay_status) || isLessDue || undefined
}

/** The balance can be combined with another method only if it does not cover the whole amount. */
export const mayUnite = (money: unknown, balance: unknown) =>
  Number(balance) > 0 && Number(money) > Number(balance)

/**
 * Why no payment is due, or an empty string if one is. our choice: only the statuses 0 and 202 mean
 * that money is due.
 */
export function settledText({ order_status }: PayOrder): string {
  if ([0, 202].includes(int(order_status))) return ''
  return int(order_status) === -4 ? '订单已关闭' : '订单已支付'
}
