import { toCents, yuanText } from '../../amounts'
import { now, refuse, text } from '../../core'
import type { Db } from '../../db'
import type { Order } from '../orders/samples'
import { lowestPrice } from '../products/record'
import type { Product, Sku } from '../products/samples'
import type { Campaign } from './samples'

export const isRunning = ({ start_time, end_time }: Campaign) =>
  start_time <= now() && now() < end_time

/** The reason why a campaign is closed, or an empty string while it is open. */
export function whyClosed(campaign: Campaign | undefined): string {
  if (!campaign || campaign.end_time <= now()) return '活动已结束'
  if (now() < campaign.start_time) return '活动还未开始'
  return campaign.product_stock > 0 ? '' : '活动商品已抢完'
}

/** A product's campaign of one type: the one with this id, or else the one that is running. */
export const findCampaign = (db: Db, product: Product, type: unknown, id?: unknown) =>
  db.campaigns.find(
    (each) =>
      each.product_id === product.id &&
      each.type === type &&
      (text(id) ? String(each.id) === text(id) : isRunning(each)),
  )

export function openCampaign(campaign: Campaign | undefined): Campaign {
  const why = whyClosed(campaign)
  return campaign && !why ? campaign : refuse(why, 409)
}

/** The discount or flash sale named in a request. Refuses if it is not open. */
export const namedSale = (db: Db, product: Product, sent: Record<string, unknown>) =>
  sent.marketing_type === 'discount' || sent.marketing_type === 'sec_kill'
    ? openCampaign(findCampaign(db, product, sent.marketing_type, sent.marketing_id))
    : undefined

/** The campaign's price in per cent of the lowest price. All SKUs get the same reduction. */
const rateOf = (campaign: Campaign, product: Product) =>
  (100 * campaign.price) / lowestPrice(product)

/** The price in cents of a SKU in the campaign. */
export const salePrice = (campaign: Campaign, product: Product, sku: Sku) =>
  Math.round((toCents(sku.price) * rateOf(campaign, product)) / 100)

/** The `marketing` data that a campaign's product page needs in addition to the product. */
export function campaignTerms(db: Db, product: Product, query: Record<string, string>) {
  const type = query.sec_kill_type || query.marketing_type
  // The price steps of a group buy are part of the product itself.
  if (!type || type === 'group_buy') return {}
  const campaign = findCampaign(db, product, type, query.marketing_id)
  if (!campaign) return { marketing: [] }
  const { id, start_time, end_time, num, product_stock } = campaign
  return {
    marketing_type: campaign.type,
    marketing_id: id,
    marketing: {
      start_time,
      end_time,
      num,
      product_stock,
      discount: rateOf(campaign, product),
      decimal_reservation_number: 2,
      min_money: yuanText(campaign.price),
    },
  }
}

function moveStock(campaign: Campaign, num: number) {
  campaign.sales += num
  campaign.product_stock -= num
}

export function takeStock(db: Db, order: Order, campaign: Campaign, num: number) {
  moveStock(campaign, num)
  db.campaignSales.push({ order_id: order.id, campaign_id: campaign.id, num })
}

/** Returns an order's pieces to the stock of its campaigns, for all products or only one. */
export function giveStockBack(db: Db, order: Order, productId?: number) {
  db.campaignSales = db.campaignSales.filter(({ order_id, campaign_id, num }) => {
    const campaign = db.campaigns.find((each) => each.id === campaign_id)
    if (order_id !== order.id || !campaign) return true
    if (productId && campaign.product_id !== productId) return true
    moveStock(campaign, -num)
    return false
  })
}
