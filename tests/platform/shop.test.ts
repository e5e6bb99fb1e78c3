/*
 * Sends shop, cart, like and merchant requests to the test platform with `ask`, whose first
 * argument is the member id, 0 standing for a visitor. Expected names, prices and counts come from
 * the sample rows. Several tests write to `platform.db` between two requests and expect the next
 * answer to follow. Slots are taken and released directly, and the product's plan is then asked
 * what it shows.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { releaseSlot, takeSlot } from '../../platform/areas/books/slots'
import * as common from '../../src/api/common'
import * as merchants from '../../src/api/merchants'
import * as shop from '../../src/api/shop'
import { platform } from '../setup'
import { ask } from './ask'

/**
 * Names stay in the order of the answer, so the filter table checks sorting as well.
 */
const names = async (fields: object) =>
  (await ask(0, 'GET', shop.productList, fields)).data.map((row: { name: string }) => row.name)

test.each([
  [
    'words, price and order',
    { keyword: '宴会厅 全场', max_price: 9000, price: 'asc' },
    ['牡丹厅', '锦绣厅'],
  ],
  ['a category with all below it', { cate_id: 36, is_new: 1 }, ['轻纱', '伴娘服']],
  ['a category of a shop', { cate_id: 402, merchant_id: 4 }, ['奥迪']],
  ['brands beside each other', { brand_id: '7,8' }, ['奔驰', '红旗']],
  // both cities have a district of this name
  ['a picked district', { area_id: 350102, area: '鼓楼区', is_hot: 1 }, ['成双', '龙凤']],
  [
    'a located city',
    { city: '福州市', area: '仓山区', is_recommend: 1, keyword: '宴' },
    ['翻糖', '百年'],
  ],
  ['a shop from anywhere', { merchant_id: 4, city_id: 350100, is_hot: 1 }, ['奔驰']],
])('products by %s', async (_, filter, expected) => {
  const found = await names(filter)
  // The loop below looks only at the expected positions, so a surplus product would pass without
  // this length check.
  expect(found).toHaveLength(expected.length)
  for (const [at, part] of expected.entries()) expect(found[at]).toContain(part)
})

test('withdrawn products are in no list and say so on their page', async () => {
  const product = platform.db.products[0]
  expect(await names({ keyword: product.name })).toHaveLength(1)
  product.product_status = 0
  expect(await names({ keyword: product.name })).toHaveLength(0)
  const answer = await ask(0, 'GET', shop.productDetail, { id: product.id })
  expect(answer).toMatchObject({ code: 404, message: '该商品已下架' })
})

test('a taken part is shown, refused to the next and free again after the order', async () => {
  const { db } = platform
  const day = dayjs().add(200, 'day')
  // The day is written without padding, such as 2031-5-1, while the plan marks dates as
  // 2031-05-01; both have to mean the same day.
  const order = { book_id: 1, day: day.format('YYYY-M-D'), ampm: '晚宴' }
  // Gives whether the calendar marks the day, then the count of each part: [true, 0, 1] is a
  // marked day with one booking in its second part.
  const plan = async () => {
    const fields = { id: 1, start_time: day.startOf('day').unix() }
    const { data } = await ask(0, 'GET', shop.getProductPlan, fields)
    const marked = data.selected.some(
      (mark: { date: string }) => mark.date === day.format('YYYY-MM-DD'),
    )
    return [marked, ...data.plan.map((slot: { cnt: number }) => slot.cnt)]
  }

  expect(await plan()).toEqual([false, 0, 0])
  takeSlot(db, { ...order, order_id: 77 })
  expect(await plan()).toEqual([true, 0, 1])
  expect(() => takeSlot(db, order)).toThrow('晚宴已被预定')
  releaseSlot(db, 77)
  expect(await plan()).toEqual([false, 0, 0])

  expect(() => takeSlot(db, { ...order, day: '2020-05-01' })).toThrow('已过期')
  expect(() => takeSlot(db, { ...order, ampm: '早茶' })).toThrow('请选择时段')
  // six cars in all, so four and three are too many
  const cars = { book_id: 8, day: order.day, ampm: '8:00' }
  takeSlot(db, { ...cars, places: 4 })
  // Four and three make seven. The refused call must book nothing, or the two places after it
  // would no longer fit: 4 + 2 = 6.
  expect(() => takeSlot(db, { ...cars, places: 3 })).toThrow()
  takeSlot(db, { ...cars, places: 2 })
})

