/** One line of a member's cart. */
export interface CartItem {
  id: number
  member_id: number
  merchant_id: number
  product_id: number
  sku_id: number
  num: number
  /** the offer that sells it cheaper beside another purchase; 0 for an ordinary line */
  plus_buy_id: number
  create_at: number
}

/** Products that a merchant sells cheaper to whoever buys something else as well. */
export interface PlusBuy {
  id: number
  merchant_id: number
  name: string
  products: { product_id: number; price: number }[]
}

export const cartItems = (): CartItem[] => []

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
