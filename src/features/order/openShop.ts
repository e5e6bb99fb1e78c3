import { $mRouter } from '@/utils'
import type { Order } from './types'

/** Opens an order's shop. An order without one belongs to the platform itself. */
export function openShop({ merchant }: Order) {
  if (merchant?.id) $mRouter.push({ route: '/pages/store/index', query: { mchid: merchant.id } })
}
