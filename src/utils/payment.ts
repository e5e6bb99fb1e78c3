import { toast } from '@/kit'
import { passOver } from './http'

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
  /** Identifies what is paid. The server decides the amount. */
  data: object
  /**
   * Asks the server afterwards whether it has the money: true for yes, false only if it says that it
   * has not, undefined if its response does not tell. Use `$http.quiet`; a failure counts as undefined.
   */
  isPaid?: () => Promise<boolean | undefined>
  /** Runs when nothing was paid: somebody else may have paid or closed the order. */
  onUnpaid?: () => unknown
  /** The page that replaces the current one after a success. The default is the pay result. */
  route?: string
  /** "peer_pay" ends on the home page instead. */
  kind?: string
}

/** Milliseconds that a payment waits for a check. */
const CHECK_TIME = 3000

/** Runs a check that must never hinder a payment: if it fails or is slow, the result is undefined. */
export function tryCheck<T>(check?: () => Promise<T>): Promise<T | undefined> {
  return new Promise((resolve) => {
    const timer = setTimeout(() => resolve(undefined), CHECK_TIME)
    Promise.resolve(check?.())
      .catch(passOver)
      .then(resolve)
      .finally(() => clearTimeout(timer))
  })
}

function offline() {
  toast('网络连接失败，请检查网络后重试')
  return false
}

/** The payment code is loaded on first use, so that it does not slow down the start. */
const by = (way: PayWay) => (payment: Payment) =>
  import('./pay').then((service) => service.pay(way, payment), offline)

const BY_TYPE = { 1: 'weixinPay', 2: 'aliPay', 5: 'balancePay', 7: 'byteDancePay' } as const

/** A way of paying by its code. */
export type PayType = keyof typeof BY_TYPE

/**
 * Each function pays once, shows the outcome and opens the success route. It resolves once the server
 * has answered, to whether it accepted: a payment app reports later, or never.
 */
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
