import type { Num } from '@/utils/values'
/**
 * An order in the responses for members, merchants and staff. Times are Unix seconds, or "0" for
 * none.
 */
export interface Order {
  id: number
  order_sn: string
  /** 0 unpaid, 202 a further payment is due, 1 paid, 2 shipped, 3 received, 4 completed, -4 closed */
  order_status: Num
  /** the server's own text for the status */
  status_text?: string
  /** 1 carrier, 2 pickup, 3 cash on delivery, 4 local delivery, 5 none */
  shipping_type: Num
  shipping_explain: string
  payment_explain: string
  product_original_money: string
  product_money: string
  shipping_money: string
  tax_money: string
  /** the points spent on the order, and the discount that they gave */
  point: number
  point_money: string
  fleet_over_money: string
  /** 1: vehicle hire, 2: a rental bike */
  isfleet?: Num
  pay_money: string
  /** the amount due after a deposit */
  final_payment_money: string
  coupon?: { title: string; create_order_id: number }
  marketingDetail?: Marketing[]
  /** an empty list if there is none */
  invoice?: OrderInvoice | []
  buyer_message: string
  receiver_name: string
  receiver_mobile: string
  receiver2_name: string
  receiver2_mobile: string
  receiver_region_name: string
  receiver_address: string
  /** an empty list if there is none */
  pickup?: Pickup | []
  company_name: string
  created_at: string
  close_time: string
  pay_time: string
  shipping_time: string
  consign_time: string
  sign_time: string
  finish_time: string
  is_evaluate: Num
  is_virtual: Num
  peer_pay?: { status: Num }
  options?: { giftCoupon?: GiftCoupons }
  merchant?: { id: number; title: string; cover: string }
  product: OrderLine[]
  /** the group through which it was bought */
  wholesale_id?: Num
  merchant_id?: number
  /** 99: an order entered at a table, which anybody who scans its code can pay */
  order_type?: Num
  /** 0 until the first payment */
  pay_status?: Num
  /** what the employee who requests the order may do */
  authedOptions?: { orderUpdatePrice?: Num }
}

export interface Marketing {
  /** "full_mail" free shipping, "give_point" points as a gift, otherwise a discount */
  marketing_type: string
  marketing_name: string
  discount_money: string
}

export interface OrderInvoice {
  /** 1: a company */
  type: Num
  title: string
  content: string
}

export interface Pickup {
  name: string
  address: string
  contact: string
  mobile: string
  pickup_code: string
  /** 1: the goods were handed over */
  pickup_status: Num
}

/** Coupons that came with products. The entries at the same index of both lists belong together. */
export interface GiftCoupons {
  product_id: Num[]
  coupon: {
    /** the number 1, not a string: the buyer can still choose a product in this shop */
    status: Num
    merchant_id: number
    /** the order that was placed with it */
    use_order_id: number
  }[]
}

export interface OrderLine {
  id: number
  product_id: number
  product_name: string
  product_picture: string
  sku_name: string
  price: string
  num: number
  /** the amount paid for the line */
  product_money: string
  product_original_money: string
  /** for the shop: the current full price of the line, and by how much the shop has changed it */
  real_money?: string | null
  adjust_money?: string
  /** 2 money and points, 4 points only */
  point_exchange_type: Num
  /** above 0: a gift */
  gift_flag: number
  order_status: Num
  shipping_status: Num
  /**
   * 0 none; 1, 3, 4 in progress; 2 the buyer should return the goods; 5 refunded; -1 refused for
   * good; -2 withdrawn; -3 refused, may be requested again
   */
  refund_status: Num
  refundable?: number
  is_evaluate: Num
  is_virtual: Num
  status_text?: string
  isplan: Num
  planDate: string
  planTime: string
  location: string
  /** spare tables: whether any were ordered, how many, and whether they cost money */
  is_table: Num
  table_num: number
  is_table_money: Num
  is_fleet: Num
  fleet_from_name: string
  fleet_to_name: string
  fleet_hour_fee: string
  fleet_distance_fee: string
  contract_id: number
  route?: string
  ref_text: string
  /** decides which ratings apply */
  product_order_type: Num
}

export interface Parcel {
  order_product: OrderLine
  buyer_name: string
  express_no: string
  express_company: string
  /** 1 shipped by a carrier, 0 nothing to ship */
  shipping_type: Num
  trace: { value: string; time: string }[]
}

export type ScorePart = 'plan_score' | 'loc_score' | 'service_score' | 'express_score'

/** The types of order lines that each rating applies to, and its initial stars. */
export type ScoreConfig = Partial<Record<ScorePart, { types: Num[]; default: number }>> & {
  remark?: { placeholder: string }
}

/** A buyer's review of a product. */
export interface Evaluation {
  id: number
  merchant_name: string
  product_name: string
  /** both are empty for an anonymous review */
  member_head_portrait: string
  member_nickname: string
  created_at: number
  sku_name: string
  scores: number
  content: string
  covers: string[]
  has_again: number
  again_addtime: number
  again_content: string
  again_covers: string[]
}
