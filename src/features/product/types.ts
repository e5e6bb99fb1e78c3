import type { CardState, Coupon } from '@/features/coupon/coupon'
import type { Post } from '@/features/post/post'
import type { Id, Num } from '@/utils/values'

/** A combination of a product's options that can be bought. */
export interface Sku {
  id: Id
  /** the ids of its option values, one for each group, joined by "-" */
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
  /** the colour or the picture's URL, depending on the group's `show_type` */
  data?: string
}

export interface SpecGroup {
  base_spec_id: Id
  title: string
  /** 1 text, 2 colour, 3 picture */
  show_type: Num
  value: SpecValue[]
}

/** A product's merchant, with the fields that product records include. */
export interface ProductMerchant {
  id: Id
  title: string
  cover?: string
  address_name?: string
}

/** A product as sent by list endpoints. */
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
  /** 0: shows price, sales and cart button */
  is_close_price?: Num
  total_sales?: Num
  view?: Num
  /** the option that is selected first in the option sheet */
  sku_name?: string
  is_plan?: Num
  plan_book_id?: Num
  /** 0 free, 1 partly booked, above 1 full */
  plan_status_type?: { type: Num }
  /** 0: the card is greyed out */
  product_status?: Num
  /** 0: cannot be put into the cart */
  status?: Num
  /** the type and id of the campaign that sells it */
  marketing_type?: string
  marketing_id?: Id
  /** 1 money, 2 money and points, 3 money or points, 4 points only */
  point_exchange_type?: Num
  /** our choice: the points price has this name outside the points mall, too */
  point_exchange?: Num
  /** the deposit of a presale, which is paid instead of the price */
  presell_price?: Num
  /**
   * "1" for each: promoters earn commission, it is a presale, nothing is shipped, shipping is free
   */
  is_open_commission?: string
  is_open_presell?: string
  is_virtual?: string
  shipping_type?: string
}

/** The campaign terms in a product record, which are an empty list if there are none. */
export interface ProductMarketing {
  /** the per cent of the price that remains to be paid, and the number of decimals for rounding */
  discount?: Num
  decimal_reservation_number?: Num
  /** the price of a group buy, from `num` pieces on */
  ladder?: { price: Num; num?: Num }
  // our choice: the names of all the terms below
  /** Unix seconds */
  start_time?: Num
  end_time?: Num
  /** how many members a group needs */
  num?: Num
  /** the remaining stock of the campaign */
  product_stock?: Num
  /** the lowest price of a bargain */
  min_money?: Num
}

/** A product as returned by `readProduct`, with the fields for its page and the option sheet. */
export interface Product extends ProductRow {
  sku: Sku[]
  base_attribute_format: SpecGroup[]
  sku_id?: Id
  stock?: Num
  unit?: string
  is_stock_visible?: Num
  max_buy?: Num
  marketing?: ProductMarketing | []
  /** the discount in per cent for the signed-in member; an empty list if there is none */
  memberDiscount?: { discount: Num } | []
  /** for an add-on: its fixed price, and the id of the offer */
  plus_buy_discount?: Num
  plus_buy_id?: Id
  /** 1: the location of the member's event is required */
  is_location_required?: Num
  /** for vehicle hire: free kilometres, kilometres in each charged step, and yuan for each step */
  is_fleet?: Num
  distance_limit?: Num
  distance?: Num
  distance_price?: Num
  /** free hours, and yuan for each further hour */
  hour_limit?: Num
  hour_price?: Num
  /** sold by the table, with one spare table allowed for every `table_rate` tables */
  is_table?: Num
  table_rate?: Num
  covers?: string[]
  intro?: string
  phone?: string
  collect_num?: Num
  /** our choice: the viewer's bookmark of this product */
  myCollect?: { id: Id } | null
  /** whether the viewer has a card that lowers prices */
  memberInfo?: CardState
  presell_time?: Num
  /** our choice: the coupons that can be claimed for it */
  coupons?: Coupon[]
  /** 1: the coupons are issued by the platform */
  coupon_platform?: Num
  /** our choice: the numbers of its reviews, with the same fields as in their list */
  evaluateStat?: Record<string, Num>
  /** our choice: the posts that show the product */
  articles?: Post[]
}

/** The button that confirmed the choice: 1 add to cart, 2 buy now, 0 done. */
export type ChoiceType = 0 | 1 | 2

/** The choice that the option picker emits with `toggle`. */
export interface OptionChoice {
  type: ChoiceType
  skuId: Id
  skuName: string
  /** the SKU's own price, without the displayed discount */
  price: Num
  stock: Num
  cartCount: number
  /** "2025-06-18", or an empty string */
  planDate: string
  /** the label of the time part, or an empty string */
  planTime: string
  isplan: 0 | 1
  isfleet: 0 | 1
  istable: Num
  /** the number of spare tables */
  table: number
  merchant_id: Id
}
