import type { Access } from '../../../src/features/virtual/code'
import { OPEN_ORDER, type Order, type OrderLine, orders } from '../orders/samples'

/** A code that the buyer of a service shows, and that the shop's staff redeem. */
export interface VirtualCode {
  id: number
  code: string
  member_id: number
  merchant_id: number
  /** the order and the line that it was issued for */
  order_id: number
  line_id: number
  /** how many times it can be redeemed, and when it was, in Unix seconds */
  limit: number
  uses: number[]
  created_at: number
  /** where the buyer can download files that were delivered online */
  access?: Access
}

/**
 * The lines that get a code, once the order is paid in full. Fees, rented bikes and dishes
 * ordered at a table need none.
 */
export const linesWithCode = ({ pay_time, rest, rental, order_type, lines }: Order) =>
  pay_time && !rest && !rental && order_type !== OPEN_ORDER
    ? lines.filter((line) => line.is_virtual && line.product_id)
    : []

/**
 * The code for a booked time can be used once, even for several tables. Others work once for each
 * piece.
 */
export const codeFields = (order: Order, line: OrderLine) => ({
  member_id: order.member_id,
  merchant_id: order.merchant_id,
  order_id: order.id,
  line_id: line.id,
  limit: line.is_plan ? 1 : line.num,
})

const album = { cloud_address: 'https://pan.example.com/s/1hunli', cloud_password: 'x8k2' }

/** The codes of completed orders are used up, and their pictures are ready to download. */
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
