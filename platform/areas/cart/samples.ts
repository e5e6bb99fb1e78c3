import { now } from '../../core'

/** One line of a member's cart. */
export interface CartItem {
  id: number
  member_id: number
  merchant_id: number
  product_id: number
  sku_id: number
  num: number
  /** the add-on offer that reduces its price, or 0 for an ordinary line */
  plus_buy_id: number
  /** the discount or flash sale that was running when it was added */
  campaign_id?: number
  create_at: number
}

/** Products that a shop sells at a lower price together with another purchase. */
export interface PlusBuy {
  id: number
  merchant_id: number
  name: string
  products: { product_id: number; price: number }[]
}

/** The first member's cart. The last product is sold out. */
export const cartItems = (): CartItem[] => {
  const chosen: [merchant_id: number, product_id: number, sku_id: number, num: number][] = [
    [6, 45, 4501, 1],
    [5, 37, 3700, 6],
    [5, 35, 3501, 2],
    [6, 45, 4503, 1],
  ]
  return chosen.map(([merchant_id, product_id, sku_id, num], index) => ({
    id: index + 1,
    member_id: 1,
    merchant_id,
    product_id,
    sku_id,
    num,
    plus_buy_id: 0,
    create_at: now() - (4 - index) * 3600,
  }))
}

export const plusBuys = (): PlusBuy[] => [
  {
    id: 1,
    merchant_id: 5,
    name: '喜糖满单换购',
    products: [
      { product_id: 42, price: 9.9 },
      { product_id: 43, price: 19.9 },
    ],
  },
]
