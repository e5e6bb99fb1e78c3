import type { Product, ProductRow } from '@/features/product/types'
import type { Id, Num } from '@/utils/values'

/** A product in a campaign's list. */
export interface OfferRow {
  product_id: Id
  /** our choice: the name `discount_price` */
  product: ProductRow & { wholesale_price?: Num; bargain_price?: Num; discount_price?: Num }
  /** members that a group needs */
  num?: Num
  sales?: Num
  /** of a group buy: the most that one may buy, and its price */
  max_num?: Num
  ladder?: { price: Num }
}

/** What friends are invited to for a time: a group or a bargain. */
export interface Invitation {
  id: Id
  /** "1" running, "2" succeeded, "3" closed */
  state?: Num
  /** Unix seconds */
  end_time: Num
  product_id?: Id
}

export interface GroupRow extends Invitation {
  /** its leader */
  member_nickname?: string
  member_head_portrait?: string
  product_picture: string
  product_name: string
  price: Num
  /** members that it needs, and that it has */
  total_number: Num
  number: Num
}

export interface GroupMember {
  id: Id
  /** our choice: tells whether the viewer has a place already */
  member_id?: Id
  member?: { head_portrait?: string } | null
  pay_status: Num
  /** -4: their order is closed */
  order_status: Num
}

/** our choice: a group comes with `members` and with `product` or `product_id` */
export interface GroupView extends GroupRow {
  /** the leader first */
  members?: GroupMember[] | null
  product?: Partial<Product> | null
}

/** A group with what the member has ordered in it. */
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
  /** our choice: the detail names the chosen variant `sku`, as the member's list does */
  sku?: {
    id: Id
    name?: string
    picture?: string
    price: Num
    baseProduct?: { name: string; picture?: string; merchant_id?: Id }
  }
}

export interface BargainView extends BargainRow {
  /** our choice: checkout needs the shop */
  merchant_id?: Id
  /** what can be cut in all, what is left of that, and the lowest price */
  bargain_money: Num
  surplus_money: Num
  min_money: Num
  /** 1: the viewer may buy at the price reached */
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
  /** "101" on air, "102" to come, "103" over */
  live_status: Num
  start_time: Num
  end_time: Num
  /** our choice: the mini program that broadcasts it, and its page there */
  appid?: string
  path?: string
}
