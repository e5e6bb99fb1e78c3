import type { Order } from '@/features/order/types'
import type { Id, Num } from '@/utils/values'

/** A bike costs `fleet_hour_price` yuan for every `fleet_hour_limit` minutes. */
export interface Tariff {
  product_name: string
  fleet_hour_limit: Num
  fleet_hour_price: Num
}

/** The rider's own rental. Its `id` is below 1 if there is none. Times are Unix seconds. */
export interface RentalLine extends Tariff {
  id: number
  order_id: number
  /** when the rider asked to return the bike */
  refund_status_time?: Num
  /** when the repair was finished */
  repair_time?: Num
  /**
   * `consign_time` is when a defect was reported, and `consign_time_adjust` the minutes of the
   * repair
   */
  order?: { pay_money: string; pay_time: Num; consign_time: Num; consign_time_adjust: Num }
}

export interface RentalCoupon {
  id: number
  /** 1: deducts `money`; 2: `discount` per cent remain to be paid */
  type: Num
  money: Num
  discount: Num
  at_least: Num
}

/** The price of a scanned bike, or the status of its rental. */
export interface RentalPreview {
  products?: (Tariff & { sku_name: string; product_original_money: string })[]
  preview?: { product_money: Num; shipping_money: Num; point?: Num }
  coupons?: RentalCoupon[]
  max_use_point?: Num
  point_config?: { convert_rate: Num }
  merchant_id?: Num
  contract_count?: Num
  isplan?: Num
  close_all_logistics?: Num
  /** sent back with the order, limited to the fields that `orderedItem` allows */
  get?: {
    type?: string
    stock?: Num
    isfleet?: Num
    order?: Partial<RentalLine>
    merchant_config?: { repair_phone?: string }
  }
}

/** A rental as staff see it. The paid amount is a deposit, from which the fee is deducted. */
export interface RentalOrder extends Order {
  /**
   * the shop's rental points by id, and the ids of the start point, the return point and the
   * employee's own point
   */
  brands?: Record<string, string>
  brand_id: Num
  brand2_id: Num
  staffLoc?: Num
  /** The employee who approved the rental for payment. */
  staff_id?: Num
  repair_done: Num
  consign_time_adjust: Num
  /** 0: the time is not counted at the moment */
  is_calc?: Num
  /** the fee and minutes so far, the fee for a minute, and the refund that would result */
  just_fee: Num
  just_fee_clock: Num
  just_unit_fee: Num
  calc_refund_money: Num
  calc_refund_minute: Num
  just_product_order_id: Id
  /**
   * how many minutes staff may deduct, and whether they may edit the minutes and the fee (0 means
   * no)
   */
  merchant_config?: { minute_limit?: Num; minute_edit?: Num | null; money_edit?: Num | null }
}
