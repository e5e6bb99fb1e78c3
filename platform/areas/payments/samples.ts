/** A payment that was started with a payment provider. Money is in cents. */
export interface Payment {
  /** the id that the provider's page gets */
  id: string
  member_id: number
  /** 1 WeChat Pay, 2 Alipay, 7 ByteDance */
  pay_type: number
  title: string
  /** the amount for the provider, and the amount taken from the balance once that is paid */
  outside: number
  balance: number
  status: 'waiting' | 'paid' | 'cancelled' | 'failed'
  /** the pay group, and the `subject` of its bill */
  group: string
  subject: unknown
  created_at: number
}

/** A buyer's request that friends pay an order. */
export interface PeerPay {
  id: number
  order_id: number
  leave_word: string
}

export const payments = (): Payment[] => []
export const peerPays = (): PeerPay[] => []
