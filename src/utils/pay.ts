import { payCreate } from '@/api/common'
import { orderPay } from '@/api/shop'
import { confirm, loadDialog, modal, toast, useStack } from '@/kit'
import { type Bill, type PhonePayment, requestPayment } from '@/kit/device/payment'
import { delay } from './delay'
import { $http, isLost, passOver } from './http'
import { goHome } from './links'
import { latePayments, type OrderGroup, type Payment, type PayWay, tryCheck } from './payment'
import { $mRouter } from './router'
import { $mStore } from './store'

// biome-ignore lint/suspicious/noExplicitAny: each payment app has a record of its own
type Config = any
type PhoneWay = [pay_type: number, trade_type: string, order: (config: Config) => PhonePayment]

const PHONE_WAYS: Record<Exclude<PayWay, 'balance'>, PhoneWay> = {
  weixin: [1, 'app', (config) => ({ provider: 'wxpay', orderInfo: JSON.stringify(config) })],
  ali: [2, 'app', (config) => ({ provider: 'alipay', orderInfo: config?.config })],
  byteDance: [
    7,
    'byte-dance',
    (config) => ({ provider: 'toutiao', service: '5', orderInfo: config }),
  ],
}

const cashier = {
  read: async (id: string) => (await $http.get<Bill>('/cashier/payment', { id })).data,
  settle: async (id: string, result: string) =>
    (await $http.post<Bill>('/cashier/settle', { id, result })).data,
}

type Request = { order_group: OrderGroup; data: string }
/** How a payment ended. "lost" means that no response came, so the money may have been taken. */
type Outcome = 'paid' | 'unpaid' | 'lost'

async function payFromBalance(request: Request): Promise<Outcome> {
  // A request that is sent while the device is offline cannot have arrived.
  const isOnline = navigator.onLine
  try {
    await $http.post(orderPay, { ...request, trade_type: 'default', pay_type: 5 })
    return 'paid'
  } catch (failure) {
    passOver(failure)
    return isOnline && isLost(failure) ? 'lost' : 'unpaid'
  }
}

async function payByPhone(way: PhoneWay, request: Request): Promise<Outcome> {
  const [pay_type, trade_type, order] = way
  // This request moves no money, so it is safe to send again after any failure.
  const created = await $http
    .post<{ config?: Config } | null>(payCreate, { ...request, pay_type, trade_type })
    .catch(passOver)
  if (!created) return 'unpaid'
  try {
    const { code } = await requestPayment(order(created.data?.config), cashier)
    return code === 0 ? 'paid' : 'unpaid'
  } catch (failure) {
    if (isLost(failure)) return 'lost'
    toast((failure as Error).message)
    return 'unpaid'
  }
}

/** Milliseconds between checks. our choice: the server learns of a payment within their sum. */
const PAUSES = [1000, 2000]

/** Whether the server confirms the payment. If its response does not tell, `assumed` holds. */
async function isConfirmed({ isPaid }: Payment, assumed: boolean) {
  if (!isPaid) return assumed
  for (const pause of PAUSES) {
    if ((await tryCheck(isPaid)) ?? assumed) return true
    await delay(pause)
  }
  return (await tryCheck(isPaid)) ?? assumed
}

const NOT_CONFIRMED = '付款结果还在确认中，请稍后查看，不要重复支付'
const PAY_AGAIN = '上次付款可能已经成功，再次支付可能造成重复。'

const running = new Set<string>()
/** Payments that may have gone through. The member is asked before paying the same thing again. */
const unconfirmed = new Set<string>()

/** Pays once. Resolves to true if the payment succeeded and its page gave way to the success route. */
export async function pay(way: PayWay, payment: Payment): Promise<boolean> {
  const request = { order_group: payment.group, data: JSON.stringify(payment.data) }
  const key = `${$mStore.accessToken} ${request.data}`
  if (running.has(key)) return false
  running.add(key)
  const page = useStack().current.value
  loadDialog().catch(passOver)
  try {
    if (unconfirmed.has(key) && !(await confirm(PAY_AGAIN, { ok: '再次支付' }))) return false
    const outcome = await (way === 'balance'
      ? payFromBalance(request)
      : payByPhone(PHONE_WAYS[way], request))
    if (outcome === 'unpaid') return false

    // The server itself has reported the success of a balance payment.
    const isCertain = way === 'balance' && outcome === 'paid'
    const hasArrived = isCertain || (await isConfirmed(payment, outcome === 'paid'))
    const isSuccess = hasArrived || outcome === 'paid'
    const hasLeft = useStack().current.value !== page
    if (isSuccess) leave(payment, hasLeft)

    if (hasArrived) {
      unconfirmed.delete(key)
      // After a plain balance payment the success route says so itself.
      if (!isCertain || hasLeft || payment.kind === 'peer_pay') toast('支付成功')
    } else {
      unconfirmed.add(key)
      modal(NOT_CONFIRMED).catch(passOver)
    }
    return isSuccess
  } finally {
    running.delete(key)
  }
}

function leave({ route = '/pages/user/money/success', kind }: Payment, hasLeft: boolean) {
  if (hasLeft) latePayments.value++
  else if (kind === 'peer_pay') goHome()
  else $mRouter.redirectTo({ route })
}
