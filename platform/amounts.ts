import type { Product, Sku } from './areas/products/samples'

// All amounts are whole cents, computed here from the platform's own records. Amounts that the app
// displays are never trusted.

/** Converts yuan to cents. Digits after the second decimal are dropped. */
export const toCents = (yuan: number | string) => Math.floor(Math.round(Number(yuan) * 1e6) / 1e4)

/** Formats cents as responses carry them: "12.50". */
export const money = (cents: number) => (cents / 100).toFixed(2)

/** Formats an amount in yuan in the same way. */
export const yuanText = (yuan: number | string) => money(toCents(yuan))

/** The price in cents for the holder of a member card. */
export const memberPrice = (cents: number, product: Pick<Product, 'member_discount'>) =>
  Math.round((cents * (100 - product.member_discount)) / 100)

/** The kinds of purchase that checkout accepts. */
export const itemTypes = [
  'buy_now',
  'point_exchange',
  'cart',
  'combination',
  'wholesale',
  'group_buy',
  'presell_buy',
] as const
export type ItemType = (typeof itemTypes)[number]

interface Purchase {
  type: ItemType
  num: number
  /** spare tables */
  tables?: number
  /** the buyer holds a member card */
  card?: boolean
  /** its price in yuan as an add-on to another purchase */
  addOn?: number
  /** The unit price in cents during a discount or flash sale. A member card still applies. */
  sale?: number
  /** The unit price in cents that a bargain or package has fixed. No discount applies to it. */
  agreed?: number
  /** a presale paid in full at once */
  full?: boolean
}

export interface LinePrice {
  /** The unit price before (`list`) and after (`unit`) campaigns. */
  list: number
  unit: number
  /** The line's total before campaigns, the amount due now, and a presale's balance. */
  original: number
  money: number
  rest: number
  /** The points that the line costs in addition to money, or instead of it. */
  point: number
}

/** What a line of `num` pieces costs. */
export function linePrice(product: Product, sku: Sku, purchase: Purchase): LinePrice {
  const { type, num, tables = 0, card, addOn, sale, agreed, full } = purchase
  const pieces = num + (product.is_table_money ? tables : 0)
  const point = [2, 4].includes(product.point_exchange_type) ? product.point_exchange * num : 0
  if (product.point_exchange_type === 4) {
    return { list: 0, unit: 0, original: 0, money: 0, rest: 0, point }
  }

  const list = toCents(sku.price)
  let unit = sale ?? list
  if (addOn) unit = toCents(addOn)
  else if (type === 'wholesale' && sku.wholesale_price > 0) unit = toCents(sku.wholesale_price)
  else if (type === 'group_buy') {
    const step = product.ladder.filter((each) => each.num <= num).pop()
    if (step) unit = toCents(step.price)
  }
  if (card) unit = memberPrice(unit, product)
  unit = agreed ?? unit

  // A presale's deposit overrides every other price.
  const deposit = toCents(product.presell_price)
  if (deposit > 0) unit = full ? list : deposit
  const rest = deposit > 0 && !full ? (list - deposit) * pieces : 0
  return { list, unit, original: list * pieces, money: unit * pieces, rest, point }
}

type HirePrices = Pick<
  Product,
  'distance_limit' | 'distance' | 'distance_price' | 'hour_limit' | 'hour_price'
>

/** What a trip costs beyond the kilometres and hours that the price includes. */
export function hireFees(prices: HirePrices, trip: { km: number; hours: number }, num: number) {
  const km = Math.max(0, trip.km - prices.distance_limit)
  const hours = Math.max(0, trip.hours - prices.hour_limit)
  const fee = prices.distance ? (km * prices.distance_price * num) / prices.distance : 0
  return {
    // whole yuan; 0.7 km at 5 yuan must not count as 3.4999…
    distance: Math.round(Number(fee.toFixed(6))) * 100,
    hour: Math.round(hours * toCents(prices.hour_price) * num),
  }
}

