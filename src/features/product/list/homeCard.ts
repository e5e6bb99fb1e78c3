import type { Route } from '@/utils/router'
import type { Num } from '@/utils/values'
import type { PriceTerms } from '../cardPrice'
import { productRoute } from '../productRoute'
import type { ProductRow } from '../types'

export type Campaign =
  'product' | 'discount' | 'wholesale' | 'bargain' | 'group' | 'presale' | 'secKill'

/** our choice: the rows of a campaign have its own price as `marketing_price` */
export interface CampaignRow extends ProductRow {
  marketing_price?: Num
}

export function termsOf(row: CampaignRow, campaign: Campaign): PriceTerms {
  if (campaign === 'product') return {}
  return campaign === 'presale'
    ? { deposit: row.presell_price ?? row.marketing_price }
    : { campaign: row.marketing_price }
}

/** Campaigns with another name in a product's own record. */
const MARKETING: Partial<Record<Campaign, string>> = { group: 'group_buy', secKill: 'sec_kill' }

export const pageOf = ({ id, marketing_id }: CampaignRow, campaign: Campaign): Route =>
  productRoute({ id, marketing_id, marketing_type: MARKETING[campaign] ?? campaign })
