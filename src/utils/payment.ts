import { toast } from '@/kit'
import type { OrderGroup, PayWay } from './pay'

function offline() {
  toast('网络连接失败，请检查网络后重试')
  return false
}

/** Paying needs code of its own, which nobody waits for at start. */
const pay = (way: PayWay, group: OrderGroup, data: string, route?: string, kind?: string) =>
  import('./pay').then(
    (service) => service.pay(way, group, data, route || undefined, kind),
    offline,
  )

/**
 * Pays what `data` (JSON text) names and then opens `route`, or the home page when the kind is
 * "peer_pay". The server decides the amount. Each answers whether the money has arrived.
 */
export const $mPayment = {
  /** The fourth argument is a sign-in code that browser builds inside WeChat need. */
  weixinPay: (group: OrderGroup, data: string, route?: string, _code?: string, kind?: string) =>
    pay('weixin', group, data, route, kind),
  aliPay: (group: OrderGroup, data: string, route?: string, kind?: string) =>
    pay('ali', group, data, route, kind),
  byteDancePay: (group: OrderGroup, data: string, route?: string, kind?: string) =>
    pay('byteDance', group, data, route, kind),
  balancePay: (group: OrderGroup, data: string, route?: string, kind?: string) =>
    pay('balance', group, data, route, kind),
  /** Whether the app runs inside the WeChat browser, where Alipay cannot be opened. */
  isWechat: () => false,
}
