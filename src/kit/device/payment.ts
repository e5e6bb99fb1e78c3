import { openLayer } from './layer'

/** The payment apps of a phone: WeChat Pay, Alipay and the ByteDance cashier. */
export type PayProvider = 'wxpay' | 'alipay' | 'toutiao'

export interface PhonePayment {
  provider: PayProvider
  /** The payment order exactly as the server sent it, as an object or a string. */
  orderInfo: unknown
  /** The service to request from the ByteDance cashier. */
  service?: string
}

export type PayResult = 'paid' | 'cancelled' | 'failed'

export interface Bill {
  title: string
  money: string
  status: PayResult | 'waiting'
}

/** The local platform's replacement for the payment apps. The user pays in a bottom sheet. */
export interface Cashier {
  read(id: string): Promise<Bill>
  settle(id: string, result: PayResult): Promise<Bill>
}

/** The local platform's orders name a payment of its cashier. A real Alipay order is not even JSON. */
function cashierPayment(orderInfo: unknown): string | undefined {
  try {
    return (typeof orderInfo === 'string' ? JSON.parse(orderInfo) : orderInfo)?.payment
  } catch {
    return undefined
  }
}

/**
 * Lets the user pay; this is where a provider's plugin is to be called. It resolves with the code 0
 * for a success, and rejects with a message for the user when nothing was paid. The ByteDance cashier
 * may also resolve with another code, which is no success.
 */
export async function requestPayment(
  { provider, orderInfo }: PhonePayment,
  cashier: Cashier,
): Promise<{ code: number }> {
  const id = cashierPayment(orderInfo)
  if (!id) throw new Error('此设备还不能使用这种支付方式')
  const told = await openLayer<PayResult>(
    () => import('./CashierSheet.vue'),
    { provider, id, cashier },
    true,
  )
  // The sheet was dismissed, but a payment that was already on its way still counts.
  const ended = told ?? (await cashier.settle(id, 'cancelled')).status
  if (ended === 'paid') return { code: 0 }
  if (ended === 'failed' && provider === 'toutiao') return { code: 1 }
  throw new Error('支付已取消')
}
