import type { Address } from '@/features/address/types'
import type { Coupon } from '@/features/coupon/coupon'
import type { InvoiceTitle } from '@/features/invoice/titles'
import type { Marketing } from '@/features/order/types'
import type { Num } from '@/utils/values'

/** An option of a picker. */
export interface Choice {
  label: string
  value: number | string
}

export interface PreviewLine {
  product_id: number
  product_name: string
  product_picture: string
  sku_id: number
  sku_name: string
  price: Num
  num: number
  product_original_money: Num
  gift_flag: number
  /** 1 money, 2 money and points, 3 money or points, 4 only points */
  point_exchange_type: Num
  isplan: Num
  planDate: string
  planTime: string
}

/** A hall that can be booked alone or combined with others. */
export interface VenueBook {
  name: string
  value: Num
  multi?: { books?: { name: string; value: Num }[] }
  multi_selected: { id: Num[]; name: string[] }
}

/**
 * The halls and gifts of a part. The buyer's choices are written into this record, which is sent
 * back whole.
 */
export interface BlockOptions {
  plan_book_list?: { books?: VenueBook[]; selected: Num; selected_name: string }
  gift?: {
    is_contain_gift: Num
    max_gift: Num
    selected_ids: number[]
    selected_names: string[]
    gift_list?: { ids?: number[] }
  }
  [field: string]: unknown
}

/** One merchant's part of the preview, as sent by the server. */
export interface BlockPreview {
  products: PreviewLine[]
  preview: {
    /** the amount due for the products, and their price before campaigns */
    product_money: Num
    product_original_money: Num
    shipping_money: Num
    /** the price in points */
    point: number
    options?: BlockOptions
  }
  is_open_logistics: Num
  /** the number 0, not a string: nothing has to be delivered */
  is_logistics: Num
  company?: { id: number; title: string }[]
  pickup_point_config?: {
    buyer_self_lifting: string
    list: { id: number; contact?: string; name?: string; address?: string }[]
    pickup_point_freight: Num
  }
  local_distribution_config?: { is_delivery_shop: string; list: DeliveryDay[] }
  /** the maximum number of points that can be used, and the value of a point in yuan */
  max_use_point: Num
  point_config?: { convert_rate: Num }
  coupons?: Coupon[]
  invoice?: { order_invoice_tax: Num; list?: string[] }
  invoice_is_open: Num
  marketing_details?: Marketing[]
  isfleet: Num
  isplan: Num
  istable: Num
  table: number
  isTableMoney: Num
  contract_count: number
  /** the full price of a presale */
  full_payment?: Num
}

export interface DeliveryDay {
  day: string
  time: { explain: string }[]
}

/** The buyer's choices for one merchant's part, which are kept apart from the server's data. */
export interface BlockChoices {
  pickerShippingType: Choice[]
  currentShippingType?: Choice
  currentCompany?: Choice
  currentPickupPoint?: Choice
  distribution_time_out: string
  isUsePoint: boolean
  use_point: number
  shippingMoney: Num
  couponItem?: Coupon
  discountAmount: Num
  invoiceItem?: InvoiceTitle
  invoiceContent: string
  buyerMessage: string
}

export type Block = BlockPreview & BlockChoices

export interface MerchantBlock<Part = Block> {
  merchant: { id: number; pid: number; title: string; cover: string }
  preview: Part
  operation?: { label: string }[]
  default?: { preSetting?: { moneyLabel?: string } }
}

export interface Preview<Part = Block> {
  items: MerchantBlock<Part>[]
  address?: Address | []
  close_all_logistics: Num
  is_full_mail: Num | boolean
  marketing_details?: Marketing[]
  preview?: { point: number }
}
