import type { Code, Order } from '@/features/order/types'

/** An order, or all orders of one checkout, as the pay pages read it. */
export interface PayOrder extends Order {
  /** 0 while the first payment is due */
  pay_status?: Code
  contract_count?: Code
  /** 0 as long as something must come before the payment */
  payable?: Code
  staff_id?: Code
  /** 1 vehicle hire, 2 rental bike */
  isfleet?: Code
  ref_text?: string
  /** the call on friends that names the order to whoever pays for it */
  peer_pay_id?: number
  order_product_id?: number
}
