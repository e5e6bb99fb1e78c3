/*
 * Tests the rules behind the option sheet as plain functions, with neither page nor platform.
 * Small builders make a time part or a product with sensible defaults, and each case overrides the
 * fields it is about. The cases cover time parts, the choice of a SKU, prices in the different
 * buying modes, and the fees and limits of hire. Many inputs mix numbers with numeric strings, and
 * both must be calculated alike.
 */
import { describe, expect, test } from 'vitest'
import { distanceFee, hourFee, mostSpareTables } from '@/features/product/hire'
import { chooseValue, findSku, firstChosen, isOffered } from '@/features/product/options'
import { type BuyMode, shownPrice, skuPrice } from '@/features/product/prices'
import type { Product } from '@/features/product/types'
import { isFilled, type PlanSlot, placesLeft, slotStatus, tapSlot } from '@/features/slots/slots'

const slot = (fields: Partial<PlanSlot>): PlanSlot => ({
  ...{ n: '9:00', v: 1, nos: 0, lmt: 1, cnt: 0, ndx: 0, nrst: 0, cl: 0, mn: 1 },
  ...fields,
})

// After the fields come the result of a tap, the status text and the places left. Booked with lmt
// 3 and cnt 1 leaves 2 places. The limit for closeness lies between two rows: ndx 3, mn 2 and cl 1
// add up to 6, so nrst 5 is refused and nrst 6 accepted.
test.each<[string, Partial<PlanSlot>, string, string, number]>([
  ['free', {}, 'chosen', '可定', 0],
  ['booked with room left', { v: '0', lmt: '3', cnt: '1' }, 'chosen', '已定', 2],
  ['full', { v: 0, lmt: 2, cnt: 2 }, '此时间段已被预定', '已定', 0],
  ['closed', { nos: 1 }, '此时间段不可定', '不可定', 0],
  ['past', { v: -1, nos: 1 }, '此时间段不可定', '失效', 0],
  ['too close', { ndx: 3, nrst: 5, cl: 1, mn: 2 }, '距离下一个订单时间太近', '请勿点', 0],
  ['close with room left', { v: 0, lmt: 3, nrst: 1, mn: 2 }, '距离下一个订单时间太近', '已定', 3],
  ['just far enough', { ndx: 3, nrst: 6, cl: 1, mn: 2 }, 'chosen', '可定', 0],
])('a time part that is %s', (_, fields, tap, status, left) => {
  const result = tapSlot(slot(fields))
  // tapSlot returns either a plain result or an object with a refusal; both are reduced to one
  // string.
  expect(typeof result === 'object' ? result.refusal : result).toBe(tap)
  expect([slotStatus(slot(fields)), placesLeft(slot(fields))]).toEqual([status, left])
  // Shoppers see no places that they cannot choose.
  expect(placesLeft(slot(fields), true)).toBe(tap === 'chosen' ? left : 0)
})

test('a booking fills as many parts as it lasts', () => {
  const slots = Array.from({ length: 9 }, () => slot({ mn: 3 }))
  // With mn 3, a booking that starts at index 4 covers 4, 5 and 6. Empty arrays vanish in flatMap,
  // which leaves the filled indexes.
  expect(slots.flatMap((_, index) => (isFilled(slots, index, 4) ? index : []))).toEqual([4, 5, 6])
})

const value = (id: number, title: string) => ({ base_spec_id: 0, base_spec_value_id: id, title })
/**
 * A SKU's data joins one value id per attribute, in the order of the attributes. There is no 1-4,
 * so L does not come in 红; the tests below depend on that gap.
 */
const product = (fields: Partial<Product> = {}) =>
  ({
    base_attribute_format: [
      { base_spec_id: 1, title: '尺码', show_type: 1, value: [value(1, 'L'), value(2, 'XL')] },
      { base_spec_id: 2, title: '颜色', show_type: 1, value: [value(3, '白'), value(4, '红')] },
    ],
    sku: [
      { id: 10, data: '1-3', name: 'L 白', price: '100.00', stock: 1 },
      { id: 11, data: '2-3', name: 'XL 白', price: '110.00', stock: 1 },
      { id: 12, data: '2-4', name: 'XL 红', price: '120.00', stock: 1 },
    ],
    ...fields,
  }) as Product

