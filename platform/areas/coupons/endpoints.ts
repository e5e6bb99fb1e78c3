/*
 * Lets members browse, claim and list coupons. Both ways of claiming end in `takeCoupon`, which
 * checks the limits; they differ in how they find the type, by id for public ones or by code. The
 * coupon centre and the detail page also work without a member.
 */
import * as api from '../../../src/api/member'
import { findOrRefuse, type Module, refuse, text } from '../../core'
import { holdsCard } from '../members/rules'
import { couponRecord, couponsOf, isListed, takeCoupon, typeRecord } from './rules'

export const couponsModule: Module = ({ db, get, post }) => {
  get(api.couponList, (call) => {
    const merchantId = text(call.query.merchant_id)
    const open = db.couponTypes.filter(
      (type) => isListed(type) && (!merchantId || String(type.merchant_id) === merchantId),
    )
    return {
      models: call.page(open).map((type) => typeRecord(db, type, call.viewer)),
      memberInfo: { cardUsable: call.viewer && holdsCard(call.viewer) ? 1 : 0 },
    }
  })

  get(api.couponDetail, ({ query, viewer }) => {
    const type = findOrRefuse(db.couponTypes, query.id, '优惠券不存在')
    const model = typeRecord(db, type, viewer)
    return {
      // On this page, `percentage` is the number of coupons left, and the times are those for
      // claiming.
      model: {
        ...model,
        percentage: type.count - model.get_count,
        start_time: type.get_start_time,
        end_time: type.get_end_time,
      },
      options: {
        hide: {
          max_fetch: type.max_fetch ? 0 : 1,
          percentage: type.count ? 0 : 1,
        },
      },
    }
  })

  post(api.couponReceive, (call) => {
    const me = call.me()
    const type = findOrRefuse(db.couponTypes, call.body.id, '优惠券不存在')
    // Without this check, the id alone would be enough to claim a coupon that needs a code.
    if (!type.is_public) refuse('该优惠券需要兑换码')
    takeCoupon(db, type, me)
  })
  post(api.couponConversion, (call) => {
    const me = call.me()
    // Generated codes are in upper case, so input in lower case still matches. Empty input is
    // refused before the search, because it would equal the empty code of a type that has none.
    const code = text(call.body.code).toUpperCase() || refuse('请输入兑换码')
    const type = db.couponTypes.find((each) => each.code === code) ?? refuse('兑换码不正确')
    takeCoupon(db, type, me)
  })

  // `state`: 1 usable, 2 used, 3 expired.
  get(api.myCouponList, (call) => {
    const me = call.me()
    // A state that is missing, 0 or not a number falls back to the usable coupons.
    const rows = couponsOf(db, me, Number(call.query.state) || 1)
    return call.page(rows.reverse()).map((coupon) => couponRecord(db, coupon, me))
  })
  post(api.couponClear, (call) => {
    for (const coupon of couponsOf(db, call.me(), 3)) coupon.cleared = true
  })
}
