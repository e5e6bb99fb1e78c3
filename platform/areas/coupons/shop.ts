/*
 * Lets a shop list, create and change its coupon types and see the coupons that members hold.
 * Types are looked up through `ownTypes`, so a shop reaches only its own. Creating and editing
 * both read the whole form with `readWorth` and `readTerms` before storing, so a refused form
 * changes nothing.
 */
import { randomBytes } from 'node:crypto'
import * as api from '../../../src/api/merchantCentre'
import type { GivenCoupon, OwnCouponType } from '../../../src/features/coupon/coupon'
import {
  type AtLeast,
  add,
  type Call,
  findOrRefuse,
  inShop,
  type Module,
  now,
  refuse,
} from '../../core'
import { readCount, writeMinute } from '../../fields'
import { editorRecord, readTerms, readWorth, takesAway } from './editing'
import { couponRecord, stateOf, typeRecord } from './rules'
import type { CouponType } from './samples'

/**
 * The order matters: the coupon list picks an entry with `stateOf(coupon) - 1`, so state 1 must
 * come first.
 */
const states = [
  { name: '未使用', value: 1, style: 'primary' },
  { name: '已使用', value: 2, style: 'success' },
  { name: '已过期', value: 3, style: 'default' },
] as const

/**
 * The status is checked first, so a stopped type shows as stopped whatever its dates are.
 */
function phaseOf({ status, get_start_time, get_end_time }: CouponType) {
  if (!status) return { value: '已停止', class: 'default' } as const
  if (get_start_time > now()) return { value: '未开始', class: 'warning' } as const
  if (get_end_time < now()) return { value: '已结束', class: 'default' } as const
  return { value: '进行中', class: 'success' } as const
}

/** The endpoints with which a shop manages its coupons. */
export const shopCouponsModule: Module = ({ db, get, form }) => {
  function ownTypes(call: Call) {
    const { id } = call.myShop()
    return inShop(db.couponTypes, id)
  }
  const ownType = (call: Call) => findOrRefuse(ownTypes(call), call.query.id, '优惠券不存在')

  // `typeRecord` leaves out the code, so it is added to `time_status` for the shop to pass on. No
  // member is given, so `is_get` ignores the limit per member.
  get(api.couponType, (call) => ({
    models: call.page(ownTypes(call).reverse()).map(
      (type) =>
        ({
          ...typeRecord(db, type, null),
          time_status: [
            { name: '领取', ...phaseOf(type) },
            ...(type.code ? [{ name: '兑换码', value: type.code, class: 'primary' as const }] : []),
          ],
        }) satisfies AtLeast<OwnCouponType>,
    ),
  }))

  get(api.couponList, (call) => {
    const types = ownTypes(call).map(({ id }) => id)
    const state = Number(call.query.state)
    // The choice for all states sends an empty value, which becomes 0 and turns the state filter
    // off.
    const given = db.coupons.filter(
      (coupon) => types.includes(coupon.type_id) && (!state || stateOf(coupon) === state),
    )
    return {
      status: [{ name: '全部', value: '' }, ...states.map(({ name, value }) => ({ name, value }))],
      models: call.page(given.reverse()).map((coupon) => {
        const { name, style } = states[stateOf(coupon) - 1]
        return {
          ...couponRecord(db, coupon, call.me()),
          fetch_time: writeMinute(coupon.fetch_time),
          use_time: writeMinute(coupon.use_time),
          state_name: name,
          state_style: style,
        } satisfies AtLeast<GivenCoupon>
      }),
    }
  })

  form(api.couponEditing, {
    get(call) {
      call.myShop()
      // A missing or zero id opens the editor for a new type.
      return editorRecord(db, Number(call.query.id) ? ownType(call) : undefined)
    },
    post(call) {
      const { id: merchant_id } = call.myShop()
      const fields = { ...readWorth(db, merchant_id, call.body), ...readTerms(call.body) }
      // Zero is refused because a stored `count` of 0 means no limit.
      const count = readCount(call.body.count, '数量') || refuse('请填写发放数量')
      // The code is ten hex digits, or empty for a public type. It must be in upper case, because
      // the member's input is converted to upper case before the comparison.
      const issue = { merchant_id, count, code: codeFor(fields) }
      const { id } = add(db.couponTypes, { ...fields, ...issue, is_vip_only: 0 })
      return { id }
    },
    put(call) {
      const type = ownType(call)
      const [worth, terms] = [readWorth(db, type.merchant_id, call.body), readTerms(call.body)]
      // Held coupons read their value from the type at the checkout, so an edit reaches them too.
      // Once one has been claimed, raising 10 yuan to 12 is accepted but lowering it to 8 is
      // refused. The terms need no such check, since each coupon keeps its own dates.
      if (takesAway(type, worth) && db.coupons.some((coupon) => coupon.type_id === type.id))
        refuse('已有会员领取，不能降低优惠或缩小使用范围')
      // The form sends how many to add, not a new total: 500 with 100 more gives 600.
      const count = type.count + readCount(call.body.reissuenNum, '补发数量')
      // An existing code is kept, so codes already handed out go on working. A type without one
      // gets it when it stops being public.
      Object.assign(type, worth, terms, { count, code: type.code || codeFor(terms) })
      return { id: type.id }
    },
  })
}

/** A coupon that is not listed can only be claimed with a code. */
const codeFor = ({ is_public }: Pick<CouponType, 'is_public'>) =>
  is_public ? '' : randomBytes(5).toString('hex').toUpperCase()
