import type { CheckoutEntry } from '@/features/product/checkout'
import {
  asList,
  asRecord,
  fromCents,
  type Id,
  int,
  isOne,
  type Num,
  rowsOf,
  toCents,
} from '@/utils/values'

export interface CartLine {
  id: Id
  product: { id: Id }
  product_name: string
  product_img: string
  sku_id: Id
  sku_name?: string
  sku: { price: Num }
  number: Num
  /** 1: available; otherwise `remark` contains the reason */
  status: Num
  remark?: string
  /** for an add-on, the id of its offer; otherwise 0 */
  plus_buy_id?: Num
}

/** The lines of one merchant in the cart. Without an `id`, the platform itself is the merchant. */
export interface CartGroup {
  merchant: { id?: Id; title?: string; cover?: string }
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

/** Products that a merchant sells at a lower price together with another purchase. */
export interface PlusBuyOffer {
  id: Id
  merchant_id: Id
  name: string
  select_num: Num
  productBuy: PlusBuyProduct[]
}

/** our choice: the response of the cart's list, and the offers beside it. */
export interface Cart {
  carts: CartGroup[]
  lose_efficacy: CartLine[]
  offers: PlusBuyOffer[]
}

/** Fills what the server may leave out or send as null: empty lists, a merchant, a deleted product. */
export function readCart(sent: unknown, offers: unknown): Cart {
  const { carts, lose_efficacy } = asRecord(sent)
  const linesOf = (items: unknown) =>
    asList<CartLine>(items).map((line) => ({
      ...line,
      product: asRecord<CartLine['product']>(line.product),
      sku: asRecord<CartLine['sku']>(line.sku),
    }))
  return {
    carts: asList<CartGroup>(carts).map((group) => ({
      ...group,
      merchant: asRecord(group.merchant),
      items: linesOf(group.items),
    })),
    lose_efficacy: linesOf(lose_efficacy),
    offers: rowsOf<PlusBuyOffer>(offers).map((offer) => ({
      ...offer,
      productBuy: asList(offer.productBuy),
    })),
  }
}

/** The ids of the selected lines. */
export type Ticked = ReadonlySet<string>
export const idOf = ({ id }: CartLine) => String(id)

export const isAddOn = ({ plus_buy_id }: CartLine) => int(plus_buy_id) > 0
/** An add-on has no checkbox, because it is bought together with the other lines. */
export const isSelectable = (line: CartLine) => isOne(line.status) && !isAddOn(line)

/** Whether all selectable lines are selected. */
export function allTicked(lines: CartLine[], ticked: Ticked): boolean {
  const ids = lines.filter(isSelectable).map(idOf)
  return ids.length > 0 && ids.every((id) => ticked.has(id))
}

/** The lines that are bought from a merchant: the selected ones and their add-ons. */
export function boughtLines({ items }: CartGroup, ticked: Ticked): CartLine[] {
  const isTicked = (line: CartLine) => isSelectable(line) && ticked.has(idOf(line))
  if (!items.some(isTicked)) return []
  return items.filter((line) => isTicked(line) || (isAddOn(line) && isOne(line.status)))
}

/** The lines to delete: the selected ones, and the add-ons if no other line remains. */
export const deletedLines = (group: CartGroup, ticked: Ticked) =>
  boughtLines(group, ticked).filter((line) => !isAddOn(line) || allTicked(group.items, ticked))

export const sumOf = (lines: CartLine[]) =>
  fromCents(lines.reduce((sum, { sku, number }) => sum + toCents(sku.price) * int(number), 0))

/**
 * One checkout entry for each shop with selected lines. our choice: `data` contains the lines' ids.
 */
export const cartEntries = (groups: CartGroup[], ticked: Ticked): CheckoutEntry[] =>
  groups.flatMap((group) => {
    const data = boughtLines(group, ticked).map(idOf).join(',')
    return data ? [{ merchant_id: group.merchant.id, item: { type: 'cart', data } }] : []
  })
