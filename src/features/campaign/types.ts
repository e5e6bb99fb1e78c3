import type { Product, ProductRow } from '@/features/product/types'
import type { Id, Num } from '@/utils/values'

/** A product in a campaign's list. */
export interface OfferRow {
  product_id: Id
  /** our choice: the name `discount_price` */
  product: ProductRow & { wholesale_price?: Num; bargain_price?: Num; discount_price?: Num }
  /** how many members a group needs */
  num?: Num
  sales?: Num
  /** for a group buy: the maximum quantity and its price */
  max_num?: Num
  ladder?: { price: Num }
}

/** A group or a bargain, to which friends can be invited for a limited time. */
export interface Invitation {
  id: Id
  /** "1" running, "2" succeeded, "3" closed */
  state?: Num
  /** Unix seconds */
  end_time: Num
  product_id?: Id
}

export interface GroupRow extends Invitation {
  /** the name of the member who started it */
  member_nickname?: string
  member_head_portrait?: string
  product_picture: string
  product_name: string
  price: Num
  /** how many members it needs, and how many it has */
  total_number: Num
  number: Num
}

export interface GroupMember {
  id: Id
  /** our choice: shows whether the viewer already has a place */
  member_id?: Id
  member?: { head_portrait?: string } | null
  pay_status: Num
  /** -4: the order is closed */
  order_status: Num
}

/** our choice: a group comes with `members` and with `product` or `product_id` */
export interface GroupView extends GroupRow {
  /** the first one started the group */
  members?: GroupMember[] | null
  product?: Partial<Product> | null
}

/** A group with the member's order in it. */
export interface GroupOrder extends GroupRow {
  sku_name?: string
  point_exchange_type?: Num
  product_money: Num
  point?: Num
  gift_flag?: Num
  num?: Num
}

export interface BargainRow extends Invitation {
  baseMember?: { nickname?: string } | null
  /**
   * our choice: the response for one group names the chosen variant `sku`, as the member's list
   * does
   */
  sku?: {
    id: Id
    name?: string
    picture?: string
    price: Num
    baseProduct?: { name: string; picture?: string; merchant_id?: Id }
  }
}

export interface BargainView extends BargainRow {
  /** our choice: the shop, which the checkout needs */
  merchant_id?: Id
  /** the total possible reduction, what is left of it, and the lowest price */
  bargain_money: Num
  surplus_money: Num
  min_money: Num
  /** 1: the viewer can buy it at the current price */
  buy_status: Num
  partake?: {
    bargain_money: Num
    partake?: { member_head_portrait?: string; member_nickname?: string } | null
  }[]
}

export interface PackageEntry {
  status: Num
  product: Product & { remark?: string }
}

export interface Combination {
  price?: Num
  original_price?: Num
  combinationProduct?: PackageEntry[]
}

export interface LiveRoom {
  id: Id
  cover: string
  name: string
  anchor_name?: string
  /** "101" live, "102" scheduled, "103" ended */
  live_status: Num
  start_time: Num
  end_time: Num
  /** our choice: the mini program that shows the broadcast, and its page there */
  appid?: string
  path?: string
}
