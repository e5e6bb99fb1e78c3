import * as api from '../../../src/api/member'
import { findOrRefuse, type Module, now, refuse, text } from '../../core'
import { holdsCard } from '../members/rules'
import { couponRecord, couponsOf, stateOf, takeCoupon, typeRecord } from './rules'

export const couponsModule: Module = ({ db, get, post }) => {
  get(api.couponList, (call) => {
    const merchantId = text(call.query.merchant_id)
    const open = db.couponTypes.filter(
      (type) =>
        type.is_public &&
        type.status &&
        type.get_end_time > now() &&
        (!merchantId || String(type.merchant_id) === merchantId),
    )
    return {
      models: call.page(open).map((type) => typeRecord(db, type, call.viewer)),
      memberInfo: { cardUsable: call.viewer && holdsCard(call.viewer) ? 1 : 0 },
    }
  })

  get(api.couponDetail, ({ query, viewer }) => ({
    model: typeRecord(db, findOrRefuse(db.couponTypes, query.id, '优惠券不存在'), viewer),
    options: { hide: {} },
  }))

  post(api.couponReceive, (call) => {
    const me = call.me()
    const type = findOrRefuse(db.couponTypes, call.body.id, '优惠券不存在')
    if (!type.is_public) refuse('该优惠券需要兑换码')
    takeCoupon(db, type, me)
  })
  post(api.couponConversion, (call) => {
    const me = call.me()
    const code = text(call.body.code) || refuse('请输入兑换码')
    const type = db.couponTypes.find((each) => each.code === code) ?? refuse('兑换码不正确')
    takeCoupon(db, type, me)
  })

  // `state`: 1 usable, 2 used, 3 expired.
  get(api.myCouponList, (call) => {
    const me = call.me()
    const state = Number(call.query.state) || 1
    const rows = db.coupons.filter((each) => each.member_id === me.id && stateOf(each) === state)
    return call.page(rows.reverse()).map((coupon) => couponRecord(db, coupon, me))
  })
  post(api.couponClear, (call) => {
    const gone = couponsOf(db, call.me(), 3)
    db.coupons = db.coupons.filter((coupon) => !gone.includes(coupon))
  })
}
