import type { Cate } from '@/features/category/types'
import type { ProductRow } from '@/features/product/types'
import type { Num } from '@/utils/values'

/** our choice: the response of `quonSignView`, apart from `config` */
export interface SignInfo {
  config?: {
    /** bonus points for this many consecutive days */
    continuous_sign?: { continuous_num: Num; integral: Num }[]
    /** HTML */
    sign_rules?: string
  }
  todayIsSign: Num
  /** the days with a check-in in the requested period, as "YYYY-MM-DD" */
  sign_dates?: string[] | null
}

/** A check-in of the member, or a member in the ranking. */
export interface SignRow {
  baseMember?: { nickname?: string; head_portrait?: string } | null
  integral?: Num
  total_integral?: Num
  created_at: Num
}

/** our choice: the response of `integralIndex` */
export interface PointsMall {
  cate?: Cate[]
  products?: ProductRow[]
}
