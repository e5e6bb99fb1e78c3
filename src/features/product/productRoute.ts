import type { Route } from '@/utils/router'
import type { Id } from '@/utils/values'

/** Campaigns with a product page of their own. */
const CAMPAIGN_PAGES: Record<string, string> = {
  discount: '/pages/marketing/discount/product',
  sec_kill: '/pages/marketing/discount/product',
  wholesale: '/pages/marketing/wholesale/product',
  bargain: '/pages/marketing/bargain/product',
  group_buy: '/pages/marketing/group/product',
}

/** The page of a product: that of the campaign which sells it, else the plain one. */
export function productRoute(row: { id: Id; marketing_type?: string; marketing_id?: Id }): Route {
  const { id, marketing_type = '', marketing_id } = row
  const sale = marketing_type === 'sec_kill' ? { sec_kill_type: marketing_type, marketing_id } : {}
  return {
    route: CAMPAIGN_PAGES[marketing_type] ?? '/pages/product/product',
    query: { id, ...sale },
  }
}
