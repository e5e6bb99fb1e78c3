import { openLayer } from './layer'

/** The payment apps of a phone: WeChat Pay, Alipay and the ByteDance cashier. */
export type PayProvider = 'wxpay' | 'alipay' | 'toutiao'

export interface PhonePayment {
  provider: PayProvider
  /** the payment order as the server wrote it for this app: a record or a text */
  orderInfo: unknown
  /** which of its services the ByteDance cashier is asked for */
  service?: string
}

export type PayResult = 'paid' | 'cancelled' | 'failed'

export interface Bill {
  title: string
  money: string
  status: PayResult | 'waiting'
}

/** Takes the place of those apps on a device that has none of them: the user pays on a small sheet. */
export interface Cashier {
  read(id: string): Promise<Bill>
  settle(id: string, result: PayResult): Promise<Bill>
}

/**
 * Lets the user pay. Fails with a message when nothing was paid; of the ByteDance cashier's answers
 * only the code 0 means that it was.
 */
export async function requestPayment(
  { provider, orderInfo }: PhonePayment,
  cashier: Cashier,
): Promise<{ code: number }> {
  const order = typeof orderInfo === 'string' ? JSON.parse(orderInfo) : orderInfo
  const id = order?.payment
  if (!id) throw new Error('此设备还不能使用这种支付方式')
  const told = await openLayer<PayResult>(
    () => import('./CashierSheet.vue'),
    { provider, id, cashier },
    true,
  ).answer
  // Closed without an answer: a payment that was just on its way counts all the same.
  const ended = told ?? (await cashier.settle(id, 'cancelled')).status
  if (ended === 'paid') return { code: 0 }
  if (ended === 'failed' && provider === 'toutiao') return { code: 1 }
  throw new Error('支付已取消')
}
