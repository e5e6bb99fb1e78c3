import { hasId } from '@/utils'
import { asList, asRecord, int, isEmptyRecord, isOne, type Num, sameId } from '@/utils/values'
import type {
  Block,
  BlockChoices,
  BlockOptions,
  BlockPreview,
  Choice,
  MerchantBlock,
  PreviewLine,
  VenueBook,
} from './types'

/** The delivery types. 5 means that nothing has to be delivered. */
export const CARRIER = 1
export const PICKUP = 2
export const LOCAL = 4

const KINDS: Choice[] = [
  { label: '物流配送', value: CARRIER },
  { label: '买家自提', value: PICKUP },
  { label: '本地配送', value: LOCAL },
]

/** The delivery types that a merchant offers. The list is empty if nothing has to be delivered. */
function shippingTypes(block: BlockPreview): Choice[] {
  const { pickup_point_config, local_distribution_config } = block
  if (!isOne(block.is_logistics)) return []
  const offered = [
    isOne(block.is_open_logistics),
    pickup_point_config?.buyer_self_lifting === '1',
    local_distribution_config?.is_delivery_shop === '1',
  ]
  return KINDS.filter((_, at) => offered[at])
}

export const companies = ({ company }: BlockPreview): Choice[] =>
  (company ?? []).map(({ id, title }) => ({ label: title, value: id }))

export const pickupPoints = ({ pickup_point_config }: BlockPreview): Choice[] =>
  (pickup_point_config?.list ?? []).map(({ id, contact, name, address }) => ({
    label: [contact || '无名', name || '未知', address || '未知'].join(' - '),
    value: id,
  }))

const deliveryDays = ({ local_distribution_config }: BlockPreview) =>
  local_distribution_config?.list ?? []

/** A time for local delivery in the form that the order stores. */
const deliveryTime = (day: string, explain: string) => `${day} ${explain}`

const deliveryTimes = (block: BlockPreview) =>
  deliveryDays(block).flatMap(({ day, time }) =>
    asList<{ explain: string }>(time).map(({ explain }) => deliveryTime(day, explain)),
  )

/** The chosen option if it is still offered, otherwise the first one. */
const stillOffered = (offered: Choice[], chosen?: Choice) =>
  offered.find(({ value }) => sameId(value, chosen?.value)) ?? offered[0]

/**
 * A merchant's part with the buyer's choices. Those made `before` are kept if they are still valid.
 * Otherwise the first option of each kind is selected. `handed` contains the halls that staff have
 * chosen for a preset order.
 */
export function prepareBlock(
  sent: MerchantBlock,
  before?: Block,
  handed?: BlockOptions,
): MerchantBlock {
  const { preview } = sent
  const pickerShippingType = shippingTypes(preview)
  const times = deliveryTimes(preview)
  const contents = preview.invoice?.list ?? []
  const currentShippingType = stillOffered(pickerShippingType, before?.currentShippingType)
  const isPickup = currentShippingType?.value === PICKUP
  const couponItem = preview.coupons?.find(({ id }) => sameId(id, before?.couponItem?.id))
  const choices: BlockChoices = {
    pickerShippingType,
    currentShippingType,
    currentCompany: stillOffered(companies(preview), before?.currentCompany),
    currentPickupPoint: stillOffered(pickupPoints(preview), before?.currentPickupPoint),
    distribution_time_out:
      times.find((time) => time === before?.distribution_time_out) ?? times[0] ?? '',
    isUsePoint: before?.isUsePoint ?? false,
    use_point: before?.use_point ?? 0,
    shippingMoney: isPickup
      ? (preview.pickup_point_config?.pickup_point_freight ?? 0)
      : (before?.shippingMoney ?? preview.preview.shipping_money),
    couponItem,
    discountAmount: (couponItem && before?.discountAmount) || 0,
    invoiceItem: before?.invoiceItem,
    invoiceContent:
      contents.find((content) => content === before?.invoiceContent) ?? contents[0] ?? '',
    buyerMessage: before?.buyerMessage ?? '',
  }
  const earlier = before?.preview.options ?? handed
  // When the last hall is taken, the server may send no options at all.
  if (earlier?.plan_book_list?.selected) preview.preview.options = asRecord(preview.preview.options)
  keepOptions(preview.preview.options, earlier)
  // The platform's own goods have no merchant.
  const merchant = asRecord<MerchantBlock['merchant']>(sent.merchant)
  return { ...sent, merchant, preview: { ...preview, ...choices } }
}

/**
 * Keeps the halls and gifts chosen before. A hall that somebody else has taken since stays chosen, so
 * that the server refuses it. Without it, the order would be for another hall or for none. The lists
 * that the choices are written into may come as null or in an empty record, so they are always set.
 */
