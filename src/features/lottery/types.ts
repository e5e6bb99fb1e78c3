import type { Id, Num } from '@/utils/values'

/** A cell of the grid or the wheel; a blank has no id. */
export interface Prize {
  id?: Id
  title: string
  cover?: string
}

/** Times are Unix seconds. */
export interface Activity {
  title?: string
  /** the number 2 for a wheel */
  type?: Num
  /** points that a draw costs */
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

/** The product that a won coupon buys. */
export interface OrderTarget {
  sku_id: Id
  merchant_id: Id
}

/** A won coupon; `state` 1 while it is usable. */
export interface PrizeTarget {
  state?: Num
  options?: { toOrder?: OrderTarget }
}

/** What a draw has won; nothing of it for a blank. */
export interface DrawAnswer {
  award_id?: Id
  award_title?: string
  type?: string
  target_id?: PrizeTarget | null
}

/** A win in the records. Code, state and target are told to its winner alone. */
export interface Win {
  id: Id
  nickname?: string
  award_title: string
  award_cover?: string
  created_at: Num
  type?: string
  code?: Num
  /** "1": taken */
  use_state?: Num
  target?: PrizeTarget | null
  redirect?: string
}