test('a cart belongs to its member and holds no more than there is', async () => {
  platform.db.cartItems = []
  const box = platform.db.products[35] // at most 20 in one order
  const add = (id: number, sku_id: number, num: number) =>
    ask(id, 'POST', shop.cartItemCreate, { sku_id, num })
  const cart = async (id: number) => (await ask(id, 'GET', shop.cartItemList)).data

  expect((await add(0, box.sku[0].id, 1)).code).toBe(401)
  const { id } = (await add(1, box.sku[0].id, 12)).data
  // Nine alone would be allowed, but the twelve already in the cart count too: 12 + 9 = 21, over
  // the limit of 20.
  expect((await add(1, box.sku[0].id, 9)).message).toBe('每单限购20份')
  expect((await add(1, platform.db.products[0].sku[0].id, 1)).message).toContain('请直接购买')

  // other members cannot see, change or delete it
  expect((await cart(2)).carts).toEqual([])
  expect((await ask(2, 'POST', shop.cartItemUpdateNum, { id, num: 1 })).code).toBe(404)
  await ask(2, 'POST', shop.cartItemDel, { ids: String(id) })
  await ask(2, 'POST', shop.cartItemClear)
  // The delete and clear requests of member 2 are not judged by their answers; what counts is that
  // member 1 still has all twelve.
  expect((await cart(1)).carts[0].items).toMatchObject([{ id, number: 12, status: 1 }])

  // sold-out products move to the unavailable ones, and only those are cleared
  await add(1, platform.db.products[36].sku[0].id, 1)
  box.sku[0].stock = 0
  const lost = await cart(1)
  expect(lost.lose_efficacy).toMatchObject([{ id, status: 0, remark: '已售罄' }])
  await ask(1, 'POST', shop.cartItemClear, { lose_status: 1 })
  expect((await ask(1, 'GET', shop.cartItemCount)).data).toBe(1)
})

test('an add-on needs another purchase in the same shop', async () => {
  platform.db.cartItems = []
  const add = (product: number, plus_buy_id = 0) => {
    const sku_id = platform.db.products[product - 1].sku[0].id
    return ask(1, 'POST', shop.cartItemCreate, { sku_id, num: 1, plus_buy_id })
  }
  // The cart is empty here, so the add-on has nothing to go with; the same request succeeds once
  // product 37 is in.
  expect((await add(42, 1)).message).toBe('需与店内其他商品一起购买')
  const { id } = (await add(37)).data
  expect((await add(37, 1)).message).toBe('换购活动已结束')
  await add(42, 1)
  const cart = async () => (await ask(1, 'GET', shop.cartItemList)).data
  expect((await cart()).carts[0].items[1].sku.price).toBe('9.90')
  await ask(1, 'POST', shop.cartItemDel, { ids: [id] })
  // The condition is checked again when the cart is read: without product 37 the add-on becomes
  // unavailable instead of staying at its price.
  expect((await cart()).lose_efficacy).toHaveLength(1)
})

test('a like counts once and is taken back only by its member', async () => {
  const like = { topic_type: 'article', topic_id: 4 }
  const { data } = await ask(1, 'POST', common.collectCreate, like)
  expect((await ask(1, 'POST', common.collectCreate, like)).message).toBe('您已经点过赞了')
  // Asked before the owner deletes it, so the 404 comes from the wrong member and not from a
  // missing row.
  expect((await ask(2, 'DELETE', common.collectDel, { id: data.id })).code).toBe(404)
  expect((await ask(1, 'DELETE', common.collectDel, { id: data.id })).code).toBe(200)
})

test('the shops near a position come nearest first, with their distance', async () => {
  const position = { longitude: 119.3, latitude: 26.05, city_id: 350100 }
  const { data } = await ask(0, 'GET', merchants.merchantIndex, position)
  const distances = data.map((row: { distance: number }) => row.distance)
  expect(distances).toHaveLength(4)
  // `sort` works in place, so the copy is needed; without it the array would be compared with
  // itself.
  expect(distances).toEqual([...distances].sort((a, b) => a - b))
})
