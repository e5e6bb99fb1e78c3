import { ref } from 'vue'
import { toast } from '@/kit'

/**
 * What is paid: an order, the orders of one checkout, both also with the balance first ("Unite"),
 * a friend's order, a top-up of the balance, a membership card.
 */
export type OrderGroup =
  | 'order'
  | 'orderBatch'
  | 'orderUnite'
  | 'orderUniteBatch'
  | 'orderPeer'
  | 'recharge'
  | 'memberCard'

export type PayWay = 'weixin' | 'ali' | 'byteDance' | 'balance'

export interface Payment {
  group: OrderGroup
  /** names what is paid; the server decides the amount */
  data: object
  /**
   * Asks the platform for a figure that this payment raises. It is asked before and after: the word
   * of a payment app proves nothing, and an answer may be lost.
   */
  received: () => Promise<number>
  /** takes the page's place afterwards; the pay result unless named */
  route?: string
  /** "peer_pay" ends on the home page instead */
  kind?: string
}

/** Counts the payments that ended after their page was left: the page in view may be out of date. */
export const latePayments = ref(0)

function offline() {
  toast('网络连接失败，请检查网络后重试')
  return false
}

/** Paying needs code of its own, which nobody waits for at start. */
const by = (way: PayWay) => (payment: Payment) =>
  import('./pay').then((service) => service.pay(way, payment), offline)

const BY_TYPE = { 1: 'weixinPay', 2: 'aliPay', 5: 'balancePay', 7: 'byteDancePay' } as const

/** A way of paying by its code. */
export type PayType = keyof typeof BY_TYPE

/** Each way pays once, tells how it went, leads on, and answers whether the money has arrived. */
export const $mPayment = {
  weixinPay: by('weixin'),
  aliPay: by('ali'),
  byteDancePay: by('byteDance'),
  balancePay: by('balance'),
  /** Pays in the way that the member has chosen. */
  pay: (type: PayType, payment: Payment): Promise<boolean> => $mPayment[BY_TYPE[type]](payment),
  /** Whether the app runs inside the WeChat browser, where Alipay cannot be opened. */
  isWechat: () => false,
}