function keepOptions(options?: BlockOptions, before?: BlockOptions) {
  const chosen = before?.plan_book_list
  const earlier = asList<VenueBook>(chosen?.books)
  const hall = earlier.find(({ value }) => sameId(value, chosen?.selected))
  const books = asList<VenueBook>(options?.plan_book_list?.books)
  if (options && hall) {
    if (!books.some(({ value }) => sameId(value, hall.value))) books.push(hall)
    const selected = { books, selected: hall.value, selected_name: hall.name }
    options.plan_book_list = { ...options.plan_book_list, ...selected }
  }
  for (const book of books) {
    const { multi_selected } = earlier.find(({ value }) => sameId(value, book.value)) ?? book
    const id = [...asList<Num>(multi_selected?.id)]
    const name = [...asList<string>(multi_selected?.name)]
    const offered = asList<{ name: string; value: Num }>(book.multi?.books)
    const taken = id
      .map((value, at) => ({ value, name: name[at] ?? '' }))
      .filter(({ value }) => !offered.some((each) => sameId(each.value, value)))
    if (taken.length) book.multi = { books: [...offered, ...taken] }
    book.multi_selected = { id, name }
  }

  const gift = options?.gift
  if (!gift || isEmptyRecord(gift)) return
  const { selected_ids, selected_names } = before?.gift ?? gift
  const allowed = gift.gift_list?.ids
  const kept = asList<number>(selected_ids)
    .map((id, at) => ({ id, name: selected_names?.[at] ?? '' }))
    .filter(({ id }) => !allowed || hasId(allowed, id))
  gift.selected_ids = kept.map(({ id }) => id)
  gift.selected_names = kept.map(({ name }) => name)
}

/**
 * Names the choices made `before` that are no longer offered. What belongs to another delivery type than
 * the chosen one does not matter.
 */
export function lostChoices(before: Block, now: Block): string[] {
  const isLost = (chosen?: Choice, current?: Choice) =>
    !!chosen && !sameId(chosen.value, current?.value)
  const giftsOf = ({ preview }: Block) => asList<number>(preview.options?.gift?.selected_ids)
  const isOtherType = isLost(before.currentShippingType, now.currentShippingType)
  const type = isOtherType ? undefined : now.currentShippingType?.value
  const time = before.distribution_time_out
  const choices: [name: string, isLost: boolean][] = [
    ['配送方式', isOtherType],
    ['快递公司', type === CARRIER && isLost(before.currentCompany, now.currentCompany)],
    ['自提点', type === PICKUP && isLost(before.currentPickupPoint, now.currentPickupPoint)],
    ['配送时间', type === LOCAL && !!time && time !== now.distribution_time_out],
    ['优惠券', !!before.couponItem && !now.couponItem],
    ['赠品', giftsOf(before).some((id) => !hasId(giftsOf(now), id))],
  ]
  return choices.filter(([, isLost]) => isLost).map(([name]) => name)
}

/** Chooses a hall and removes the halls that were combined with others. */
export function bookChange(options: BlockOptions, value: unknown) {
  const list = options.plan_book_list
  const book = list?.books?.find((each) => sameId(each.value, value))
  if (!list || !book) return
  Object.assign(list, { selected: book.value, selected_name: book.name })
  clearOthers(options)
}

/** Combines a hall with the chosen one, or removes it again. */
export function multiBookChange(options: BlockOptions, entry: { name: string; value: unknown }) {
  const list = options.plan_book_list
  const book = list?.books?.find((each) => sameId(each.value, list.selected))
  if (!book || sameId(entry.value, book.value)) return
  const { id, name } = book.multi_selected
  const at = id.findIndex((each) => sameId(each, entry.value))
  if (at < 0) {
    id.push(entry.value as number)
    name.push(entry.name)
  } else {
    id.splice(at, 1)
    name.splice(at, 1)
  }
  clearOthers(options)
}

function clearOthers({ plan_book_list: list }: BlockOptions) {
  for (const book of list?.books ?? [])
    if (!sameId(book.value, list?.selected)) book.multi_selected = { id: [], name: [] }
}

/**
 * The chosen hall and the halls combined with it, in a form that is short enough for a link. It is
 * undefined if none is chosen.
 */
export function chosenHalls({ preview }: BlockPreview): BlockOptions | undefined {
  const list = preview.options?.plan_book_list
  const book = list?.books?.find(({ value }) => sameId(value, list.selected))
  return list && book && { plan_book_list: { ...list, books: [{ ...book, multi: undefined }] } }
}

/** Selects or deselects a gift. Returns false if no more gifts can be selected. */
export function toggleGift(
  { selected_ids, selected_names, max_gift }: NonNullable<BlockOptions['gift']>,
  { product_id, product_name, num }: PreviewLine,
): boolean {
  const chosen = selected_ids.findIndex((id) => sameId(id, product_id))
  if (chosen >= 0) {
    selected_ids.splice(chosen, 1)
    selected_names.splice(chosen, 1)
    return true
  }
  if (selected_ids.length >= int(max_gift)) return false
  selected_ids.push(product_id)
  selected_names.push(`${product_name} x ${num}`)
  return true
}

export const needsGift = ({ preview }: BlockPreview) =>
  isOne(preview.options?.gift?.is_contain_gift) && !preview.options?.gift?.selected_ids.length
