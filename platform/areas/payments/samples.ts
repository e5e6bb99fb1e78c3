/** A payment that was begun at an outside way of paying. Money is in cents. */
export interface Payment {
  /** names it to the cashier */
  id: string
  member_id: number
  /** 1 WeChat Pay, 2 Alipay, 7 ByteDance */
  pay_type: number
  title: string
  /** to pay outside, and to take from the balance in the same moment */
  outside: number
  balance: number
  status: 'waiting' | 'paid' | 'cancelled' | 'failed'
  /** the pay group, and what its bill named */
  group: string
  subject: unknown
  created_at: number
}

/** A buyer's call on friends to pay an order. */
export interface PeerPay {
  id: number
  order_id: number
  leave_word: string
}

export const payments = (): Payment[] => []
export const peerPays = (): PeerPay[] => []
