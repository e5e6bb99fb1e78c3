import { siteLink } from '@/utils/links'

/** What staff scan to open a rider's order. */
export const staffCodeOf = (id: number) => siteLink('/pages/cycle/order/detail', { id })
