import type { CheckoutEntry } from '@/features/product/checkout'
import { fromCents, type Id, int, isOne, type Num, toCents } from '@/utils/values'

export interface CartLine {
  id: Id
  product: { id: Id }
  product_name: string
  product_img: string
  sku_id: Id
  sku_name?: string
  sku: { price: Num }
  number: Num
  /** 1: can be bought; else `remark` tells why not */
  status: Num
  remark?: string
  /** above 0: an add-on, which the offer of this id sells beside another purchase */
  plus_buy_id?: Num
}

/** What the cart holds of one merchant. */
export interface CartGroup {
  merchant: { id: Id; title: string; cover: string }
  status: Num
  items: CartLine[]
}

export interface PlusBuyProduct {
  id: Id
  name: string
  picture: string
  plus_buy_discount: Num
  price?: Num
}

/** Products that a merchant sells cheaper beside another purchase. */
export interface PlusBuyOffer {
  id: Id
  merchant_id: Id
  name: string
  select_num: Num
  productBuy: PlusBuyProduct[]
}

/** The ids of the lines that are ticked. */
export type Ticked = ReadonlySet<string>
export const idOf = ({ id }: CartLine) => String(id)

export const isAddOn = ({ plus_buy_id }: CartLine) => int(plus_buy_id) > 0
/** An add-on has no tick of its own: it goes with what is bought beside it. */
export const isSelectable = (line: CartLine) => isOne(line.status) && !isAddOn(line)

/** Whether all that can be ticked is. */
export function allTicked(lines: CartLine[], ticked: Ticked): boolean {
  const ids = lines.filter(isSelectable).map(idOf)
  return ids.length > 0 && ids.every((id) => ticked.has(id))
}

/** What is bought of a merchant's lines: the ticked ones, and the add-ons with them. */
export function boughtLines({ items }: CartGroup, ticked: Ticked): CartLine[] {
  const isTicked = (line: CartLine) => isSelectable(line) && ticked.has(idOf(line))
  if (!items.some(isTicked)) return []
  return items.filter((line) => isTicked(line) || (isAddOn(line) && isOne(line.status)))
}

/** What deleting the ticked lines takes out: add-ons stay as long as something is left beside them. */
export const deletedLines = (group: CartGroup, ticked: Ticked) =>
  boughtLines(group, ticked).filter((line) => !isAddOn(line) || allTicked(group.items, ticked))

export const sumOf = (lines: CartLine[]) =>
  fromCents(lines.reduce((sum, { sku, number }) => sum + toCents(sku.price) * int(number), 0))

/** One checkout entry for each shop with ticked lines. our choice: `data` is their ids. */
export const cartEntries = (groups: CartGroup[], ticked: Ticked): CheckoutEntry[] =>
  groups.flatMap((group) => {
    const data = boughtLines(group, ticked).map(idOf).join(',')
    return data ? [{ merchant_id: group.merchant.id, item: { type: 'cart', data } }] : []
  })
