import type { Id, Num } from '@/utils/values'

/** A cell of the grid or the wheel. A blank one has no id. */
export interface Prize {
  id?: Id
  title: string
  cover?: string
}

/** Times are Unix seconds. */
export interface Activity {
  title?: string
  /** the number 2, not a string: a wheel */
  type?: Num
  /** how many points a draw costs */
  use_integral?: Num
  start_time: Num
  end_time: Num
  background_picture?: string
  description?: string
  /** HTML */
  get_rules?: string
  activity_rules?: string
}

export interface LotteryView {
  activity?: Activity | null
  award?: Prize[]
  options?: { modalLogo?: string; url?: { label?: string } }
  /** draws left today */
  drawNum?: Num
  account?: { user_integral: Num } | null
}

/** The product that a won coupon pays for. */
export interface OrderTarget {
  sku_id: Id
  merchant_id: Id
}

/** A won coupon. `state` is 1 while it can be used. */
export interface PrizeTarget {
  state?: Num
  options?: { toOrder?: OrderTarget }
}

/** The result of a draw. It has no fields if nothing was won. */
export interface DrawAnswer {
  award_id?: Id
  award_title?: string
  type?: string
  target_id?: PrizeTarget | null
}

/** A win in the list of winners. Only the winner gets the code, the state and the target. */
export interface Win {
  id: Id
  nickname?: string
  award_title: string
  award_cover?: string
  created_at: Num
  type?: string
  code?: Num
  /** "1": collected or used */
  use_state?: Num
  target?: PrizeTarget | null
  redirect?: string
}
