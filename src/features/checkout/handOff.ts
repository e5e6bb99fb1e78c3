import type { FleetInfo } from '@/features/product/hire'
import { asRecord, isOne, readJson } from '@/utils/values'
import { CARRIER, LOCAL, PICKUP } from './block'
import type { MerchantBlock } from './types'

// biome-ignore lint/suspicious/noExplicitAny: campaigns put fields of their own into an item
type Item = Record<string, any>
type Entry = { merchant_id?: unknown; item: Item }

/** The fields that a buy path puts into an item. All others are choices of the buyer. */
const HANDED = [
  'type',
  'data',
  'combination_id',
  'combination_num',
  // our choice: the fields by which a campaign names itself
  'marketing_type',
  'marketing_id',
  'wholesale_id',
]

/** An item without the fields that no buy path puts there. */
export function handedItem(sent: unknown): Item {
  const item = asRecord<Item>(sent)
  const handed = Object.fromEntries(Object.entries(item).filter(([name]) => HANDED.includes(name)))
  // A prepared order brings the halls that staff have chosen.
  const plan_book_list = item.options?.plan_book_list
  return plan_book_list ? { ...handed, options: { plan_book_list } } : handed
}

/**
 * The hand-off text without what no buy path puts there. Anybody can write a link, and one with
 * `use_point` or `invoice_id` would choose for the buyer without the page showing it.
 */
export function trustedHandOff(data: string | undefined): string | undefined {
  const sent = readJson<unknown>(data, undefined)
  if (!sent) return data
  const clean = (entry: unknown) => {
    const { merchant_id, item } = asRecord(entry)
    return item ? { merchant_id, item: handedItem(item) } : handedItem(entry)
  }
  return JSON.stringify(Array.isArray(sent) ? sent.map(clean) : clean(sent))
}

/** What a buy path hands over: a list with an entry for each merchant, or one bare item. */
export function readHandOff(data: string | undefined): Entry[] {
  const sent = readJson<unknown>(data, [])
  const entries = Array.isArray(sent) ? sent : [sent]
  return entries
    .map((entry) => asRecord(entry))
    .filter((entry) => entry.item || entry.type)
    .map((entry) => (entry.item ? { ...entry, item: entry.item } : { item: entry }))
}

/** The fields in which the server recognises one merchant's goods again. */
export const itemFields = ({ item }: { item: Item }) => ({
  ...item,
  data: typeof item.data === 'string' ? item.data : JSON.stringify(item.data),
})

export interface OrderChoices {
  address_id: unknown
  isFullPayment: string | number
  fleet_info: FleetInfo
  /** points that each part really uses */
  points: number[]
}

/** The hand-off with everything that the buyer has chosen, as orders are made of it. */
export function submission(handOff: Entry[], items: MerchantBlock[], choices: OrderChoices) {
  const { address_id, isFullPayment, fleet_info, points } = choices
  const type = handOff[0]?.item.type
  return handOff.map((entry, at) => {
    const { merchant, preview: block } = items[at]
    const { currentShippingType, currentCompany, currentPickupPoint, invoiceItem } = block
    const kind = block.is_logistics === 0 ? 5 : currentShippingType?.value
    const item: Item = {
      ...entry.item,
      address_id,
      coupon_id: block.couponItem?.id ?? '',
      buyer_message: block.buyerMessage,
      contract_count: block.contract_count,
    }
    if (block.preview.options) item.options = block.preview.options
    if (kind !== undefined) item.shipping_type = kind
    if (kind === CARRIER && currentCompany) item.company_id = currentCompany.value
    if (kind === PICKUP && currentPickupPoint) item.pickup_id = currentPickupPoint.value
    if (kind === LOCAL) item.distribution_time_out = block.distribution_time_out
    if (invoiceItem?.id) {
      item.invoice_id = invoiceItem.id
      item.invoice_content = block.invoiceContent
    }
    if (points[at]) item.use_point = points[at]
    if (type === 'presell_buy') item.is_full_payment = isFullPayment
    if (isOne(block.isfleet)) item.data = withTrip(item.data, fleet_info)
    return { ...entry, merchant_id: entry.merchant_id ?? merchant.id, item }
  })
}

/** Puts the way of a hired car into an item's data, whichever form that has. */
export function withTrip(data: unknown, fleet_info: FleetInfo) {
  const record = asRecord(readJson<unknown>(data, {}))
  // Lines of the cart are named by their ids alone.
  if (!record.sku_id) return data
  const trip = { ...record, fleet_info }
  return typeof data === 'string' ? JSON.stringify(trip) : trip
}

/** The way that came with the hand-off: a prepared order brings the one that staff had measured. */
export const handedTrip = (data: string | undefined): FleetInfo | undefined =>
  readHandOff(data)
    .map(({ item }) => asRecord(asRecord(readJson<unknown>(item.data, {})).fleet_info))
    .find((trip) => trip.address_from_details) as FleetInfo | undefined
