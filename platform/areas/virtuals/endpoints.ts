/*
 * Shows write-off codes to buyers and shop staff, and lets staff redeem them. Both reading
 * endpoints start from codesOf, which narrows the table to the caller before any filter or lookup,
 * so an id outside that set counts as not found. Redeeming starts from shopCodes whatever the
 * mode.
 */
import * as api from '../../../src/api/member'
import { emit } from '../../area'
import { type Call, findOrRefuse, type Module, now, refuse, text } from '../../core'
import { worksFor } from '../staff/rules'
import { codeRecord, stateOf } from './rules'

/** Write-off codes for services. */
export const virtualsModule: Module = ({ db, get, post }) => {
  /** The codes of the shops where the caller works. */
  function shopCodes(call: Call) {
    const me = call.me()
    return db.virtualCodes.filter((code) => worksFor(db, me, code.merchant_id))
  }
  const codesOf = (call: Call) =>
    call.query.mode === 'staff' ? shopCodes(call) : call.mine(db.virtualCodes)

  get(api.orderProductVirtualIndex, (call) => {
    // A missing or non-numeric state becomes 0, which selects the usable codes.
    const state = Number(call.query.state) || 0
    const codes = codesOf(call).filter((code) => stateOf(db, code) === state)
    // The filter above made a new array, so reversing it leaves the table's order alone.
    return call.page(codes.reverse()).map((code) => codeRecord(db, code))
  })
  get(api.orderProductVirtualView, (call) =>
    codeRecord(db, findOrRefuse(codesOf(call), call.query.id, '虚拟码不存在')),
  )

  post(api.productVirtualVerificationVerify, (call) => {
    const code =
      shopCodes(call).find((each) => each.code === text(call.body.code)) ??
      refuse('核销码不存在', 404)
    const state = stateOf(db, code)
    if (state) refuse(state === 1 ? '该核销码已使用' : '该服务已退款')
    // This comes before the use is recorded, so an exception here leaves the code unredeemed.
    emit(db, 'orderLeaving', findOrRefuse(db.orders, code.order_id))
    code.uses.push(now())
  })
}
