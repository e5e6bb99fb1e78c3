import { payCreate } from '@/api/common'
import { memberInfo, orderDetail, peerPayOrderDetail } from '@/api/member'
import { orderPayMapDetail } from '@/api/merchants'
import { orderPay } from '@/api/shop'
import { loadDialog, modal, toast, useStack } from '@/kit'
import { type Bill, type PhonePayment, requestPayment } from '@/kit/device/payment'
import { $http, HttpError } from './http'
import { $mRouter } from './router'
import type { UserInfo } from './store'
import { int } from './values'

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

/** 0 nothing of an order is paid, 1 its deposit, 2 everything. */
const paidPart = (status: unknown) => ({ 0: 0, [-4]: 0, 202: 1 })[int(status)] ?? 2

/** How much the platform has received for a thing, in a measure that every payment raises. */
async function received(group: OrderGroup, data: Record<string, unknown>): Promise<number> {
  const { order_id, out_trade_no } = data
  if (group === 'recharge' || group === 'memberCard') {
    const { account, member_card } = (await $http.get<UserInfo>(memberInfo)).data
    return Number(group === 'recharge' ? account?.accumulate_money : member_card?.end_time) || 0
  }
  const { data: order } = out_trade_no
    ? await $http.get<{ order_status: unknown }>(orderPayMapDetail, { out_trade_no })
    : await $http.get<{ order_status: unknown }>(
        group === 'orderPeer' ? peerPayOrderDetail : orderDetail,
        {
          id: order_id,
          order_id,
          simplify: 1,
        },
      )
  return paidPart(order.order_status)
}

/** Milliseconds: a payment app may know of the money before the platform does. */
const PATIENCE = [0, 1000, 2000, 4000]

async function hasArrived(isPaid: () => Promise<boolean>) {
  for (const wait of PATIENCE) {
    if (wait) await new Promise((done) => setTimeout(done, wait))
    if (await isPaid().catch(() => false)) return true
  }
  await modal('付款结果还在确认中，请稍后查看，不要重复支付')
  return false
}

const running = new Set<string>()

/** Pays once, and reports as paid only what the platform has received. */
export async function pay(
  way: PayWay,
  group: OrderGroup,
  data: string,
  route = '/pages/user/money/success',
  kind = '',
): Promise<boolean> {
  if (running.has(data)) return false
  running.add(data)
  const page = useStack().current.value
  loadDialog().catch(() => {})
  try {
    const before = await received(group, JSON.parse(data))
    const isPaid = async () => (await received(group, JSON.parse(data))) > before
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
  // Who has left the page meanwhile is only told.
  if (way !== 'balance' || useStack().current.value !== page) toast('支付成功')
  if (useStack().current.value !== page) return true
  if (kind === 'peer_pay') $mRouter.reLaunch({ route: '/pages/index/index' })
  else $mRouter.redirectTo({ route })
  return true
}

type Request = { order_group: OrderGroup; data: string }

async function payFromBalance(request: Request, isPaid: () => Promise<boolean>) {
  try {
    await $http.post(orderPay, { ...request, trade_type: 'default', pay_type: 5 })
    return true
  } catch (failure) {
    // No word from the server: the money may be taken all the same.
    if (failure instanceof HttpError && failure.isUnanswered) return hasArrived(isPaid)
    throw failure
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
