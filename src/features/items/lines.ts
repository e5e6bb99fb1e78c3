import type { SheetHead } from '@/features/stockSheet/types'
import type { UnitOf } from '@/utils/edits'
import { asList, fromCents, int, isOne, sameId, toCents, withoutFloatError } from '@/utils/values'
import type { BasketLine, Item, ItemsAnswer } from './types'
import { sumOf } from './useBasket'

/** A new line has no id until it is sent, since an item's id could be that of a saved line. */
export const plainLine = ({ id, name, stock, picture, barcode, unit }: Item): BasketLine => ({
  product_id: id,
  name,
  stock,
  picture,
  barcode,
  unit,
  num: 1,
})

/**
 * A new line of an expense voucher. It starts with the price agreed with the supplier, if there is
 * one.
 */
export function voucherLine(item: Item): BasketLine {
  const deal = item.deals?.[0]?.price
  const price = Number(deal) ? deal : item.price
  return {
    ...plainLine(item),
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

/** A sheet as the picker edits it. */
export interface Sheet {
  head: SheetHead
  lines: BasketLine[]
}

/**
 * The fields of a sheet that only make sense together: what a line costs, who is paid, and where the
 * items go.
 */
export const unitIn: UnitOf = (field) =>
  field
    .replace(/\b(num|price|width|length|money)$/, 'cost')
    .replace(/\b(receiver|receiver_.*|mobile)$/, 'payee')
    .replace(/\btarget_.*$/, 'target')

/** `current` holds the fields of the head that follow the booking instead of the saved sheet. */
export function readSheet(
  { list, num, ...head }: NonNullable<ItemsAnswer['stockOrder']>,
  current: Partial<SheetHead> = {},
): Sheet {
  const quantity = (line: BasketLine, at: number) => Number(num?.[at] ?? line.num) || 0
  const lines = asList<BasketLine>(list).map((line, at) => ({ ...line, num: quantity(line, at) }))
  return { head: { ...head, ...current }, lines }
}

/**
 * Gives new lines the ids that the server expects: that of their item, or on a voucher, where an item
 * may have several lines, none. our choice: lines typed in by hand get the ids -1, -2 and so on,
 * unique within their sheet.
 */
function numbered(lines: readonly BasketLine[], isVoucher: boolean) {
  let lowest = Math.min(0, ...lines.map(({ id }) => int(id)))
  return lines.map((line) => {
    if (line.id || isVoucher) return line
    return { ...line, id: int(line.product_id) ? line.product_id : --lowest }
  })
}

/**
 * A sheet in the form that the server expects, with separate lists for ids, quantities and lines.
 */
export function writeSheet(head: SheetHead, lines: readonly BasketLine[]) {
  const sum = sumOf(lines)
  const list = numbered(lines, int(head.mode) < 0)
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

/** Whether two lines are about the same item. A line without one is known by its own id. */
const isSame = (one: BasketLine) => (other: BasketLine) =>
  int(one.product_id)
    ? sameId(one.product_id, other.product_id)
    : !!one.id && sameId(one.id, other.id)

/** What was added to a sheet's lines since they were `saved`, as the lines of a new sheet. */
export function addedTo(saved: readonly BasketLine[], lines: readonly BasketLine[]) {
  return lines.flatMap((line): BasketLine[] => {
    const before = saved.find(isSame(line))
    if (!before) return [line]
    const num = withoutFloatError(line.num - before.num)
    const cents = toCents(line.money) - toCents(before.money)
    const money = cents > 0 ? fromCents(cents) : ''
    return num > 0 ? [{ ...line, id: undefined, num, money }] : []
  })
}

/**
 * Combines a saved sheet's lines with those that were picked before it had loaded. An item in both
 * gets the picked quantity, but keeps its saved fields, such as an entered price. What is `extra`
 * comes on top of the saved quantity and amount.
 */
export function withPicked(
  saved: readonly BasketLine[],
  picked: readonly BasketLine[],
  isExtra = false,
) {
  return [
    ...saved.map((line) => {
      const more = picked.find(isSame(line))
      if (!more || !isExtra) return { ...line, ...more, id: line.id }
      const cents = toCents(line.money) + toCents(more.money)
      const money = cents > 0 ? fromCents(cents) : ''
      return { ...line, num: withoutFloatError(line.num + more.num), money }
    }),
    ...picked.filter((line) => !saved.some(isSame(line))),
  ]
}
