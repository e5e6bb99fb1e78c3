import { productVirtualVerificationVerify } from '../../../src/api/member'
import { findOrRefuse, type Module, now, refuse, text } from '../../core'
import { worksFor } from '../staff/rules'

/** Services that are handed over by a code. */
export const virtualsModule: Module = ({ db, post }) => {
  post(productVirtualVerificationVerify, ({ me, body }) => {
    const member = me()
    const code = db.virtualCodes.find((each) => each.code === text(body.code))
    const order = db.orders.find(({ id }) => id === code?.order_id)
    // Who works elsewhere learns nothing of the code.
    if (!code || !order || !worksFor(db, member, order.merchant_id)) refuse('核销码不存在', 404)
    if (code.use_time) refuse('该核销码已使用')
    if (findOrRefuse(order.lines, code.line_id).refund_status === 5) refuse('该服务已退款')
    code.use_time = now()
  })
}
