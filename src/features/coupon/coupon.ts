import { formatDate, int, isOne, type Num, sameId } from '@/utils'

/** A coupon that can be taken or is held, as every list of them shows it. */
export interface Coupon {
  id: Num
  title?: string
  /** 1 takes `money` off; any other leaves `discount` per cent to pay */
  type: Num
  money?: Num
  discount?: Num
  /** smallest price of the goods */
  at_least?: Num
  /** 2: for some products only */
  range_type?: Num
  /** 1: for `fixed_term` days from the day it is taken; else from `start_time` to `end_time` */
  term_of_validity_type?: Num
  fixed_term?: Num
  /** Unix seconds */
  start_time?: Num
  end_time?: Num
  /** most that one member may take; 0 for no limit */
  max_fetch?: Num
  /** per cent of them that are left */
  percentage?: Num
  is_vip_only?: Num
  /** 0: it can't be taken now */
  is_get?: Num
  merchant?: { id: Num; title: string }
  usableProduct?: { id: Num; name: string }[]
}

export const isPartly = ({ range_type }: Coupon) => int(range_type) === 2

export function couponTerm(coupon: Coupon, format = 'YYYY-MM-DD'): string {
  const { term_of_validity_type, fixed_term, start_time, end_time } = coupon
  if (isOne(term_of_validity_type)) return `领取之日起${fixed_term}天内有效`
  const start = formatDate(start_time, format)
  if (sameId(start_time, end_time)) return `限${start}当日使用`
  return `使用时间：${start} - ${formatDate(end_time, format)}`
}

export const couponCondition = ({ at_least }: Coupon) => `满${at_least ?? 0}可用`

/** Where it applies, how many one may take and how many are left. */
export const couponUsage = (coupon: Coupon): string[] =>
  [
    isPartly(coupon) ? '部分产品使用' : '全场产品使用',
    int(coupon.max_fetch) ? `每人限领${coupon.max_fetch}` : '',
    Number(coupon.percentage) ? `剩余${coupon.percentage}%` : '',
  ].filter(Boolean)

/** Names come as "【short title】description". */
export function splitName(name: string) {
  const [title, sketch = ''] = name.split('】')
  return { title: title.replace(/【/g, ''), sketch }
}
