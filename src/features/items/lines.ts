import type { SheetHead } from '@/features/stockSheet/types'
import { asList, fromCents, type Id, int, isOne, sameId, toCents } from '@/utils/values'
import type { BasketLine, Item, ItemsAnswer } from './types'
import { sumOf } from './useBasket'

const thing = ({ id, name, stock, picture, barcode, unit }: Item): BasketLine => ({
  product_id: id,
  name,
  stock,
  picture,
  barcode,
  unit,
  num: 1,
})

export const plainLine = (item: Item): BasketLine => ({ id: item.id, ...thing(item) })

/**
 * A new line of an expense voucher. It starts with the price agreed with the supplier, if there is
 * one.
 */
export function voucherLine(item: Item): BasketLine {
  const deal = item.deals?.[0]?.price
  const price = Number(deal) ? deal : item.price
  return {
    ...thing(item),
    price,
    price_origin: price,
    money: price,
    type: item.calc_type,
    width: '',
    length: '',
  }
}

/**
 * The amount of a voucher's line. If it cannot be calculated from quantity and price, the entered
 * amount stays.
 */
export function lineMoney({ num, price, type, width, length, money }: BasketLine) {
  const area =
    isOne(type) && Number(width) > 0 && Number(length) > 0 ? Number(width) * Number(length) : 1
  const cents = toCents(num * Number(price) * area)
  return cents > 0 ? fromCents(cents) : money
}

export const voucherMoney = (lines: readonly BasketLine[]) =>
  fromCents(lines.reduce((sum, { money }) => sum + Math.max(0, toCents(money)), 0))

/** our choice: lines typed in by hand get the ids -1, -2 and so on, unique within their sheet */
export const freeId = (lines: readonly BasketLine[]) =>
  Math.min(0, ...lines.map(({ id }) => int(id))) - 1

/**
 * A sheet in the form that the server expects, with separate lists for ids, quantities and lines.
 */
export function writeSheet(head: SheetHead, list: readonly BasketLine[]) {
  const sum = sumOf(list)
  return {
    ...head,
    ids: list.map(({ id, product_id }) => (int(product_id) ? product_id : id)),
    num: list.map(({ num }) => num),
    list,
    sum,
    count: sum,
    total: list.length,
  }
}

export const readLines = ({ list, num }: NonNullable<ItemsAnswer['stockOrder']>): BasketLine[] =>
  asList<BasketLine>(list).map((line, at) => ({ ...line, num: Number(num?.[at] ?? line.num) || 0 }))

/**
 * Combines a saved sheet's lines with those that were picked before it had loaded. An item in both
 * gets the picked quantity, but keeps its saved id and fields such as an entered price.
 */
export function withPicked(saved: readonly BasketLine[], picked: readonly BasketLine[]) {
  const lines = [...saved]
  for (const line of picked) {
    if (!line.product_id) {
      lines.push({ ...line, id: freeId(lines) })
      continue
    }
    const at = lines.findIndex(
      (each) => saved.includes(each) && sameId(each.product_id, line.product_id),
    )
    if (at < 0) lines.push(line)
    else lines[at] = { ...lines[at], ...line, id: lines[at].id }
  }
  return lines
}

/**
 * A sheet's lines by product or name, so that two people's changes can be merged line by line. Ids
 * are used only for products with several lines, because new lines have no id yet, or the id of
 * their product.
 */
export function byLine<Line extends { id?: Id; product_id?: Id; name: string }>(
  lines: readonly Line[],
): Record<string, Line> {
  const nameOf = ({ product_id, name }: Line) => (int(product_id) ? `product ${product_id}` : name)
  const isOnly = (line: Line) => lines.filter((each) => nameOf(each) === nameOf(line)).length === 1
  return Object.fromEntries(
    lines.map((line, at) => [`${nameOf(line)} ${isOnly(line) ? '' : line.id || `+${at}`}`, line]),
  )
}
/** The lines of a merged record, in which removed ones may be undefined. */
export const linesIn = <Line>(lines: Record<string, Line | undefined>) =>
  Object.values(lines).filter((line): line is Line => !!line)