/** Delivery kinds: 1 carrier, 2 pickup, 4 local delivery, 5 nothing to deliver. */
export type ShippingType = 1 | 2 | 4 | 5

/** A merchant's delivery prices, in yuan. */
export interface DeliveryPrices {
  /** The value of goods from which delivery is free. 0 means never. */
  free_from: number
  pickup_freight: number
  local_freight: number
}
/**
 * A carrier's prices in yuan: first piece, each further piece, and a surcharge between provinces.
 */
export interface CarrierPrices {
  first: number
  next: number
  far: number
}

export function freight(
  kind: ShippingType,
  parcel: { goods: number; pieces: number; far: boolean },
  prices: DeliveryPrices,
  carrier: CarrierPrices | undefined,
): number {
  if (kind === 5 || isDeliveryFree(parcel.goods, prices)) return 0
  if (kind === 2) return toCents(prices.pickup_freight)
  if (kind === 4) return toCents(prices.local_freight)
  if (!carrier) return 0
  const { first, next, far } = carrier
  return (
    toCents(first) +
    toCents(next) * Math.max(0, parcel.pieces - 1) +
    (parcel.far ? toCents(far) : 0)
  )
}

export const isDeliveryFree = (goods: number, { free_from }: DeliveryPrices) =>
  free_from > 0 && goods >= toCents(free_from)

/** In yuan; `type` 1 takes `money` off, `type` 2 leaves `discount` per cent to pay. */
export interface CouponValue {
  type: 1 | 2
  money: number
  discount: number
  at_least: number
}

/** A coupon's discount on the goods it applies to. It is 0 below the minimum spend. */
export function couponDiscount(coupon: CouponValue, goods: number): number {
  if (goods < toCents(coupon.at_least)) return 0
  return coupon.type === 1
    ? Math.min(toCents(coupon.money), goods)
    : Math.floor((goods * (100 - coupon.discount)) / 100)
}

/** Cents that one point is worth. */
export const pointCents = 1

/** Points may pay a tenth of the goods. */
export const maxPoints = (goods: number) => Math.floor(goods / 10 / pointCents)

/** The points that are actually used: limited by the balance, the maximum and the price. */
export const usedPoints = (wanted: number, held: number, goods: number, discount: number) =>
  Math.max(
    0,
    Math.min(
      Math.floor(wanted),
      held,
      maxPoints(goods),
      Math.floor((goods - discount) / pointCents),
    ),
  )

/** `rate` is in per cent. It is scaled to an integer first, to avoid floating-point errors. */
export const invoiceTax = (rate: number, goods: number, discount: number) =>
  Math.floor((Math.round(rate * 1e4) * (goods - discount)) / 1e6)

export interface Amounts {
  /** the goods before and after campaigns */
  original: number
  goods: number
  coupon: number
  point: number
  tax: number
  freight: number
  hire: number
}

export const total = ({ goods, coupon, point, tax, freight, hire }: Omit<Amounts, 'original'>) =>
  Math.max(0, goods - coupon - point + tax + freight + hire)

/** Splits a whole number by weights; the parts add up to it exactly. */
export function split(whole: number, weights: readonly number[]): number[] {
  let weightLeft = weights.reduce((sum, weight) => sum + weight, 0)
  let left = whole
  return weights.map((weight) => {
    const part = weightLeft > 0 ? Math.round((left * weight) / weightLeft) : 0
    weightLeft -= weight
    left -= part
    return part
  })
}

/**
 * A top-up of at least `price` earns the bonus `give_price`, in yuan. Lists are sorted by price.
 */
export interface RechargeOffer {
  price: number
  give_price: number
}

export const rechargeBonus = (offers: readonly RechargeOffer[], cents: number) =>
  toCents(offers.filter((offer) => toCents(offer.price) <= cents).pop()?.give_price ?? 0)
