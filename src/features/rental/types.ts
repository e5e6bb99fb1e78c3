import type { Order } from '@/features/order/types'
import type { Id, Num } from '@/utils/values'

/** A bike costs `fleet_hour_price` yuan for every `fleet_hour_limit` minutes. */
export interface Tariff {
  product_name: string
  fleet_hour_limit: Num
  fleet_hour_price: Num
}

/** The rider's own rental; its `id` is below 1 while there is none. Times are Unix seconds. */
export interface RentalLine extends Tariff {
  id: number
  order_id: number
  /** when the rider asked to give the bike back */
  refund_status_time?: Num
  /** when its repair was done */
  repair_time?: Num
  /** `consign_time` is when it was reported broken, `consign_time_adjust` the repair's minutes */
  order?: { pay_money: string; pay_time: Num; consign_time: Num; consign_time_adjust: Num }
}

export interface RentalCoupon {
  id: number
  /** 1 takes `money` off, 2 leaves `discount` per cent */
  type: Num
  money: Num
  discount: Num
  at_least: Num
}

/** What a scanned bike costs, or how its rental stands. */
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
  /** goes back with the order, as far as `orderedItem` lets it */
  get?: {
    type?: string
    stock?: Num
    isfleet?: Num
    order?: Partial<RentalLine>
    merchant_config?: { repair_phone?: string }
  }
}

/** A rental as staff see it. What was paid is a deposit, from which the fee is taken. */
export interface RentalOrder extends Order {
  /** the shop's points by their ids: where it was taken, where it came back, where this member serves */
  brands?: Record<string, string>
  brand_id: Num
  brand2_id: Num
  staffLoc?: Num
  /** The employee who approved the rental for payment. */
  staff_id?: Num
  repair_done: Num
  consign_time_adjust: Num
  /** 0 while the clock stands */
  is_calc?: Num
  /** so far: the fee, the minutes, a minute's fee, and what would go back */
  just_fee: Num
  just_fee_clock: Num
  just_unit_fee: Num
  calc_refund_money: Num
  calc_refund_minute: Num
  just_product_order_id: Id
  /** how many minutes staff may take off, and (not 0) which of the two figures they may type */
  merchant_config?: { minute_limit?: Num; minute_edit?: Num | null; money_edit?: Num | null }
}
