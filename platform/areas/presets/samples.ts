import { randomBytes } from 'node:crypto'
import { now } from '../../core'
import { products } from '../products/samples'

/** An order that staff prepared for a customer at an agreed price. Money is in yuan. */
export interface Preset {
  id: number
  /** the code in the customer's link */
  code: string
  merchant_id: number
  salesman_id: number
  product_id: number
  sku_id: number
  name: string
  cover: string
  price: number
  num: number
  real_money: number
  money_remark: string
  is_plan: 0 | 1
  date: string
  ampm: string
  book_id: number
  contract_id: number
  need_contract: 0 | 1
  remark: string
  /** the item that the checkout page starts with */
  params: unknown
  /** the order that was made from it, or 0 */
  order_id: number
  created_at: number
}

export const presetCode = () => randomBytes(8).toString('hex')

/** Six rooms for wedding guests at a total price. */
export function presets(): Preset[] {
  const {
    id,
    merchant_id,
    name,
    picture,
    sku: [sku],
  } = products()[7]
  return [
    {
      id: 1,
      code: presetCode(),
      merchant_id,
      salesman_id: 4,
      product_id: id,
      sku_id: sku.id,
      name,
      cover: picture,
      price: sku.price,
      num: 6,
      real_money: 3600,
      money_remark: '全款',
      is_plan: 0,
      date: '',
      ampm: '',
      book_id: 0,
      contract_id: 0,
      need_contract: 0,
      remark: '陈先生婚宴的亲友房',
      params: [{ merchant_id, item: { type: 'buy_now', data: { sku_id: sku.id, num: 6 } } }],
      order_id: 0,
      created_at: now() - 7200,
    },
  ]
}
