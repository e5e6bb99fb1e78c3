/*
 * Derives a basket's delivery methods, carriers and freight from the settings of its shop.
 * `deliveryOf` supplies those settings to the other rules, and a line counts as shipped only if
 * its product has `is_logistics`. Nothing is stored here, so each call works from the current
 * tables.
 */
import dayjs from 'dayjs'
import { freight, isDeliveryFree, type ShippingType } from '../../amounts'
import { text } from '../../core'
import type { Db } from '../../db'
import type { Address } from '../addresses/samples'
import { type Basket, goodsMoney } from '../checkout/baskets'
import { regionIn, address as regionOf } from '../regions/rules'
import type { Delivery } from './samples'

const isShipped = ({ lines }: Basket) => lines.some((line) => line.product.is_logistics)

/**
 * A shop without a row of its own gets all carriers, but no pickup points and no local hours.
 */
export function deliveryOf(db: Db, { merchant }: Basket): Delivery {
  const own = db.deliveries.find((each) => each.merchant_id === merchant.id)
  const everyCarrier = db.carriers.map((carrier) => carrier.id)
  const plain = { free_from: 0, pickup_freight: 0, pickup: [], local_freight: 0, local: [] }
  return own ?? { ...plain, merchant_id: merchant.id, carriers: everyCarrier }
}

/** The delivery methods for a basket, the preferred one first. Services have none. */
export function deliveryKinds(db: Db, basket: Basket): ShippingType[] {
  if (!isShipped(basket)) return []
  const { carriers, pickup, local } = deliveryOf(db, basket)
  // The order of this array is the order of preference, and an empty list removes its method. Shop
  // 6 has a carrier and a pickup point but no local hours, so it offers [1, 2].
  const offered: [ShippingType, unknown[]][] = [
    [1, carriers],
    [2, pickup],
    [4, local],
  ]
  return offered.filter(([, ways]) => ways.length).map(([kind]) => kind)
}

export const carriersOf = (db: Db, basket: Basket) =>
  db.carriers.filter((carrier) => deliveryOf(db, basket).carriers.includes(carrier.id))

export function freightOf(
  db: Db,
  basket: Basket,
  kind: ShippingType,
  address: Address | undefined,
  carrierId: unknown,
): number {
  const offered = carriersOf(db, basket)
  // Ids are compared as text because `carrierId` can have any type. An id that the shop doesn't
  // offer falls back to its first carrier.
  const carrier = offered.find((each) => String(each.id) === text(carrierId)) ?? offered[0]
  const shipped = basket.lines.filter((line) => line.product.is_logistics)
  return freight(
    kind,
    {
      goods: goodsMoney(basket).goods,
      pieces: shipped.reduce((sum, line) => sum + line.num, 0),
      far: !!address && regionOf(regionIn(address)).province_id !== basket.merchant.province_id,
    },
    deliveryOf(db, basket),
    carrier,
  )
}

export const isFreeDelivery = (db: Db, basket: Basket) =>
  isShipped(basket) && isDeliveryFree(goodsMoney(basket).goods, deliveryOf(db, basket))

/** The next delivery times of the shop's own driver. */
export const localTimes = (db: Db, basket: Basket) =>
  [1, 2, 3].map((days) => ({
    day: dayjs().add(days, 'day').format('YYYY-MM-DD'),
    time: deliveryOf(db, basket).local.map((explain) => ({ explain })),
  }))
