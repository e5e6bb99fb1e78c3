import { add, refuse } from '../../core'
import type { Db } from '../../db'
import type { StockItem } from './catalogue'
import type { Sheet } from './samples'

/** Rounds a quantity, which can be a fraction, to four decimals. */
export const exact = (num: number) => Number(num.toFixed(4))

export const stockOf = (item: Pick<StockItem, 'stocks'>) =>
  exact(Object.values(item.stocks).reduce((sum, num) => sum + num, 0))

export const storeroomsOf = (db: Db, shopId: number) =>
  db.productCates.filter((cate) => cate.merchant_id === shopId && cate.is_storeroom)

/** The total quantity of each item on a sheet, where it may be on several lines. */
function amounts(db: Db, sheet: Sheet): Map<StockItem, number> {
  const all = new Map<StockItem, number>()
  for (const line of sheet.list) {
    const id = line.product_id || line.after_product_id
    const item = db.stockItems.find((each) => each.id === id)
    if (item) all.set(item, exact((all.get(item) ?? 0) + line.num))
  }
  return all
}

export function put(item: StockItem, num: number, room = item.storeroom_id) {
  item.stocks[room] = exact((item.stocks[room] ?? 0) + num)
}

/**
 * Takes a quantity from the sub-storerooms in turn. `spared`, where the items are moved to, is
 * last.
 */
function take(item: StockItem, num: number, spared = 0) {
  const rooms = Object.keys(item.stocks).map(Number)
  let owed = num
  for (const room of rooms.sort((a, b) => Number(a === spared) - Number(b === spared))) {
    const part = Math.min(owed, item.stocks[room])
    put(item, -part, room)
    owed = exact(owed - part)
  }
}

/** The same item in the catalogue of the shop that it is moved to. */
function itemAt(db: Db, item: StockItem, merchant_id: number): StockItem {
  if (item.merchant_id === merchant_id) return item
  const isTwin = (each: StockItem) =>
    each.merchant_id === merchant_id && each.is_stock && each.name === item.name
  const fresh = { merchant_id, cate_id: 0, storeroom_id: 0, stocks: {}, deals: {}, total_sales: 0 }
  return db.stockItems.find(isTwin) ?? add(db.stockItems, { ...item, ...fresh })
}

/** Adds a sheet's items to the stock, at the target if the sheet names one. */
export function takeIn(db: Db, sheet: Sheet) {
  for (const [item, num] of amounts(db, sheet))
    put(
      itemAt(db, item, sheet.target_id || sheet.merchant_id),
      num,
      sheet.target_cate_id || undefined,
    )
}

/** Issues all of a sheet's items. Refuses if any of them is short. */
export function handOut(db: Db, sheet: Sheet) {
  const wanted = [...amounts(db, sheet)]
  const short = wanted.filter(([item, num]) => stockOf(item) < num)
  if (short.length)
    refuse(
      `库存不足：${short.map(([item]) => `${item.name}仅剩${stockOf(item)}${item.unit}`).join('，')}`,
      409,
    )
  for (const [item, num] of wanted) {
    take(item, num, sheet.target_cate_id)
    item.total_sales += num
  }
  if (sheet.target_id) takeIn(db, sheet)
}
