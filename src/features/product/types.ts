import type { Coupon } from '@/features/coupon/coupon'
import type { Post } from '@/features/post/post'
import type { Id, Num } from '@/utils/values'

/** One buyable combination of a product's options. */
export interface Sku {
  id: Id
  /** ids of its spec values, one of each group, joined by "-" */
  data: string
  name: string
  price: Num
  wholesale_price?: Num
  stock: Num
  picture?: string
}

export interface SpecValue {
  base_spec_id: Id
  base_spec_value_id: Id
  title: string
  /** the colour or the picture's address, by the group's `show_type` */
  data?: string
}

export interface SpecGroup {
  base_spec_id: Id
  title: string
  /** 1 text, 2 colour, 3 picture */
  show_type: Num
  value: SpecValue[]
}

/** The merchant of a product, as far as product records name it. */
export interface ProductMerchant {
  id: Id
  title: string
  cover?: string
  address_name?: string
}

/** A product as the list endpoints send it. */
export interface ProductRow {
  id: Id
  name: string
  picture: string
  merchant_id: Id
  price: Num
  merchant?: Partial<ProductMerchant>
  sketch?: string
  video_url?: string
  tags?: string[]
  address_name?: string
  more_price_text?: string
  market_price?: Num
  member_discount_price?: Num
  coupon_after_money?: Num
  coupon_after_label?: string
  /** 0: price, sales and cart icon are shown */
  is_close_price?: Num
  total_sales?: Num
  view?: Num
  /** the choice that the option sheet opens with */
  sku_name?: string
  is_plan?: Num
  plan_book_id?: Num
  /** 0 free, 1 half busy, above 1 busy */
  plan_status_type?: { type: Num }
  /** 0 greys the card */
  product_status?: Num
  /** 0: can't be put into the cart */
  status?: Num
  /** the campaign that sells it, and that campaign's id */
  marketing_type?: string
  marketing_id?: Id
  /** 1 money, 2 money and points, 3 money or points, 4 points only */
  point_exchange_type?: Num
  /** our choice: the points price has this name outside the points mall, too */
  point_exchange?: Num
  /** a deposit, paid in place of the price */
  presell_price?: Num
  /** "1" for each: promoters earn on it, it is sold in advance, nothing is sent, sent for free */
  is_open_commission?: string
  is_open_presell?: string
  is_virtual?: string
  shipping_type?: string
}

/** The campaign terms in a product record; an empty list when there are none. */
export interface ProductMarketing {
  /** per cent of the price that is paid, and how it is rounded */
  discount?: Num
  decimal_reservation_number?: Num
  /** a group buy's price, from `num` pieces on */
  ladder?: { price: Num; num?: Num }
  // our choice: the names of all the terms below
  /** Unix seconds */
  start_time?: Num
  end_time?: Num
  /** members that a group needs */
  num?: Num
  /** pieces that the campaign has left */
  product_stock?: Num
  /** the lowest price of a bargain */
  min_money?: Num
}

/** A product as `readProduct` returns it: what its page and the option sheet read. */
export interface Product extends ProductRow {
  sku: Sku[]
  base_attribute_format: SpecGroup[]
  sku_id?: Id
  stock?: Num
  unit?: string
  is_stock_visible?: Num
  max_buy?: Num
  marketing?: ProductMarketing | []
  /** per cent taken off for the signed-in member; an empty list for none */
  memberDiscount?: { discount: Num } | []
  /** as an add-on to another purchase: its fixed price and the offer's id */
  plus_buy_discount?: Num
  plus_buy_id?: Id
  /** 1: the member's event place must be known */
  is_location_required?: Num
  /** vehicle hire: km without a fee, km that a fee step covers, yuan a step */
  is_fleet?: Num
  distance_limit?: Num
  distance?: Num
  distance_price?: Num
  /** hours without a fee, yuan for each further hour */
  hour_limit?: Num
  hour_price?: Num
  /** sold by tables; one spare table may be had for each `table_rate` tables */
  is_table?: Num
  table_rate?: Num
  covers?: string[]
  intro?: string
  phone?: string
  collect_num?: Num
  /** our choice: the viewer's bookmark of this product */
  myCollect?: { id: Id } | null
  /** whether the viewer's card is good for a better price */
  memberInfo?: { cardUsable?: Num }
  presell_time?: Num
  /** our choice: the coupons that can be received for it */
  coupons?: Coupon[]
  /** 1: the coupons are the platform's */
  coupon_platform?: Num
  /** our choice: the counts of its evaluations, as their list reads them */
  evaluateStat?: Record<string, Num>
  /** our choice: the posts that show it */
  articles?: Post[]
}

/** Which button confirmed the choice: 1 into the cart, 2 buy now, 0 done. */
export type ChoiceType = 0 | 1 | 2

/** What the option picker hands over with `toggle`. */
export interface OptionChoice {
  type: ChoiceType
  skuId: Id
  skuName: string
  /** of the SKU, whatever discount is shown */
  price: Num
  stock: Num
  cartCount: number
  /** "2025-06-18", or empty */
  planDate: string
  /** label of the time part, or empty */
  planTime: string
  isplan: 0 | 1
  isfleet: 0 | 1
  istable: Num
  /** spare tables */
  table: number
  merchant_id: Id
}
