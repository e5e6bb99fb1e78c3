import type { Address } from '@/features/address/types'
import type { Coupon } from '@/features/coupon/coupon'
import type { InvoiceTitle } from '@/features/invoice/titles'
import type { Marketing } from '@/features/order/types'
import type { Num } from '@/utils/values'

/** One option of a selector. */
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
  /** 1 money, 2 money and points, 3 either, 4 points only */
  point_exchange_type: Num
  isplan: Num
  planDate: string
  planTime: string
}

/** A hall that can be booked, alone or together with others. */
export interface VenueBook {
  name: string
  value: Num
  multi?: { books?: { name: string; value: Num }[] }
  multi_selected: { id: Num[]; name: string[] }
}

/** What the buyer chooses in place; the server gets the record back whole. */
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

/** One merchant's part of the preview, as the server sends it. */
export interface BlockPreview {
  products: PreviewLine[]
  preview: {
    /** to pay for the goods, and their price before campaigns */
    product_money: Num
    product_original_money: Num
    shipping_money: Num
    /** points that the goods cost */
    point: number
    options?: BlockOptions
  }
  is_open_logistics: Num
  /** the number 0: nothing has to be delivered */
  is_logistics: Num
  company?: { id: number; title: string }[]
  pickup_point_config?: {
    buyer_self_lifting: string
    list: { id: number; contact?: string; name?: string; address?: string }[]
    pickup_point_freight: Num
  }
  local_distribution_config?: { is_delivery_shop: string; list: DeliveryDay[] }
  /** most points that may stand in place of money, and the yuan that each is worth */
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
  /** a presale's whole price */
  full_payment?: Num
}

export interface DeliveryDay {
  day: string
  time: { explain: string }[]
}

/** What the buyer chooses for one merchant; it stands beside what the server sent. */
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
  is_full_mail: Num
  marketing_details?: Marketing[]
  preview?: { point: number }
}
