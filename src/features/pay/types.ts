import type { Order } from '@/features/order/types'
import type { Num } from '@/utils/values'

/** An order, or the pay record of a batch, as the pay pages read it. */
export interface PayOrder extends Order {
  contract_count?: Num
  /** 0 as long as something must come before the payment */
  payable?: Num
  staff_id?: Num
  /** 1 vehicle hire, 2 rental bike */
  isfleet?: Num
  ref_text?: string
  /** Identifies the order in a friend's payment. */
  peer_pay_id?: number
  order_product_id?: number
}
