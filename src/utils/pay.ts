import { payCreate } from '@/api/common'
import { orderPay } from '@/api/shop'
import { confirm, loadDialog, modal, type rememberPage, toast } from '@/kit'
import { type Bill, type PhonePayment, requestPayment } from '@/kit/device/payment'
import { delay } from './delay'
import { $http, failureOf, isLost, passOver } from './http'
import { lateWrites } from './lateWrites'
import { goHome } from './links'
import { BALANCE, type OrderGroup, type Payment, type PayType, tryCheck } from './payment'
import { $mRouter } from './router'
import { isInDoubt, markSent } from './sentMarks'
import { rememberMember } from './store'

// biome-ignore lint/suspicious/noExplicitAny: each payment app has a record of its own
type Config = any
type PhoneWay = [trade_type: string, order: (config: Config) => PhonePayment]

const PHONE_WAYS: Record<Exclude<PayType, typeof BALANCE>, PhoneWay> = {
  1: ['app', (config) => ({ provider: 'wxpay', orderInfo: JSON.stringify(config) })],
  2: ['app', (config) => ({ provider: 'alipay', orderInfo: config?.config })],
  7: ['byte-dance', (config) => ({ provider: 'toutiao', service: '5', orderInfo: config })],
}

const cashier = {
  read: async (id: string) => (await $http.get<Bill>('/cashier/payment', { id })).data,
  settle: async (id: string, result: string) =>
    (await $http.post<Bill>('/cashier/settle', { id, result })).data,
}

type Request = { order_group: OrderGroup; data: string }
/**
 * How a payment ended: "paid" if the server says so, "reported" if only the payment app does. "lost"
 * means that no response came, so the money may have been taken.
 */
type Outcome = 'paid' | 'reported' | 'lost' | 'unpaid'

async function payFromBalance(request: Request): Promise<Outcome> {
  try {
    await $http.post(orderPay, { ...request, trade_type: 'default', pay_type: BALANCE })
    return 'paid'
  } catch (failure) {
    passOver(failure)
    if (!isLost(failure)) return 'unpaid'
    // The notice replaces the toast, which would advise a retry.
    failureOf(failure)
    return 'lost'
  }
}

async function payByPhone(payment: PhonePayment): Promise<Outcome> {
  try {
    const { code } = await requestPayment(payment, cashier)
    return code === 0 ? 'reported' : 'unpaid'
  } catch (failure) {
    if (isLost(failure)) return 'lost'
    toast((failure as Error).message)
    return 'unpaid'
  }
}

/** Milliseconds between checks. our choice: the server learns of a payment within their sum. */
const PAUSES = [1000, 2000]

/** Whether the server has the money. Undefined if its responses do not tell. */
async function isConfirmed({ isPaid }: Payment, isReported: boolean) {
  if (!isPaid) return undefined
  for (const pause of PAUSES) {
    const told = await tryCheck(isPaid)
    // Whoever has paid is told so at once, also on a poor connection.
    if (told ?? isReported) return told
    await delay(pause)
  }
  return tryCheck(isPaid)
}

/** The payment app takes this long to cover the button: milliseconds. */
const OPENING = 1000
/** our choice: after this many milliseconds the server knows whether an order was paid. */
const KNOWN_AFTER = 5 * 60_000

const NOT_CONFIRMED = '付款结果还在确认中，请稍后查看，不要重复支付'
const PAY_AGAIN = '上次付款可能已经成功，再次支付可能造成重复。'

/**
 * Pays once, and shows the outcome. Resolves once the server has answered. `page` is the one on which
 * the member has tapped.
 */
export async function pay(type: PayType, payment: Payment, page: ReturnType<typeof rememberPage>) {
  if (!page.isShown()) return toast('支付已取消')
  const { group: order_group, data, orders = [], details, isKnownDue, onUnpaid, kind } = payment
  const { route = '/pages/user/money/success' } = payment
  const request = { order_group, data: JSON.stringify({ ...data, ...details }) }
  const things = [data, ...orders.map((order_id) => ({ order_id }))].map(
    (ids) => `pay ${JSON.stringify(ids)}`,
  )
  // Nobody else learns of the payment.
  const isTheirs = rememberMember()
  loadDialog().catch(passOver)
  const since = isKnownDue ? Date.now() - KNOWN_AFTER : 0
  const wasInDoubt = things.some((thing) => isInDoubt(thing, since))
  if (wasInDoubt) {
    const isWanted = await confirm(PAY_AGAIN, { ok: '再次支付', isOwed: true })
    // The first payment may have been reported meanwhile, and its page has then given way.
    if (!isWanted || !page.isShown()) return
  }
  /** Due only once, so it stays in doubt longer than a top-up or a card, which may be wanted twice. */
  const isOrder = order_group.startsWith('order')
  let end = markSent(...things)

  /** Once the member sees the page again, it gives way. */
  async function leave() {
    if (!(await page.returned())) return
    if (kind === 'peer_pay') goHome()
    else $mRouter.redirectTo({ route })
  }

  const conclude = async (outcome: Outcome) => {
    if (!isTheirs()) return
    if (outcome === 'unpaid') {
      // The order's earlier payment may still have been made.
      if (!isOrder || !wasInDoubt) end()
      onUnpaid?.()
      return
    }
    // Whoever has paid must not find the button again while the server is asked, nor reach it
    // another way and pay twice.
    if (outcome !== 'lost') leave()
    // The time that the member has spent in the payment app does not count.
    end = markSent(...things)
    const told = outcome === 'paid' || (await isConfirmed(payment, outcome === 'reported'))
    if (!isTheirs()) return
    if (!(told ?? outcome === 'reported')) {
      modal(NOT_CONFIRMED).catch(passOver)
      return
    }
    // After a plain balance payment the success route says so itself.
    if (outcome !== 'paid' || !page.isShown() || kind === 'peer_pay') toast('支付成功')
    // The page in view may have been loaded before the money arrived.
    if (outcome !== 'paid') lateWrites.value++
    if (outcome === 'lost') leave()
    // Until the server knows of the payment, its lists offer to pay the order again.
    if (told || !isOrder) page.returned().then(end)
  }

  if (type === BALANCE) return conclude(await payFromBalance(request))
  const [trade_type, order] = PHONE_WAYS[type]
  // This request moves no money, so it is safe to send again after any failure.
  const created = await $http
    .post<{ config?: Config } | null>(payCreate, { ...request, pay_type: type, trade_type })
    .catch(passOver)
  if (!created || !page.isShown()) return conclude('unpaid')
  // The payment app may never report back, so the page does not wait for it, and the mark stays.
  payByPhone(order(created.data?.config)).then(conclude).catch(passOver)
  await delay(OPENING)
}
