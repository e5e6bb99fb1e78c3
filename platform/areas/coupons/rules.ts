import dayjs from 'dayjs'
import type { Coupon as CouponRecord } from '../../../src/features/coupon/coupon'
import { couponDiscount, type ItemType } from '../../amounts'
import { type AtLeast, add, DAY, findOrRefuse, now, refuse } from '../../core'
import type { Db } from '../../db'
import type { Basket } from '../checkout/baskets'
import { holdsCard } from '../members/rules'
import type { Member } from '../members/samples'
import type { Coupon, CouponType } from './samples'

export const typeOf = (db: Db, coupon: Coupon) => findOrRefuse(db.couponTypes, coupon.type_id)

/** If both times are equal, the app shows "限…当日使用", so the coupon is valid for that whole day. */
export function validityOf({ start_time, end_time }: Pick<Coupon, 'start_time' | 'end_time'>) {
  if (start_time !== end_time) return { from: start_time, until: end_time }
  const day = dayjs.unix(start_time)
  return { from: day.startOf('day').unix(), until: day.endOf('day').unix() }
}

/** Whether members can see it in the coupon centre, on home pages and beside products. */
export const isListed = (type: CouponType) =>
  !!type.is_public && !!type.status && type.get_end_time > now()

/** 1 usable, 2 used, 3 expired. */
export const stateOf = (coupon: Coupon) =>
  coupon.use_order_id ? 2 : validityOf(coupon).until < now() ? 3 : 1

export const couponsOf = (db: Db, member: Member, state: number) =>
  db.coupons.filter(
    (coupon) => coupon.member_id === member.id && !coupon.cleared && stateOf(coupon) === state,
  )

/** Why a member cannot claim a coupon now, or undefined if they can. */
function obstacle(db: Db, type: CouponType, member: Member | null): string | undefined {
  const taken = db.coupons.filter((coupon) => coupon.type_id === type.id)
  const mine = taken.filter((coupon) => coupon.member_id === member?.id)
  const today = taken.filter((coupon) => dayjs.unix(coupon.fetch_time).isSame(dayjs(), 'day'))
  if (!type.status || type.get_start_time > now() || type.get_end_time < now())
    return '该优惠券不在领取时间内'
  if (type.count && taken.length >= type.count) return '该优惠券已领完'
  if (type.max_fetch && mine.length >= type.max_fetch) return `每人限领${type.max_fetch}张`
  if (type.max_day_fetch && today.length >= type.max_day_fetch) return '今日已领完，请明天再来'
}

export function takeCoupon(db: Db, type: CouponType, member: Member): Coupon {
  const why = obstacle(db, type, member)
  if (why) refuse(why)
  if (type.is_vip_only && !holdsCard(member)) refuse('会员专用，请成为会员')
  return giveCoupon(db, type, member)
}

/** Gives a member a coupon without checking its type's limits. */
export function giveCoupon(db: Db, type: CouponType, member: Member): Coupon {
  const days = type.term_of_validity_type === 1
  return add(db.coupons, {
    type_id: type.id,
    member_id: member.id,
    fetch_time: now(),
    start_time: days ? now() : type.start_time,
    end_time: days ? now() + type.fixed_term * DAY : type.end_time,
    use_time: 0,
    use_order_id: 0,
  })
}

/** A coupon type with the fields that every coupon card reads. */
export function typeRecord(db: Db, type: CouponType, member: Member | null) {
  const merchant = db.merchants.find((each) => each.id === type.merchant_id)
  const taken = db.coupons.filter((coupon) => coupon.type_id === type.id).length
  const products = db.products.filter((product) => type.product_ids.includes(product.id))
  const { code: _, ...open } = type
  return {
    ...open,
    type: String(type.type),
    money: String(type.money),
    at_least: String(type.at_least),
    term_of_validity_type: String(type.term_of_validity_type),
    merchant: merchant && { id: merchant.id, title: merchant.title },
    usableProduct: products.map(({ id, name, sketch }) => ({ id, name: `【${name}】${sketch}` })),
    get_count: taken,
    percentage: type.count ? String(Math.ceil(((type.count - taken) * 100) / type.count)) : 0,
    is_get: obstacle(db, type, member) ? 0 : 1,
  } satisfies AtLeast<CouponRecord>
}

/** A member's coupon: the fields of its type, with the coupon's own dates. */
export function couponRecord(db: Db, coupon: Coupon, member: Member) {
  const couponType = typeRecord(db, typeOf(db, coupon), member)
  return {
    ...couponType,
    ...coupon,
    // The dates were fixed when the coupon was claimed. The type's validity may have changed since.
    term_of_validity_type: '0',
    // Whether another one can be claimed is in `couponType`.
    is_get: 1,
    couponType,
  } satisfies AtLeast<CouponRecord>
}

const without: readonly ItemType[] = ['combination', 'wholesale', 'group_buy']

/** The coupons that a member may spend on a basket. */
export function couponsFor(db: Db, member: Member, basket: Basket): Coupon[] {
  if (basket.preset || basket.lines[0].deal.prize || without.includes(basket.item.type)) return []
  return couponsOf(db, member, 1).filter((coupon) => {
    const type = typeOf(db, coupon)
    return (
      validityOf(coupon).from <= now() &&
      type.merchant_id === basket.merchant.id &&
      basket.lines.some((line) => applies(type, line.product.id))
    )
  })
}

const applies = (type: CouponType, productId: number) =>
  type.range_type === 1 || type.product_ids.includes(productId)

/** The discount that a coupon gives on a basket, and the amount of each line that it applies to. */
export function discountFor(db: Db, coupon: Coupon, { lines }: Basket) {
  const type = typeOf(db, coupon)
  const weights = lines.map((line) => (applies(type, line.product.id) ? line.price.money : 0))
  const goods = weights.reduce((sum, part) => sum + part, 0)
  return { discount: couponDiscount(type, goods), weights }
}
