import { floor, WITHOUT_COUPONS } from '@/features/checkout/amounts'
import { handedItem } from '@/features/checkout/handOff'
import {
  $mHelper,
  asRecord,
  fromCents,
  int,
  isOne,
  readJson,
  toCents,
  withoutFloatError,
} from '@/utils'
import type { RentalCoupon, RentalPreview } from './types'

/** Reads the item from a bike's QR code, or returns undefined if the text is something else. */
export function readBikeCode(text: string) {
  const { type, data } = asRecord(readJson<unknown>(text, {}))
  if (typeof type !== 'string' || !data) return undefined
  return { item: { type, data }, isfleet: int(asRecord(readJson(data, {})).isfleet) }
}

/** Fields that the server adds to the item, or takes out of its `data`. */
const BIKE_FIELDS = ['stock', 'isfleet', 'order', 'merchant_config', 'sku_id', 'num'] as const

/**
 * The fields of the scanned item that are sent with the order. Anybody can print a QR code, and a
 * field such as `use_point` or `coupon_id` would decide something for the rider.
 */
export function orderedItem(get: RentalPreview['get'] = {}) {
  const sent: Record<string, unknown> = get
  return {
    ...handedItem(sent),
    ...Object.fromEntries(
      BIKE_FIELDS.filter((name) => name in sent).map((name) => [name, sent[name]]),
    ),
  }
}

const saving = ({ type, money, discount }: RentalCoupon, goods: number) =>
  isOne(type) ? Number(money) || 0 : floor((goods * (100 - Number(discount))) / 100)

/** The amount to pay first, with the best coupon. `held` is the member's number of points. */
export function depositOf(answer: RentalPreview, type: unknown, held: number) {
  const goods = Number(answer.preview?.product_money) || 0
  const fitting = (WITHOUT_COUPONS.includes(type) ? [] : (answer.coupons ?? [])).filter(
    ({ at_least }) => Number(at_least) <= goods,
  )
  const coupon: RentalCoupon | undefined =
    fitting[$mHelper.getMaxIndex(fitting.map((each) => saving(each, goods)))]
  const left = toCents(goods) - toCents(coupon && saving(coupon, goods))

  const needed = Number(answer.preview?.point) || 0
  const worth = Number(answer.point_config?.convert_rate) * 100
  const cap = Math.min(
    held,
    int(answer.max_use_point),
    worth ? Math.max(0, left) / worth : Infinity,
  )
  return {
    coupon,
    amount: fromCents(Math.max(0, left + toCents(answer.preview?.shipping_money))),
    points: needed && (Math.floor(withoutFloatError(cap)) || needed),
    isAffordable: held >= needed,
  }
}
