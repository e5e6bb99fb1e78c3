import type { Order } from '@/features/order/types'
import type { Num } from '@/utils/values'

/** An order, or all orders of one checkout, as the pay pages read it. */
export interface PayOrder extends Order {
  contract_count?: Num
  /** of a checkout: its orders, each of which has its own contract */
  orders?: { id: number; contract_count?: Num }[]
  /** 0 as long as something must come before the payment */
  payable?: Num
  staff_id?: Num
  /** 1 vehicle hire, 2 rental bike */
  isfleet?: Num
  ref_text?: string
  /** the call on friends that names the order to whoever pays for it */
  peer_pay_id?: number
  order_product_id?: number
}
