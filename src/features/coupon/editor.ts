import type { Choice } from '@/components/option'
import { isBlank } from '@/features/offer/useOfferForm'
import { type Id, int, type Num } from '@/utils'

/** A coupon type in its shop's editor. */
export interface CouponDraft {
  title: string
  type: Num
  at_least: Num
  money: Num
  discount?: Num
  /** for a new one, how many to issue; later, how many were issued and how many more to issue */
  count?: Num
  defaultCount?: Num
  reissuenNum?: Num
  max_day_fetch?: Num
  max_fetch: Num
  /** our choice: all four times are sent as "YYYY-MM-DD HH:mm" */
  get_start_time: string
  get_end_time: string
  term_of_validity_type: Num
  start_time: string
  end_time: string
  fixed_term?: Num
  is_public: Num
  is_show: Num
  status: Num
  range_type: Num
  product_ids: string[]
}

type ChoiceName = 'coupon_type' | 'term_of_validity_type' | 'yes_no' | 'ok_no' | 'all_part'

export interface CouponOptions extends Record<ChoiceName, Choice[]> {
  isNew: Num
  defaultCount: Num
  reissuenNum: Num
  /** the product picker writes these two fields */
  product_ids: string[]
  products: { id: Id; name: string; price: Num }[]
}

export const blankCoupon = (): CouponDraft => ({
  title: '优惠券',
  type: 1,
  status: 1,
  range_type: 1,
  term_of_validity_type: 0,
  product_ids: [],
  at_least: '',
  money: '',
  defaultCount: '',
  reissuenNum: '',
  max_fetch: '',
  get_start_time: '',
  get_end_time: '',
  start_time: '',
  end_time: '',
  is_public: '',
  is_show: '',
})

export function couponChecks(draft: CouponDraft, picked: readonly string[] = []) {
  const [type, term] = [int(draft.type), String(draft.term_of_validity_type)]
  // A time that is not used may come as 0.
  return [
    int(draft.range_type) === 2 && !picked.length && '请选择参与商品',
    isBlank(draft.title) && '请填写优惠券名称',
    isBlank(draft.at_least) && '满多少元使用',
    type === 2 && isBlank(draft.discount) && '折扣不能为空',
    type === 1 && isBlank(draft.money) && '面额不能为空',
    !int(draft.get_end_time) && '结束领取时间不能为空',
    !int(draft.get_start_time) && '开始领取时间不能为空',
    term === '1' && isBlank(draft.fixed_term) && '领取开始几天有效',
    term === '0' && !int(draft.end_time) && '过期时间不能为空',
    term === '0' && !int(draft.start_time) && '生效时间不能为空',
  ]
}
