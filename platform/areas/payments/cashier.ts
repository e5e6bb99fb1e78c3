import { money } from '../../amounts'
import { findOrRefuse, type Module, refuse } from '../../core'
import { settlePayment } from './rules'
import type { Payment } from './samples'

const results: Payment['status'][] = ['paid', 'cancelled', 'failed']

/**
 * Stands in for the pages of WeChat Pay, Alipay and ByteDance on which the user confirms a payment.
 */
export const cashierModule: Module = ({ db, get, post }) => {
  const record = ({ title, pay_type, outside, status }: Payment) => ({
    title,
    pay_type,
    money: money(outside),
    status,
  })

  get('/cashier/payment', ({ query }) => record(findOrRefuse(db.payments, query.id)))
  post('/cashier/settle', ({ body }) => {
    const payment = findOrRefuse(db.payments, body.id)
    if (!results.includes(body.result)) refuse('支付结果不正确')
    settlePayment(db, payment, body.result)
    return record(payment)
  })
}
