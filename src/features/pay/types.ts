import type { Order } from '@/features/order/types'
import type { Num } from '@/utils/values'

/** An order, or the payment record of a batch, as the payment pages read it. */
export interface PayOrder extends Order {
  contract_count?: Num
  /** 0: something else must be done before the payment */
  payable?: Num
  staff_id?: Num
  /** 1 vehicle hire, 2 rental bike */
  isfleet?: Num
  ref_text?: string
  /** Identifies the order in a friend's payment. */
  peer_pay_id?: number
  order_product_id?: number
}
