import { couponDiscount, split, toCents } from '../../amounts'
import { findOrRefuse, now, refuse } from '../../core'
import type { Db } from '../../db'
import { readFlag } from '../../fields'
import type { Basket, BasketLine, Item } from '../checkout/baskets'
import { typeOf } from '../coupons/rules'
import type { Coupon } from '../coupons/samples'
import { prizeToTake } from '../lottery/rules'
import type { Member } from '../members/samples'
import type { Order } from '../orders/samples'
import { bargainToBuy, priceReached } from './bargains'
import { groupToJoin, takePlace } from './groups'
import { findCampaign, namedSale, openCampaign, salePrice, takeStock } from './rules'
import type { Bargain, Campaign, Group } from './samples'

/** The campaign terms for one line of an order. `sale` and `agreed` are passed to `linePrice`. */
export interface Deal {
  campaign?: Campaign
  /** the group that the buyer joins */
  group?: Group
  bargain?: Bargain
  /** the coupon won in the lottery that pays for the line */
  prize?: Coupon
  sale?: number
  agreed?: number
}

type Wanted = Pick<BasketLine, 'product' | 'sku' | 'num' | 'cartItem'>

/**
 * A SKU's share of its package's price. The item must name one SKU for each product of the package.
 */
function packagePart(db: Db, item: Item, { sku }: Wanted): number {
  const { product_ids, price } = findOrRefuse(db.combinations, item.combination_id, '套餐不存在')
  const ids = String(item.data).split(',')
  const mismatch = '所选商品与套餐不符'
  if (ids.length !== product_ids.length) refuse(mismatch)
  const skus = product_ids.map((id, at) =>
    findOrRefuse(findOrRefuse(db.products, id).sku, ids[at], mismatch),
  )
  const weights = skus.map((each) => toCents(each.price))
  return split(toCents(price), weights)[skus.indexOf(sku)] ?? refuse(mismatch)
}

/**
 * The campaign terms that apply to a line for this member. Refuses if the campaign is not
 * available.
 */
export function dealFor(db: Db, member: Member, item: Item, line: Wanted): Deal {
  const { product, sku, num, cartItem } = line
  if (item.type === 'combination') return { agreed: packagePart(db, item, line) }
  if (readFlag(item.options?.is_prize)) {
    const prize = prizeToTake(db, member, sku.id, num)
    const price = toCents(sku.price)
    return { prize, agreed: price - couponDiscount(typeOf(db, prize), price) }
  }
  if (item.type === 'group_buy') {
    const [first = refuse('活动已结束', 409)] = product.ladder
    return num < first.num ? refuse(`团购${first.num}${product.unit}起订`) : {}
  }
  if (item.type === 'wholesale') {
    const campaign = openCampaign(findCampaign(db, product, 'wholesale'))
    return { campaign, group: groupToJoin(db, member, product, item.wholesale_id) }
  }
  if (item.marketing_type === 'bargain') {
    const bargain = bargainToBuy(db, member, item.marketing_id, sku, num)
    const campaign = openCampaign(findCampaign(db, product, 'bargain', bargain.campaign_id))
    return { campaign, bargain, agreed: priceReached(bargain) }
  }
  const campaign = cartItem?.campaign_id
    ? openCampaign(db.campaigns.find(({ id }) => id === cartItem.campaign_id))
    : namedSale(db, product, item)
  return campaign ? { campaign, sale: salePrice(campaign, product, sku) } : {}
}

/**
 * Checks that the lines of a checkout may be ordered together, and that the stock covers them all.
 */
export function checkDeals(baskets: Basket[]) {
  const lines = baskets.flatMap((basket) => basket.lines)
  if (lines.length > 1 && lines.some(({ deal }) => deal.bargain || deal.group || deal.prize))
    refuse('活动商品请单独下单')
  for (const { deal, product } of lines) {
    if (!deal.campaign) continue
    const same = lines.filter((line) => line.deal.campaign === deal.campaign)
    const left = deal.campaign.product_stock
    if (same.reduce((sum, line) => sum + line.num, 0) > left)
      refuse(`“${product.name}”活动库存仅剩${left}${product.unit}`, 409)
  }
}

/**
 * Records what a new order takes from its campaigns: stock, a bargain, a place in a group or a
 * prize.
 */
export function closeDeals(db: Db, order: Order, { lines }: Basket) {
  for (const { deal, num } of lines) {
    if (deal.prize) {
      order.coupon_id = deal.prize.id
      Object.assign(deal.prize, { use_order_id: order.id, use_time: now() })
    }
    if (!deal.campaign) continue
    takeStock(db, order, deal.campaign, num)
    if (deal.bargain) deal.bargain.order_id = order.id
    if (deal.campaign.type === 'wholesale') takePlace(db, order, deal.campaign, deal.group)
  }
}
