import { payCreate } from '@/api/common'
import { orderPay } from '@/api/shop'
import { loadDialog, modal, toast, useStack } from '@/kit'
import { type Bill, type PhonePayment, requestPayment } from '@/kit/device/payment'
import { delay } from './delay'
import { $http, HttpError, passOver } from './http'
import { goHome } from './links'
import { latePayments, type OrderGroup, type Payment, type PayWay } from './payment'
import { $mRouter } from './router'

// biome-ignore lint/suspicious/noExplicitAny: each payment app has a record of its own
type Config = any
type PhoneWay = [pay_type: number, trade_type: string, order: (config: Config) => PhonePayment]

const PHONE_WAYS: Record<Exclude<PayWay, 'balance'>, PhoneWay> = {
  weixin: [1, 'app', (config) => ({ provider: 'wxpay', orderInfo: JSON.stringify(config) })],
  ali: [2, 'app', (config) => ({ provider: 'alipay', orderInfo: config.config })],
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

/** Milliseconds: a payment app may know of the money before the platform does. */
const PATIENCE = [0, 1000, 2000, 4000]

async function hasArrived(isPaid: () => Promise<boolean>) {
  for (const wait of PATIENCE) {
    if (wait) await delay(wait)
    if (await isPaid().catch(passOver)) return true
  }
  await modal('付款结果还在确认中，请稍后查看，不要重复支付')
  return false
}

const running = new Set<string>()

/** Pays once, and reports as paid only what the platform has received. */
export async function pay(way: PayWay, payment: Payment): Promise<boolean> {
  const { group, received, route = '/pages/user/money/success', kind } = payment
  const data = JSON.stringify(payment.data)
  if (running.has(data)) return false
  running.add(data)
  const page = useStack().current.value
  loadDialog().catch(passOver)
  try {
    const before = await received()
    const isPaid = async () => (await received()) > before
    const isDone =
      way === 'balance'
        ? await payFromBalance({ order_group: group, data }, isPaid)
        : await payByPhone(PHONE_WAYS[way], { order_group: group, data }, isPaid)
    if (!isDone) return false
  } catch (failure) {
    // What the server refused was told.
    if (failure instanceof HttpError) return false
    throw failure
  } finally {
    running.delete(data)
  }
  const hasLeft = useStack().current.value !== page
  // The balance has no screen of its own that says so, and a friend sees no result page.
  if (way !== 'balance' || hasLeft || kind === 'peer_pay') toast('支付成功')
  if (hasLeft) latePayments.value++
  else if (kind === 'peer_pay') goHome()
  else $mRouter.redirectTo({ route })
  return true
}

type Request = { order_group: OrderGroup; data: string }

async function payFromBalance(request: Request, isPaid: () => Promise<boolean>) {
  try {
    await $http.post(orderPay, { ...request, trade_type: 'default', pay_type: 5 })
    return true
  } catch (failure) {
    if (!(failure instanceof HttpError && failure.isUnanswered)) throw failure
    // No word from the server: the money may be taken all the same.
    const isTaken = await hasArrived(isPaid)
    // The network's failure was told, and must not be the last word.
    if (isTaken) toast('支付成功')
    return isTaken
  }
}

async function payByPhone(
  [pay_type, trade_type, order]: PhoneWay,
  request: Request,
  isPaid: () => Promise<boolean>,
) {
  const { data } = await $http.post<{ config: Config }>(payCreate, {
    ...request,
    pay_type,
    trade_type,
  })
  try {
    const { code } = await requestPayment(order(data.config), cashier)
    return code === 0 && (await hasArrived(isPaid))
  } catch (failure) {
    // Nobody could say how it ended: the money may have gone all the same.
    if (failure instanceof HttpError && failure.isUnanswered) return hasArrived(isPaid)
    toast((failure as Error).message)
    return false
  }
}
