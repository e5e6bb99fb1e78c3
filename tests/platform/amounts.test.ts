/*
 * Pins the arithmetic of prices, freight, hire fees, coupons, points, tax and top-up bonuses with
 * worked numbers. The pure functions are called directly, without a server or a database. Inputs
 * from records are in yuan and results in cents, so expected values are multiplied by 100 or
 * results divided by it.
 */
import { expect, test } from 'vitest'
import {
  couponDiscount,
  freight,
  hireFees,
  invoiceTax,
  linePrice,
  rechargeBonus,
  split,
  toCents,
  total,
  usedPoints,
} from '../../platform/amounts'
import { products } from '../../platform/areas/products/samples'

const [sample] = products()
const sku = { ...sample.sku[0], price: 100, wholesale_price: 80 }

// Parts of a cent are dropped, not rounded. 0.29 guards against floating point: 0.29 * 100 is
// slightly below 29, so plain truncation would give 28.
test.each([
  [19.99, 1999],
  ['12.345', 1234],
  [7.999, 799],
  [0.29, 29],
])('%s yuan are %i cents', (yuan, cents) => expect(toCents(yuan)).toBe(cents))

test.each([
  ['an ordinary one', {}, {}, [200, 0, 0]],
  ['a card holder', { member_discount: 5 }, { card: true }, [190, 0, 0]],
  ['without a card', { member_discount: 5 }, {}, [200, 0, 0]],
  ['an add-on', {}, { addOn: 9.9 }, [19.8, 0, 0]],
  ['a group', {}, { type: 'wholesale' }, [160, 0, 0]],
  [
    'many pieces',
    {
      ladder: [
        { num: 2, price: 90 },
        { num: 4, price: 70 },
      ],
    },
    { type: 'group_buy' },
    [180, 0, 0],
  ],
  [
    'a deposit, whatever the card says',
    { presell_price: 30, member_discount: 5 },
    { card: true },
    [60, 140, 0],
  ],
  ['a presale in full', { presell_price: 30 }, { full: true }, [200, 0, 0]],
  ['points and money', { point_exchange_type: 2, point_exchange: 50 }, {}, [200, 0, 100]],
  ['points only', { point_exchange_type: 4, point_exchange: 50 }, {}, [0, 0, 100]],
  ['free spare tables', { is_table: 1, is_table_money: 0 }, { tables: 1 }, [200, 0, 0]],
  ['charged spare tables', { is_table: 1, is_table_money: 1 }, { tables: 1 }, [300, 0, 0]],
] as const)('two pieces for %s', (_, product, purchase, [money, rest, point]) => {
  const record = { ...sample, ...product } as typeof sample
  // The purchase is spread last, so a row may replace the type. The deposit row gives 2 * 30 = 60
  // now and 200 - 60 = 140 later, with no card discount.
  const price = linePrice(record, sku, { type: 'buy_now', num: 2, ...purchase })
  expect([price.money / 100, price.rest / 100, price.point]).toEqual([money, rest, point])
})

const ways = { free_from: 300, pickup_freight: 2, local_freight: 12 }
const carrier = { first: 8, next: 1.5, far: 4 }
// By carrier, three pieces cost 8 + 2 * 1.5 = 11 and one far piece 8 + 4 = 12. Goods of exactly
// 300 already go free, even far away.
test.each([
  [1, 100, 3, false, 11],
  [1, 100, 1, true, 12],
  [1, 300, 9, true, 0],
  [2, 100, 3, true, 2],
  [4, 100, 3, false, 12],
  [5, 100, 3, false, 0],
] as const)('delivery kind %i of %i yuan', (kind, goods, pieces, far, fee) => {
  expect(freight(kind, { goods: goods * 100, pieces, far }, ways, carrier)).toBe(fee * 100)
})

// 12.3 km is 2.3 over the limit: 2.3 * 2.5 * 2 cars = 11.50, which comes out as 12. Two extra
// hours cost 2 * 100 * 2 = 400.
test.each([
  [12.3, 6, { distance: 12, hour: 400 }],
  [10.7, 4, { distance: 4, hour: 0 }],
  [10, 4, { distance: 0, hour: 0 }],
])('two cars for %f km and %i hours', (km, hours, fees) => {
  const prices = {
    distance_limit: 10,
    distance: 1,
    distance_price: 2.5,
    hour_limit: 4,
    hour_price: 100,
  }
  const { distance, hour } = hireFees(prices, { km, hours }, 2)
  expect({ distance: distance / 100, hour: hour / 100 }).toEqual(fees)
})

const off = { type: 1, money: 10, discount: 100, at_least: 50 } as const
// The threshold is inclusive, and a coupon is capped at the value of the goods. In the last row 15
// % of 9999 is 1499.85, cut to 1499.
test.each([
  [off, 5000, 1000],
  [off, 4999, 0],
  [{ ...off, money: 80 }, 5000, 5000],
  [{ ...off, type: 2, discount: 85 }, 9999, 1499],
] as const)('coupon %o on %i cents', (coupon, goods, discount) => {
  expect(couponDiscount(coupon, goods)).toBe(discount)
})

test('points pay at most a tenth, what is held and what is left to pay', () => {
  expect(usedPoints(5000, 9000, 10000, 0)).toBe(1000)
  expect(usedPoints(5000, 300, 10000, 0)).toBe(300)
  expect(usedPoints(5000, 9000, 10000, 9900)).toBe(100)
  expect(usedPoints(-5, 9000, 10000, 0)).toBe(0)
})

test('the sum is exact, taxed after the coupon and never below nothing', () => {
  const tax = invoiceTax(6, 10000, 1000)
  expect(tax).toBe(540)
  const order = { goods: 10000, coupon: 1000, point: 0, tax, freight: 800, hire: 0 }
  expect(total(order)).toBe(10340)
  expect(total({ ...order, coupon: 99999 })).toBe(0)
  // The parts must add up to the whole, so one of them carries the odd cent. Weights of zero must
  // not lead to a division by zero.
  expect(split(1000, [1, 1, 1])).toEqual([333, 334, 333])
  expect(split(5, [0, 0])).toEqual([0, 0])
})

test.each([
  [99, 0],
  [100, 10],
  [499.99, 10],
  [1000, 80],
])('topping up %f yuan brings %i more', (sum, bonus) => {
  // The highest offer reached counts, and once: 1000 yuan brings 80, not twice 80.
  const offers = [
    { price: 100, give_price: 10 },
    { price: 500, give_price: 80 },
  ]
  expect(rechargeBonus(offers, toCents(sum))).toBe(bonus * 100)
})
