import { payCreate } from '@/api/common'
import { orderPay } from '@/api/shop'
import { confirm, loadDialog, modal, rememberPage, toast } from '@/kit'
import { type Bill, type PhonePayment, requestPayment } from '@/kit/device/payment'
import { delay } from './delay'
import { $http, failureOf, isLost, passOver } from './http'
import { lateWrites } from './lateWrites'
import { goHome } from './links'
import { type OrderGroup, type Payment, type PayWay, tryCheck } from './payment'
import { $mRouter } from './router'
import { isInDoubt, markSent } from './sentMarks'
import { rememberMember } from './store'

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
    if (!isOnline || !isLost(failure)) return 'unpaid'
    // The notice replaces the toast, which would advise a retry.
    failureOf(failure)
    return 'lost'
  }
}

async function payByPhone(payment: PhonePayment): Promise<Outcome> {
  try {
    const { code } = await requestPayment(payment, cashier)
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

/** The payment app takes this long to cover the button: milliseconds. */
const OPENING = 1000

const NOT_CONFIRMED = '付款结果还在确认中，请稍后查看，不要重复支付'
const PAY_AGAIN = '上次付款可能已经成功，再次支付可能造成重复。'

/** Pays once. Resolves once the server has answered, to whether it accepted the payment. */
export async function pay(way: PayWay, payment: Payment): Promise<boolean> {
  const request = { order_group: payment.group, data: JSON.stringify(payment.data) }
  const write = `pay ${request.data}`
  const page = rememberPage()
  const isTheirs = rememberMember()
  loadDialog().catch(passOver)
  if (isInDoubt(write) && !(await confirm(PAY_AGAIN, { ok: '再次支付' }))) return false

  if (way === 'balance') {
    const unmark = markSent(write)
    const outcome = await payFromBalance(request)
    return conclude(payment, outcome, { page, isTheirs, unmark, isCertain: outcome === 'paid' })
  }
  const [pay_type, trade_type, order] = PHONE_WAYS[way]
  // This request moves no money, so it is safe to send again after any failure.
  const created = await $http
    .post<{ config?: Config } | null>(payCreate, { ...request, pay_type, trade_type })
    .catch(passOver)
  if (!created || !page.isShown()) {
    payment.onUnpaid?.()
    return false
  }
  const unmark = markSent(write)
  // The payment app may never report back, so the page does not wait for it.
  payByPhone(order(created.data?.config))
    .then((outcome) => conclude(payment, outcome, { page, isTheirs, unmark, isCertain: false }))
    .catch(passOver)
  await delay(OPENING)
  return true
}

interface Attempt {
  /** The page that took the money. */
  page: ReturnType<typeof rememberPage>
  /** The member who pays is still signed in. Nobody else learns of the payment. */
  isTheirs: () => boolean
  /** Lets the same thing be paid again without a question. */
  unmark: (isPaid: boolean) => void
  /** The server itself has reported the success. */
  isCertain: boolean
}

/** Shows how a payment ended. Resolves to whether it succeeded, after which its page gives way. */
async function conclude(payment: Payment, outcome: Outcome, attempt: Attempt) {
  const { page, isTheirs, unmark, isCertain } = attempt
  if (!isTheirs()) return false
  if (outcome === 'unpaid') {
    unmark(false)
    payment.onUnpaid?.()
    return false
  }
  const { route = '/pages/user/money/success', kind } = payment
  const hasArrived = isCertain || (await isConfirmed(payment, outcome === 'paid'))
  if (!isTheirs()) return false
  if (hasArrived) {
    unmark(true)
    // After a plain balance payment the success route says so itself.
    if (!isCertain || !page.isShown() || kind === 'peer_pay') toast('支付成功')
  } else {
    modal(NOT_CONFIRMED).catch(passOver)
    if (outcome === 'lost') return false
  }
  // The page in view was loaded before the payment.
  if (!page.isShown()) lateWrites.value++
  if (!(await page.returned())) return true
  if (kind === 'peer_pay') goHome()
  else $mRouter.redirectTo({ route })
  return true
}
