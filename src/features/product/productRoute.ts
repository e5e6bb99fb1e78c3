import type { Route } from '@/utils/router'
import type { Id } from '@/utils/values'

/** Campaigns that have their own product page. */
const CAMPAIGN_PAGES: Record<string, string> = {
  discount: '/pages/marketing/discount/product',
  sec_kill: '/pages/marketing/discount/product',
  wholesale: '/pages/marketing/wholesale/product',
  bargain: '/pages/marketing/bargain/product',
  group_buy: '/pages/marketing/group/product',
}

/** The route of a product's page, which depends on the campaign that sells it. */
export function productRoute(row: { id: Id; marketing_type?: string; marketing_id?: Id }): Route {
  const { id, marketing_type = '', marketing_id } = row
  const sale = marketing_type === 'sec_kill' ? { sec_kill_type: marketing_type, marketing_id } : {}
  return {
    route: CAMPAIGN_PAGES[marketing_type] ?? '/pages/product/product',
    query: { id, ...sale },
  }
}