describe('options', () => {
  // The SKU id wins over a name that contradicts it. A name that tells only the size leaves the
  // colour empty, hence the trailing hyphen.
  test.each<[string, Partial<Product>, string]>([
    ['by the SKU', { sku_id: '12', sku_name: 'L 白' }, '2-4'],
    ['by its name', { sku_name: 'XL 白' }, '2-3'],
    ['by what a name tells', { sku_name: '尺码：XL' }, '2-'],
    ['with nothing', {}, '-'],
  ])('the sheet opens %s', (_, fields, chosen) => {
    expect(firstChosen(product(fields)).join('-')).toBe(chosen)
  })

  test('a product without options has its one SKU', () => {
    const plain = product({ base_attribute_format: [], sku: [{ ...product().sku[0], data: '' }] })
    expect(findSku(plain, firstChosen(plain))?.id).toBe(10)
  })

  test('what no SKU combines is dropped and disabled, and the way back stays open', () => {
    const dress = product()
    const offered = (chosen: readonly string[], changed: number) =>
      ['1', '2', '3', '4'].filter((id, at) => isOffered(dress, chosen, at >> 1, id, changed))
    // 红 does not exist in L, so the new value stays and the older one is cleared.
    const red = chooseValue(dress, ['1', '3'], 1, '4')
    expect(red).toEqual(['', '4'])
    expect(findSku(dress, red)).toBeUndefined()
    expect(offered(red, 1)).toEqual(['2', '3', '4'])
    const large = chooseValue(dress, red, 0, '2')
    expect(findSku(dress, large)?.id).toBe(12)
    // L is offered although 1-4 does not exist, because the attribute changed last is not limited
    // by the others.
    expect(offered(large, 0)).toEqual(['1', '2', '3', '4'])
  })

  test('two values that only come together do not block each other', () => {
    const sku = ['1-3-5', '1-4-6'].map((data, id) => ({ id, data, name: '', price: 1, stock: 1 }))
    const suit = product({ sku })
    // 4 and 5 share no SKU, yet 4 is offered because 1-4-6 fits the value changed last. Choosing
    // it keeps 1 and clears 5.
    expect(isOffered(suit, ['1', '3', '5'], 1, '4', 0)).toBe(true)
    expect(chooseValue(suit, ['1', '3', '5'], 1, '4')).toEqual(['1', '4', ''])
  })
})

test.each<[string, Partial<Product>, BuyMode, string]>([
  [
    'whole yuan',
    { marketing: { discount: 85, decimal_reservation_number: '0' } },
    'discount',
    '169.00',
  ],
  [
    'one decimal',
    { marketing: { discount: 85, decimal_reservation_number: 1 } },
    'discount',
    '169.20',
  ],
  ['two decimals', { marketing: { discount: 85 } }, 'discount', '169.15'],
  ['nothing left to pay', { marketing: { discount: '0' } }, 'discount', '0.00'],
  ['a group price', { marketing: { ladder: { price: '150' } } }, 'group_buy', '150.00'],
  ['no campaign', { marketing: [], memberDiscount: [] }, 'discount', '199.00'],
  ['a member', { memberDiscount: { discount: '10' } }, 'buy_now', '179.10'],
  ['a group buy without a step', { marketing: { ladder: [] as never } }, 'group_buy', '199.00'],
  [
    'a deposit above all',
    { presell_price: 500, memberDiscount: { discount: 10 } },
    'discount',
    '500.00',
  ],
])('the price with %s', (_, fields, mode, price) => {
  expect(shownPrice(product(fields), '199.00', mode)).toBe(price)
})

// A group price of 0.00 counts as free only if the product is sold by groups; otherwise the SKU's
// own price applies.
test.each([
  ['a group price', 'wholesale', '150.00', '150.00'],
  ['a free group', 'wholesale', '0.00', '0.00'],
  ['no groups', undefined, '0.00', '199.00'],
])('the price in a group of a product with %s', (_, marketing_type, wholesale_price, price) => {
  const sku = { id: 1, data: '', name: '', price: '199.00', stock: 1, wholesale_price }
  expect(skuPrice(product({ marketing_type }), sku, 'wholesale')).toBe(price)
})

test('hire and table limits', () => {
  const car = product({ distance_limit: '10', distance: 1, distance_price: 2, hour_limit: 4 })
  // 12.3 km is 2.3 over the limit: 2.3 × 2 × 2 cars = 9.2, rounded at the end to 9. Below, 0.7 × 5
  // = 3.5 becomes 4.
  expect([8, 12.3].map((km) => distanceFee(car, km, 2))).toEqual(['0', '9'])
  expect(distanceFee({ ...car, distance: 0 }, 12, 1)).toBe('0')
  expect(distanceFee({ ...car, distance_price: 5 }, 10.7, 1)).toBe('4')
  // Two hours over the limit of 4, at 100 each for two cars, make 400.
  expect([4, 6].map((hours) => hourFee({ ...car, hour_price: 100 }, hours, 2))).toEqual([0, 400])
  // Ten percent of 25 tables is 2.5, and half a table does not count.
  expect(mostSpareTables({ ...car, is_table: 1, table_rate: '10' }, 25)).toBe(2)
  expect(mostSpareTables({ ...car, is_table: 1, table_rate: 0 }, 25)).toBe(0)
})
