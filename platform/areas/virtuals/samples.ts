import type { Access } from '../../../src/features/virtual/code'
import { OPEN_ORDER, type Order, type OrderLine, orders } from '../orders/samples'

/** A code that the buyer of a service shows and the shop's people write off. */
export interface VirtualCode {
  id: number
  code: string
  member_id: number
  merchant_id: number
  /** the order and its line that it was issued for */
  order_id: number
  line_id: number
  /** how often it may be written off, and when it was, in Unix seconds */
  limit: number
  uses: number[]
  created_at: number
  /** where what was delivered as files lies */
  access?: Access
}

/**
 * Services get their codes once all is paid. A hired bike is handed over in its own way, and the
 * dishes of an open order are served at the table.
 */
export const linesWithCode = ({ pay_time, rest, rental, order_type, lines }: Order) =>
  pay_time && !rest && !rental && order_type !== OPEN_ORDER
    ? lines.filter((line) => line.is_virtual)
    : []

/** A booked time is used once, whatever its tables; anything else once a piece. */
export const codeFields = (order: Order, line: OrderLine) => ({
  member_id: order.member_id,
  merchant_id: order.merchant_id,
  order_id: order.id,
  line_id: line.id,
  limit: line.is_plan ? 1 : line.num,
})

const album = { cloud_address: 'https://pan.example.com/s/1hunli', cloud_password: 'x8k2' }

/** Those of completed orders are used, and their pictures delivered. */
export const virtualCodes = (): VirtualCode[] =>
  orders()
    .flatMap((order) => linesWithCode(order).map((line) => ({ order, line })))
    .map(({ order, line }, at) => ({
      ...codeFields(order, line),
      id: at + 1,
      code: String(830215740000 + (at + 1) * 7919),
      uses: order.finish_time ? [order.sign_time] : [],
      created_at: order.pay_time,
      access: order.finish_time ? album : undefined,
    }))
