import type { FleetInfo } from '@/features/product/hire'
import { asRecord, isOne, readJson, sameId } from '@/utils/values'
import { CARRIER, chosenHalls, LOCAL, PICKUP } from './block'
import type { MerchantBlock } from './types'

// biome-ignore lint/suspicious/noExplicitAny: campaigns put fields of their own into an item
type Item = Record<string, any>
type Entry = { merchant_id?: unknown; item: Item }

/** The fields that the app itself puts into a checkout item. All others are the buyer's choices. */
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

/** An item without the fields that the app itself never puts there. */
export function handedItem(sent: unknown): Item {
  const item = asRecord<Item>(sent)
  const handed = Object.fromEntries(Object.entries(item).filter(([name]) => HANDED.includes(name)))
  // A preset order contains the halls that staff have chosen.
  const plan_book_list = item.options?.plan_book_list
  return plan_book_list ? { ...handed, options: { plan_book_list } } : handed
}

/**
 * The checkout's data without the fields that the app itself never puts there. Anybody can create a
 * link, and one with `use_point` or `invoice_id` would decide something for the buyer without
 * showing it.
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

/**
 * Parses the checkout's data, which is a list with an entry for each merchant, or a single item.
 */
export function readHandOff(data: unknown): Entry[] {
  const sent = readJson<unknown>(data, [])
  const entries = Array.isArray(sent) ? sent : [sent]
  return entries
    .map((entry) => asRecord(entry))
    .filter((entry) => entry.item || entry.type)
    .map((entry) => (entry.item ? { ...entry, item: entry.item } : { item: entry }))
}

/** The fields by which the server identifies one merchant's part. */
export const itemFields = ({ item }: { item: Item }) => ({
  ...item,
  data: typeof item.data === 'string' ? item.data : JSON.stringify(item.data),
})

/** An item's data, which is empty if it contains only ids. */
export const readData = (data: unknown) => asRecord(readJson<unknown>(data, {}))

/** Names the goods of a checkout, however many of each and for whichever day. */
export const goodsOf = (handOff: Entry[]) =>
  handOff.map(({ item: { type, data } }) => readData(data).sku_id ?? `${type} ${data}`).join()

export interface OrderChoices {
  address_id: unknown
  isFullPayment: string | number
  fleet_info: FleetInfo
  /** the points that each part actually uses */
  points: number[]
}

/** The checkout's data with all of the buyer's choices, from which the orders are created. */
export function submission(handOff: Entry[], items: MerchantBlock[], choices: OrderChoices) {
  const { address_id, isFullPayment, fleet_info, points } = choices
  const type = handOff[0]?.item.type
  return handOff.map((entry, at) => {
    const { merchant, preview: block } = items[at]
    const { currentShippingType, currentCompany, currentPickupPoint, invoiceItem } = block
    const kind = sameId(block.is_logistics, 0) ? 5 : currentShippingType?.value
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

/**
 * The checkout's data with what staff have chosen for their customer: the halls, and the trip of a hired
 * car, which is otherwise stored on this device only.
 */
export const preparedFor = (handOff: Entry[], items: MerchantBlock[], trip: FleetInfo): Entry[] =>
  handOff.map((entry, at) => {
    const { merchant, preview } = items[at]
    const { item } = entry
    const data = isOne(preview.isfleet) ? withTrip(item.data, trip) : item.data
    const options = chosenHalls(preview) ?? item.options
    return { merchant_id: merchant.id, ...entry, item: { ...item, data, options } }
  })

/** Adds the trip of a hired car to an item's data. */
export function withTrip(data: unknown, fleet_info: FleetInfo) {
  const record = readData(data)
  // The data of cart lines contains only their ids.
  if (!record.sku_id) return data
  const trip = { ...record, fleet_info }
  return typeof data === 'string' ? JSON.stringify(trip) : trip
}

/** The trip in the checkout's data. In a preset order, it is the one that staff have measured. */
export const handedTrip = (data: unknown): FleetInfo | undefined =>
  readHandOff(data)
    .map(({ item }) => asRecord(readData(item.data).fleet_info))
    .find((trip) => trip.address_from_details) as FleetInfo | undefined
