import { $mRouter, type Id } from '@/utils'

/** Opens the shop of an order or of goods in the cart. Those without one are the platform's own. */
export function openShop({ merchant }: { merchant?: { id?: Id } | null }) {
  if (merchant?.id) $mRouter.push({ route: '/pages/store/index', query: { mchid: merchant.id } })
}
