import { add, nextId } from '../../core'
import type { Db } from '../../db'
import { serial } from '../checkout/placing'
import type { Member } from '../members/samples'
import { justPlaced } from './rules'
import { type Order, plainLine, plainOrder } from './samples'

interface Fee {
  merchant_id: number
  title: string
  picture: string
  /** the page of the thing that the fee is for */
  route: string
  /** cents */
  amount: number
}

/** Creates an unpaid order for a fee. It has no product, no delivery and no discounts. */
export function orderFee(db: Db, member: Member, fee: Fee): Order {
  const { amount } = fee
  return add(db.orders, {
    ...plainOrder(),
    order_sn: serial(),
    out_trade_no: serial(),
    member_id: member.id,
    merchant_id: fee.merchant_id,
    amounts: { original: amount, goods: amount, coupon: 0, point: 0, tax: 0, freight: 0, hire: 0 },
    order_status: 0,
    pay: amount,
    receipts: [],
    payment_explain: '',
    shipping_type: 5,
    company_name: '',
    receiver: null,
    lines: [
      {
        ...plainLine(),
        id: nextId(db.orders.flatMap((order) => order.lines)),
        product_id: 0,
        sku_id: 0,
        sku_name: '',
        num: 1,
        product_order_type: 4,
        is_virtual: 1,
        // Only products can be reviewed.
        is_evaluate: 2,
        product_name: fee.title,
        product_picture: fee.picture,
        route: fee.route,
        price: amount,
        original: amount,
        money: amount,
      },
    ],
    ...justPlaced(),
  })
}
