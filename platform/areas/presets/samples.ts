/** An order that staff prepared for a customer at a price of their own. Money is in yuan. */
export interface Preset {
  id: number
  /** names it in the customer's link */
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
  /** the checkout's hand-off */
  params: unknown
  /** the order made with it; 0 while unused */
  order_id: number
  created_at: number
}

export const presets = (): Preset[] => []
