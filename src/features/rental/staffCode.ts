import { siteLink } from '@/utils/links'

/** The link in the QR code with which staff open a rider's order. */
export const staffCodeOf = (id: number) => siteLink('/pages/cycle/order/detail', { id })
