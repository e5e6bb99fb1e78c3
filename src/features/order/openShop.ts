import { $mRouter } from '@/utils'
import type { Order } from './types'

/** An order without a shop is the platform's own. */
export function openShop({ merchant }: Order) {
  if (merchant?.id) $mRouter.push({ route: '/pages/store/index', query: { mchid: merchant.id } })
}
