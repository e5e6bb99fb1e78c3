import type { CouponValue } from '../../amounts'
import { DAY, now } from '../../core'

/** A shop's coupon, which members claim and then use at the checkout. Money is in yuan. */
export interface CouponType extends CouponValue {
  id: number
  merchant_id: number
  title: string
  /** how many coupons can be issued; 0 for no limit */
  count: number
  /** how many one member can claim, and how many can be claimed in a day; 0 for no limit */
  max_fetch: number
  max_day_fetch: number
  /** Unix seconds, like all times here */
  get_start_time: number
  get_end_time: number
  /**
   * 1: valid for `fixed_term` days after it is claimed; 0: valid from `start_time` to `end_time`
   */
  term_of_validity_type: 0 | 1
  fixed_term: number
  start_time: number
  end_time: number
  /** 1 all of the merchant's products, 2 those of `product_ids` */
  range_type: 1 | 2
  product_ids: number[]
  /** 1: listed in the coupon centre */
  is_public: 0 | 1
  /** 1: also on home pages */
  is_show: 0 | 1
  is_vip_only: 0 | 1
  status: 0 | 1
  /** the code that a member enters to claim it, or empty */
  code: string
}

/** A coupon that a member holds. */
export interface Coupon {
  id: number
  type_id: number
  member_id: number
  fetch_time: number
  start_time: number
  end_time: number
  /** 0 while unused */
  use_time: number
  use_order_id: number
  /** the member has removed it from the list; it still counts as claimed */
  cleared?: true
}

const midnight = () => Math.floor(now() / DAY) * DAY

function offer(
  id: number,
  merchant_id: number,
  title: string,
  at_least: number,
  fields: Partial<CouponType>,
): CouponType {
  return {
    id,
    merchant_id,
    title,
    type: 1,
    money: 0,
    discount: 100,
    at_least,
    count: 500,
    max_fetch: 1,
    max_day_fetch: 0,
    get_start_time: midnight() - 30 * DAY,
    get_end_time: midnight() + 300 * DAY,
    term_of_validity_type: 0,
    fixed_term: 0,
    start_time: midnight() - 30 * DAY,
    end_time: midnight() + 330 * DAY,
    range_type: 1,
    product_ids: [],
    is_public: 1,
    is_show: 1,
    is_vip_only: 0,
    status: 1,
    code: '',
    ...fields,
  }
}

export const couponTypes = (): CouponType[] => [
  offer(1, 1, '婚宴定金立减券', 5000, { money: 300 }),
  offer(2, 5, '喜糖满减券', 100, { money: 10, max_fetch: 3 }),
  offer(3, 5, '喜饼新客券', 0, { money: 5, term_of_validity_type: 1, fixed_term: 7 }),
  offer(4, 5, '喜饼蛋糕八五折', 50, {
    type: 2,
    discount: 85,
    range_type: 2,
    product_ids: [37, 38],
  }),
  offer(5, 6, '礼服会员九折', 200, { type: 2, discount: 90, is_vip_only: 1 }),
  offer(6, 2, '策划答谢券', 1000, { money: 200, is_public: 0, code: 'LIANGCHEN' }),
  offer(30, 5, '香薰蜡烛兑换券', 0, {
    money: 39,
    range_type: 2,
    product_ids: [43],
    is_public: 0,
    // The claiming period is over, so only the lottery gives it.
    get_end_time: midnight() - DAY,
  }),
]

export function coupons(): Coupon[] {
  const taken = midnight() - 10 * DAY
  const held = (id: number, type_id: number, member_id: number, fields: Partial<Coupon> = {}) => ({
    id,
    type_id,
    member_id,
    fetch_time: taken,
    start_time: taken,
    end_time: midnight() + 330 * DAY,
    use_time: 0,
    use_order_id: 0,
    ...fields,
  })
  return [
    held(1, 2, 1),
    held(2, 1, 1),
    held(3, 3, 1, { end_time: taken + 7 * DAY }),
    held(4, 2, 2),
    held(5, 5, 2),
  ]
}
