import { requireMember } from '@/features/signIn/requireMember'
import { $mRouter, type Id, int, isOne } from '@/utils'
import type { OptionChoice, Product } from './types'

/** The types of purchase that the checkout supports. */
export type ItemType =
  | 'buy_now'
  | 'point_exchange'
  | 'cart'
  | 'combination'
  | 'wholesale'
  | 'group_buy'
  | 'presell_buy'
  | 'multi'

/** One merchant's part of a checkout. */
export interface CheckoutEntry {
  /** absent for the platform's own goods */
  merchant_id?: Id
  item: {
    type: ItemType
    /**
     * a SKU with the chosen options, or ids joined by "," (of cart lines, or of a package's SKUs)
     */
    data: object | string
    /** a campaign's own fields; our choice: `wholesale_id`, `marketing_type` and `marketing_id` */
    [field: string]: unknown
  }
}

/**
 * The checkout's item type: an exchange for points, a presale with a deposit, or a plain purchase.
 */
function typeOf({ point_exchange_type, presell_price }: Product): ItemType {
  if ([2, 4].includes(int(point_exchange_type))) return 'point_exchange'
  return Number(presell_price) > 0 ? 'presell_buy' : 'buy_now'
}

/** The checkout entry for a chosen SKU. A campaign passes its own `type` and `fields`. */
export function buyEntry(
  product: Product,
  choice: OptionChoice,
  type: ItemType = typeOf(product),
  fields: object = {},
): CheckoutEntry {
  const { skuId, cartCount, planDate, planTime, isplan, isfleet, istable, table } = choice
  return {
    merchant_id: product.merchant?.id ?? product.merchant_id,
    item: {
      type,
      data: {
        sku_id: skuId,
        num: cartCount,
        plan: planDate,
        ampm: planTime,
        isplan,
        isfleet,
        // our choice: the number of spare tables
        ...(isOne(istable) && { istable: 1, table }),
      },
      ...fields,
    },
  }
}

/** Opens the checkout with one entry for each merchant. Every kind of purchase starts here. */
export function openCheckout(entries: CheckoutEntry[], mode?: string) {
  requireMember(() =>
    $mRouter.push({ route: '/pages/order/create/order', query: { data: entries, mode } }),
  )
}
