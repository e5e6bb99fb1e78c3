import { rememberPage, toast } from '@/kit'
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

/** The codes of WeChat Pay, Alipay, the balance and the ByteDance cashier. */
export type PayType = 1 | 2 | 5 | 7
export const BALANCE = 5

export interface Payment {
  group: OrderGroup
  /** The ids of what is paid. A top-up has none. */
  data: object
  /** The ids of a batch's orders, which the member can also pay one by one. */
  orders?: string[]
  /** What the member has chosen for it, such as a card's duration. The server decides the amount. */
  details?: object
  /**
   * The page asks the server before each payment whether it is still due. After a payment that the
   * server has not confirmed, the member is then asked only for as long as it may not know of it.
   */
  isKnownDue?: boolean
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

const offline = () => toast('网络连接失败，请检查网络后重试')

/** Pays in the chosen way. The code for it is loaded on first use, so that it does not slow down the start. */
function pay(type: PayType, payment: Payment): Promise<void> {
  // The member may leave the page before the code has loaded.
  const page = rememberPage()
  return import('./pay').then((service) => service.pay(type, payment, page), offline)
}
const by = (type: PayType) => (payment: Payment) => pay(type, payment)

/**
 * Each function pays once, shows the outcome and opens the success route. It resolves once the server
 * has answered: a payment app reports later, or never.
 */
export const $mPayment = {
  pay,
  weixinPay: by(1),
  aliPay: by(2),
  balancePay: by(BALANCE),
  byteDancePay: by(7),
  /** Whether the app runs inside the WeChat browser, where Alipay cannot be opened. */
  isWechat: () => false,
}
