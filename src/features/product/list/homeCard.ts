import type { Route } from '@/utils/router'
import { int, type Num } from '@/utils/values'
import { productRoute } from '../productRoute'
import type { ProductRow } from '../types'

export type Campaign =
  'product' | 'discount' | 'wholesale' | 'bargain' | 'group' | 'presale' | 'secKill'

/** The rows of a campaign add its own price. */
export interface CampaignRow extends ProductRow {
  marketing_price?: Num
}

export interface Prices {
  now: string
  /** the struck price, when it is higher */
  before?: string
}

/** What a row costs here; nothing when its price isn't shown. */
export function pricesOf(row: CampaignRow, campaign: Campaign): Prices | undefined {
  if (int(row.is_close_price) || row.price === undefined) return undefined
  const member = Number(row.member_discount_price)
  const ownPrice = campaign === 'product' && member > 0 ? member : Number(row.marketing_price)
  const price = Number(row.price)
  const now = ownPrice > 0 && ownPrice < price ? ownPrice : price
  const before = now < price ? price : Number(row.market_price)
  return { now: now.toFixed(2), before: before > now ? before.toFixed(2) : undefined }
}

/** Campaigns that the server calls otherwise in a product's own record. */
const MARKETING: Partial<Record<Campaign, string>> = { group: 'group_buy', secKill: 'sec_kill' }

export const pageOf = ({ id, marketing_id }: CampaignRow, campaign: Campaign): Route =>
  productRoute({ id, marketing_id, marketing_type: MARKETING[campaign] ?? campaign })
