import type { Route } from '@/utils/router'
import { int } from '@/utils/values'

export type Campaign =
  'product' | 'discount' | 'wholesale' | 'bargain' | 'group' | 'presale' | 'secKill'

/** A product row; the rows of a campaign add its own price and id. */
export interface ProductRow {
  id: number | string
  name: string
  picture: string
  sketch?: string
  price: number | string
  market_price?: number | string
  member_discount_price?: number | string
  /** anything but 0: the price is told on request */
  is_close_price?: number | string
  total_sales?: number | string
  marketing_price?: number | string
  marketing_id?: number | string
}

export interface Prices {
  now: string
  /** the struck price, when it is higher */
  before?: string
}

/** What a row costs here; nothing when its price isn't shown. */
export function pricesOf(row: ProductRow, campaign: Campaign): Prices | undefined {
  if (int(row.is_close_price) || row.price === undefined) return undefined
  const member = Number(row.member_discount_price)
  const ownPrice = campaign === 'product' && member > 0 ? member : Number(row.marketing_price)
  const price = Number(row.price)
  const now = ownPrice > 0 && ownPrice < price ? ownPrice : price
  const before = now < price ? price : Number(row.market_price)
  return { now: now.toFixed(2), before: before > now ? before.toFixed(2) : undefined }
}

const PAGES: Record<Campaign, string> = {
  product: '/pages/product/product',
  discount: '/pages/marketing/discount/product',
  wholesale: '/pages/marketing/wholesale/product',
  bargain: '/pages/marketing/bargain/product',
  group: '/pages/marketing/group/product',
  presale: '/pages/product/product',
  secKill: '/pages/marketing/discount/product',
}

export function pageOf({ id, marketing_id }: ProductRow, campaign: Campaign): Route {
  const sale = campaign === 'secKill' ? { sec_kill_type: 'sec_kill', marketing_id } : {}
  return { route: PAGES[campaign], query: { id, ...sale } }
}
