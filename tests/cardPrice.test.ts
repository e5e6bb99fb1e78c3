/*
 * Checks which amount a product card puts forward, which price it strikes through and which label
 * it adds. Each case spreads its own fields over one base row, while the card's terms go in as a
 * separate argument.
 */
import { expect, test } from 'vitest'
import { cardPrice } from '@/features/product/cardPrice'

const row = { price: 100, market_price: 120 }
const member = { member_discount_price: 90 }
const coupon = { coupon_after_money: 80, coupon_after_label: '券后' }

test.each([
  ['no offer', {}, {}, { amount: '100.00', struck: '120.00' }],
  ['a member price', member, {}, { amount: '90.00', forOthers: '100.00' }],
  ['a coupon', coupon, {}, { amount: '80.00', label: '券后', struck: '120.00' }],
  ['a plain card', member, { isPlain: true }, { amount: '100.00', struck: '120.00' }],
  ['a campaign', member, { campaign: 95 }, { amount: '95.00', struck: '100.00' }],
  ['a gift', member, { campaign: '0.00' }, { amount: '0.00', struck: '100.00' }],
  ['a campaign at the usual price', member, { campaign: 100 }, { amount: '100.00' }],
  ['a deposit', member, { deposit: 20 }, { amount: '20.00', label: '定金' }],
  ['a quote on request', { is_close_price: 1 }, { deposit: 20 }, undefined],
])('the price on a card with %s', (_, more, terms, price) => {
  // Fields in more override those of row. toEqual treats a key holding undefined as absent, so a
  // result without a struck price passes either way.
  expect(cardPrice({ ...row, ...more }, terms)).toEqual(price)
})
