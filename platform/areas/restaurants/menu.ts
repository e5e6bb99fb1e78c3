/*
 * Answers requests for a shop's menu and for the dishes on it, both for kitchen sheets and for
 * orders at a table. The two uses share `menu`, which returns categories and settings, and
 * `listed`, which returns a page of dishes. To reopen something saved, `menu` calls the function
 * its caller passed in, which loads the sheet or order through `changedSheet` or `changedOrder`
 * and turns its lines into a basket. Those two also check that the member may still change it.
 */
import { cateCustom, cookList } from '../../../src/api/kitchen'
import { openProductList, productOpenCate } from '../../../src/api/shop'
import type { Cate } from '../../../src/features/category/types'
import type { Dish, KeptBasket, MenuAnswer } from '../../../src/features/dishes/types'
import { money } from '../../amounts'
import { type Call, type Module, mentions } from '../../core'
import type { Db } from '../../db'
import { worksFor } from '../staff/rules'
import { WRITING } from '../stock/saving'
import { changedSheet, STOCK_TYPES } from './kitchen'
import { changedOrder, paymentTypes } from './openOrders'
import { dishesOf, shopOf } from './rules'
import type { StoredDish } from './samples'

/**
 * A dish has no variants, so its own id doubles as `sku_id`. A dish without courses gets an empty
 * `options` list.
 */
const dishRecord = (dish: StoredDish): Dish => ({
  id: dish.id,
  sku_id: dish.id,
  cate_id: dish.cate_id,
  title: dish.title,
  cover: dish.cover,
  money: money(dish.price),
  unit: dish.unit,
  description: dish.description,
  singleSelect: Number(dish.isSingle),
  super_type: Number(!!dish.courses),
  options: dish.courses ?? [],
})

/** Converts saved lines to those of a basket. */
const basketLines = (
  served: StoredDish[],
  lines: { id: number; product_id: number; num: number }[],
  plan_id: number | '' = '',
) =>
  lines.flatMap(({ id, product_id, num }) =>
    served
      .filter((dish) => dish.id === product_id)
      .map(dishRecord)
      .map(({ title, cover, money: price = 0, options = [], singleSelect, cate_id, unit }) => ({
        id,
        uid: product_id,
        plan_id,
        product_id,
        sku_id: product_id,
        cate_id,
        name: title,
        picture: cover,
        num,
        price,
        unit,
        data: options,
        type: singleSelect,
      })),
  )

/**
 * A menu id that is missing, 0 or not a number sets no limit, and the result is every dish of the
 * shop.
 */
const onMenu = (db: Db, shopId: number, menu: string) =>
  dishesOf(db, shopId).filter(({ menus }) => !Number(menu) || menus.includes(Number(menu)))

/** The categories that contain any of these dishes. */
export function catesOf(db: Db, served: readonly StoredDish[], pid = 0): Cate[] {
  // Works down from `pid` and builds the children first. A category stays if it holds a dish
  // itself or if a child stayed, so branches without dishes disappear.
  return db.dishCates
    .filter((cate) => cate.pid === pid)
    .map(({ id, title }) => ({ id, title, child: catesOf(db, served, id) }))
    .filter(({ id, child }) => child.length || served.some((dish) => dish.cate_id === id))
}

/**
 * Compares the dish's category and its direct parent, so choosing a parent category also finds the
 * dishes of its children, but not those two levels down.
 */
export const isIn = (db: Db, { cate_id }: StoredDish, cateId: unknown) =>
  [cate_id, db.dishCates.find(({ id }) => id === cate_id)?.pid].includes(Number(cateId))

export const menuModule: Module = ({ db, get }) => {
  function menu(call: Call, saved: () => KeptBasket): MenuAnswer {
    const { query, viewer } = call
    const named = db.books.find(({ id }) => id === Number(query.book_id))
    // The shop in the query takes precedence, and the book's shop is used when the query names
    // none.
    const shop = shopOf(db, Number(query.merchant_id) || named?.merchant_id)
    // A book of another shop is ignored, so its title does not appear on this shop's menu.
    const book = named?.merchant_id === shop.id ? named : undefined
    // Without an id the basket is new and `saved` is not called, which also skips the check for
    // changing a saved one.
    const selected = Number(query.id) ? saved() : undefined
    return {
      merchant_id: shop.id,
      list: catesOf(db, onMenu(db, shop.id, query.ccate)),
      book: book && { title: book.title },
      options: {
        auth: STOCK_TYPES.filter(
          (type) => viewer && worksFor(db, viewer, shop.id, WRITING[type]),
        ).map(String),
      },
      config: {
        type: 'one_product',
        title: `${shop.title}点菜`,
        // Dishes ordered in advance belong to a booking, so the app need not ask for the table.
        deskPopup: Number(!Number(query.oid) && !selected),
        showFooter: 1,
        showPopup: 1,
        showNumInput: 1,
        selected,
      },
    }
  }

  function listed(call: Call) {
    const { merchant_id, ccate, cate_id, keyword, price } = call.query
    const found = onMenu(db, shopOf(db, merchant_id).id, ccate).filter(
      (dish) => (!cate_id || isIn(db, dish, cate_id)) && mentions(keyword, dish.title),
    )
    // `filter` made a new array, so sorting in place leaves the tables alone. `desc` puts the
    // dearest first, and any other value that is not empty sorts upwards. Sorting comes before
    // paging, so the order holds across pages.
    if (price) found.sort((a, b) => (a.price - b.price) * (price === 'desc' ? -1 : 1))
    return { models: call.page(found).map(dishRecord) }
  }

  get(cateCustom, (call) =>
    menu(call, () => {
      const sheet = changedSheet(db, call)
      const { merchant_id, names, remark, type, location, use_time, plan_id } = sheet
      // Saved lines are matched to today's menu by dish id. A line whose dish is gone is dropped,
      // and the others show the menu's present name and price instead of the saved ones.
      const list = basketLines(dishesOf(db, merchant_id), sheet.list, plan_id)
      const { target_cate_id } = sheet
      return { merchant_id, names, remark, type, location, use_time, plan_id, target_cate_id, list }
    }),
  )
  get(productOpenCate, (call) =>
    menu(call, () => {
      // The order's lines go into the basket without a booking id, so their `plan_id` is an empty
      // string.
      const { merchant_id, buyer_message, lines } = changedOrder(db, call)
      return {
        merchant_id,
        remark: buyer_message,
        list: basketLines(dishesOf(db, merchant_id), lines),
      }
    }),
  )
  get(cookList, listed)
  // The waiting times in `paymentTypes` stay on the server, and the app gets just names and
  // values.
  get(openProductList, (call) => ({
    ...listed(call),
    typeList: paymentTypes.map(({ name, value }) => ({ name, value })),
  }))
}
