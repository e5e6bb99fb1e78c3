import type { Facts } from '@/components/fact-rows/fact'
import type { TagKind } from '@/components/uni-tag/kinds'
import {
  asRecord,
  formatDate,
  formatDay,
  formatExactly,
  int,
  isOne,
  keepTwoDecimal,
  type Num,
  sameId,
} from '@/utils'

/** A coupon that can be claimed or has been, with the fields that every list uses. */
export interface Coupon {
  id: Num
  title?: string
  /** 1: `money` is deducted; otherwise `discount` per cent of the price remain to be paid */
  type: Num
  money?: Num
  discount?: Num
  /** the minimum price of the products */
  at_least?: Num
  /** 2: only for some products */
  range_type?: Num
  /**
   * 1: valid for `fixed_term` days after it is claimed; otherwise from `start_time` to `end_time`
   */
  term_of_validity_type?: Num
  fixed_term?: Num
  /** Unix seconds */
  start_time?: Num
  end_time?: Num
  /** how many one member can claim; 0 for no limit */
  max_fetch?: Num
  /** the per cent that are still available */
  percentage?: Num
  /** how many have been claimed */
  get_count?: Num
  is_vip_only?: Num
  /** 0: cannot be claimed now */
  is_get?: Num
  merchant?: { id: Num; title: string }
  usableProduct?: { id: Num; name: string }[]
}

/** A coupon in the list of the member who has claimed it. */
export interface HeldCoupon extends Coupon {
  couponType: Coupon
  use_time?: Num
  use_order_id?: Num
}

/**
 * A claimed coupon may come without its type. Some of the type's fields are then in the coupon
 * itself.
 */
export const readHeldCoupon = (held: HeldCoupon): HeldCoupon => ({
  ...held,
  couponType: { ...held, ...asRecord<Partial<Coupon>>(held.couponType) },
})

/** A coupon type in the list of the shop that offers it. */
export interface OwnCouponType extends Coupon {
  status: Num
  time_status?: { name: string; value: string; class: TagKind }[]
}

/** A claimed coupon in its shop's list. The times are formatted strings. */
export interface GivenCoupon extends Coupon {
  fetch_time?: string
  use_time?: string
  state_name: string
  state_style: TagKind
}

export const isPartly = ({ range_type }: Coupon) => int(range_type) === 2

/** If `is_get` is missing, the coupon can be tapped and the server decides. */
export const canReceive = ({ is_get }: Coupon) => !sameId(is_get, 0)

/** What the server says about the viewer's membership card. */
export interface CardState {
  cardUsable?: Num | boolean | null
}

/** Whether the viewer holds a usable card, for which any value but 0 stands. */
export const holdsCard = (state?: CardState | null) =>
  !!state?.cardUsable && !sameId(state.cardUsable, 0)

export function couponTerm(coupon: Coupon, format = formatDay): string {
  const { term_of_validity_type, fixed_term, start_time, end_time } = coupon
  if (isOne(term_of_validity_type)) return `领取之日起${fixed_term}天内有效`
  const start = format(start_time)
  if (sameId(start_time, end_time)) return `限${start}当日使用`
  return `使用时间：${start} - ${format(end_time)}`
}

/** Formats an amount for a coupon: whole yuan without decimals, others with two. */
export const faceValue = (amount: Num = 0) => keepTwoDecimal(amount).replace(/\.00$/, '')

export const couponCondition = ({ at_least }: Coupon) => `满${faceValue(at_least)}可用`

const cap = ({ max_fetch }: Coupon) => int(max_fetch) > 0 && `每人限领${max_fetch}`
const remainder = ({ percentage }: Coupon) => Number(percentage) > 0 && `剩余${percentage}%`
const words = (...parts: (string | false)[]) => parts.filter(Boolean).join(' ')

/** The validity and, if they apply, the limit for each member and the remaining quantity. */
export const couponLines = (coupon: Coupon) => [
  couponTerm(coupon),
  words(isPartly(coupon) ? '部分产品使用' : '全场产品使用', cap(coupon), remainder(coupon)),
]

export const heldCouponLines = ({ couponType: type, ...held }: HeldCoupon, isUsed: boolean) => [
  isUsed ? `使用时间：${formatDate(held.use_time)}` : couponTerm(held),
  words(cap(type), `已领${type.get_count ?? 0}`, remainder(type)),
]

/** A coupon's lines in its own shop's list. They also show "0%" if none are left. */
export const ownCouponLines = (type: Coupon) => [
  couponTerm(type, formatExactly),
  words(
    isPartly(type) ? '部分商品使用' : '全场商品使用',
    cap(type),
    !!type.percentage && `剩余${type.percentage}%`,
  ),
]

export const givenCouponLines = ({ fetch_time, use_time, ...coupon }: GivenCoupon) => [
  couponTerm(coupon, formatExactly),
  ...(fetch_time ? [`领取时间:${fetch_time}`] : []),
  ...(use_time ? [`使用时间:${use_time}`] : []),
]

/** The fields whose value is 1 are hidden. */
export type HiddenFacts = Partial<
  Record<'range_type' | 'max_fetch' | 'get_count' | 'percentage' | 'start_time', Num>
>

/** The lines of a coupon's own page, where `percentage` is a number of coupons. */
export function couponFacts(coupon: Coupon, hide: HiddenFacts = {}): Facts {
  const line = (field: keyof HiddenFacts, label: string, value: string) =>
    !isOne(hide[field]) && { label, value }
  const period = [coupon.start_time, coupon.end_time].map(formatDay)
  return [
    line('range_type', '使用限制', isPartly(coupon) ? '部分商品' : '全部商品'),
    { label: '使用条件', value: `满 ${faceValue(coupon.at_least)} 使用` },
    line('max_fetch', '领取限制', int(coupon.max_fetch) ? `每人限领 ${coupon.max_fetch}` : ''),
    line('get_count', '已被领取', `${coupon.get_count ?? 0} 张`),
    line('percentage', '优惠券剩余', `${coupon.percentage ?? 0} 张`),
    line('start_time', '可领时间', period.join(' ~ ')),
  ]
}

/** Splits a name such as "【short title】description". */
export function splitName(name: string) {
  const [title, sketch = ''] = name.split('】')
  return { title: title.replace(/【/g, ''), sketch }
}
