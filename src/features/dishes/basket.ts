import { holds } from '@/features/category/tree'
import type { Cate } from '@/features/category/types'
import { sumOf } from '@/features/items/useBasket'
import { DISH_BASKETS } from '@/utils/memberKeys'
import {
  asList,
  asRecord,
  type Id,
  int,
  type Num,
  sameId,
  toCents,
  withoutFloatError,
} from '@/utils/values'
import type { Dish, DishLine, KeptBasket, MenuQuery } from './types'

export const amountOf = ({ num, price }: DishLine) => withoutFloatError(num * (Number(price) || 0))
export const moneyOf = (lines: readonly DishLine[]) =>
  withoutFloatError(lines.reduce((sum, line) => sum + amountOf(line), 0))

/** Formats an amount for the menu. Whole yuan have no decimals. */
export function formatNumber(amount?: Num): string {
  const yuan = toCents(amount) / 100
  return Number.isInteger(yuan) ? String(yuan) : yuan.toFixed(2)
}

/**
 * The storage key of a basket. Each shop, menu, booking and room has its own basket. Open orders
 * have separate ones, because the values of their payment types overlap with those of stock sheets.
 */
export function basketKey(query: Partial<MenuQuery>, isOpenOrder: boolean): string {
  const { mchid, ccate = '', oid, b } = query
  const place = int(oid) ? `_o${oid}` : int(b) ? `_b${b}` : ''
  return `${DISH_BASKETS}${mchid || 0}_${ccate}${place}${isOpenOrder ? '_open' : ''}`
}

export const dishLine = (dish: Dish): DishLine => ({
  id: '',
  uid: dish.id,
  product_id: dish.id,
  cate_id: dish.cate_id,
  name: dish.title,
  picture: dish.cover,
  num: 1,
  price: dish.money ?? 0,
  unit: dish.unit,
  data: dish.options ?? [],
  type: dish.singleSelect,
})

export const linesOf = ({ list }: KeptBasket) =>
  asList<DishLine>(list)
    .map((line) => ({ ...line, num: Number(line.num) }))
    .filter(({ num }) => num > 0)

/** What is left of a basket after `sent` has been ordered. */
export const withoutSent = (lines: readonly DishLine[], sent: readonly DishLine[]) =>
  lines.flatMap((line) => {
    const ordered = sent.find(({ uid }) => sameId(uid, line.uid))?.num ?? 0
    return line.num > ordered ? { ...line, num: withoutFloatError(line.num - ordered) } : []
  })

/** The number of dishes of a category in the basket, and their total quantity without fractions. */
export function badgeOf(lines: readonly DishLine[], cate: Cate): string {
  const own = lines.filter(({ cate_id }) => cate.id !== '' && holds(cate, cate_id))
  const portions = own.reduce((sum, { num }) => sum + Math.floor(num), 0)
  return own.length ? `${own.length}/${portions}` : ''
}

/** The fields of a new basket besides its lines and head. */
export const newBasket = (location: string, plan_id?: Id) => ({
  plan_id,
  location,
  mode: 0,
  mode_name: '非收支',
  use_time: '',
  data: { names: '' },
  ids: [],
  num: [],
  cates: {},
  cates_count: {},
})

/**
 * The basket in the form that is sent to the server and stored on the device. `base` is a new
 * basket or the saved one. Only its lines, totals and the lists derived from them are replaced.
 */
export function writeBasket<Base extends KeptBasket>(
  base: Base,
  lines: readonly DishLine[],
  categories: readonly Cate[],
  oid: Id = '',
) {
  const cateIds = categories.map(({ id }) => id).filter((id) => id !== '')
  const cates: Record<Id, Record<Id, number>> = Object.fromEntries(cateIds.map((id) => [id, {}]))
  for (const { cate_id, uid, num } of lines) cates[cate_id] = { ...cates[cate_id], [uid]: num }
  // our choice: emptying the basket also lists every saved line in `deleteIds`
  const deleteIds = asList<DishLine>(base.list)
    .map(({ id }) => id)
    .filter((id) => id && !lines.some((line) => sameId(line.id, id)))
  return {
    ...base,
    list: lines.map((line) => ({
      ...line,
      ...(!line.id && { plan_id: oid }),
      money: amountOf(line),
    })),
    total: lines.length,
    count: sumOf(lines),
    money: moneyOf(lines),
    data: {
      cates_count: Object.fromEntries(cateIds.map((id) => [id, 0])),
      ...asRecord(base.data),
      ids: lines.map(({ uid }) => uid),
      num: lines.map(({ num }) => num),
      deleteIds,
      cates,
    },
  }
}

export type BasketRecord = ReturnType<typeof writeBasket<KeptBasket>>
