import { cateCustom, cookList } from '@/api/kitchen'
import { openProductList, orderItemsCreate, productOpenCate } from '@/api/shop'
import { StockOrderEdit } from '@/api/stock'
import type { Choice, StockOrder } from '@/features/stockSheet/types'
import { withQuery } from '@/kit'
import { $http, can, type Id, type Rights } from '@/utils'
import type { Route } from '@/utils/router'
import { type BasketRecord, dishLine } from './basket'
import type { Dish, DishLine, KeptBasket, MenuQuery } from './types'

/** The differences between the two pages for ordering dishes. */
export interface DishKind {
  urls: [cates: string, dishes: string]
  /** staff enter the order: hides details that a waiter does not need */
  isOpenOrder: boolean
  /** the smallest portion of a dish */
  portion: 1 | 0.5
  lineOf: (dish: Dish) => DishLine
  /** the available types; `typeList` comes with the dishes */
  types: (rights: Rights | undefined, typeList: Choice[]) => Choice[]
  records: Route
  newItem: { text: string; query?: object }
  /** Converts a saved basket back, where `send` changes its form. */
  readSaved?: (saved: KeptBasket) => KeptBasket
  /** Saves the basket and returns the route of the page that shows the result. */
  send: (basket: BasketRecord, query: Partial<MenuQuery>) => Promise<Route | undefined>
}

/** Each type needs the right whose code is its value. */
const STAFF_TYPES: Choice[] = [
  { name: '入库', value: 1 },
  { name: '申领', value: 2 },
  { name: '申购', value: 3 },
]

export const KITCHEN_ORDER: DishKind = {
  urls: [cateCustom, cookList],
  isOpenOrder: false,
  portion: 1,
  lineOf: dishLine,
  types: (rights) => STAFF_TYPES.filter(({ value }) => can(rights, String(value))),
  records: { route: '/pages/staff/stock/order', query: { display: 'stock' } },
  newItem: { text: '物品' },
  async send(basket, query) {
    const own = { merchant_id: basket.merchant_id, display: 'cook', from: 'cook' }
    const { data } = await $http.put<{ model?: StockOrder } | null>(
      withQuery(StockOrderEdit, { ...query, ...own }),
      { ...basket, target_cate_id: query.ccate ?? basket.target_cate_id },
    )
    if (!data?.model?.id) return undefined
    const { merchant_id: mid, id, type } = data.model
    return { route: '/pages/store/cook/odetail', query: { mid, display: 'cook', id, type } }
  },
}

const OPEN_TYPE = 99

export const OPEN_ORDER: DishKind = {
  urls: [productOpenCate, openProductList],
  isOpenOrder: true,
  portion: 0.5,
  lineOf: (dish) => ({ ...dishLine(dish), sku_id: dish.sku_id }),
  types: (_, typeList) => typeList,
  records: {
    route: '/pages/staff/apply/order/order',
    query: { order_type: OPEN_TYPE, display: 'open' },
  },
  newItem: { text: '菜品', query: { order_type: OPEN_TYPE } },
  readSaved(saved) {
    const [, names, remark] = /^桌号：(.*)\n?([\s\S]*)$/.exec(saved.remark ?? '') ?? []
    return names ? { ...saved, names, remark } : saved
  },
  async send({ merchant_id, list, names, remark, type }, query) {
    const item = {
      type: 'multi',
      data: list,
      // our choice: an order has no field for the table, so it is the message's first line
      buyer_message: [names && `桌号：${names}`, remark].filter(Boolean).join('\n'),
      address_id: 0,
      shipping_type: 5,
      order_tag: 'flashOrder',
      order_type: OPEN_TYPE,
      payment_type: type,
    }
    const { data } = await $http.put<{ orders?: { id: Id }[] } | null>(
      withQuery(orderItemsCreate, { merchant_id, id: query.id }),
      { items: JSON.stringify([{ merchant_id, item }]) },
    )
    const id = data?.orders?.[0]?.id
    return id ? { route: '/pages/staff/apply/order/detail', query: { id } } : undefined
  },
}
