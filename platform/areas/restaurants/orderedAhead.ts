/*
 * Converts portions of dishes to lines of a stock sheet and builds a sample kitchen sheet from
 * them. The sheet takes its customer, place and time from a sample booking and is linked to it by
 * `root_id`.
 */
import { money } from '../../amounts'
import { dayOf, now } from '../../core'
import { plans } from '../bookings/samples'
import type { Sheet, StoredLine } from '../stock/samples'
import { KITCHEN } from '../stock/steps'
import { centsOf, type Portions } from './rules'
import { dishes } from './samples'

/**
 * The line's `money` is not rounded, because half a portion at 25 cents costs 0.125.
 */
export const sheetLine = ({ id, dish, num }: Portions): StoredLine => ({
  id,
  product_id: dish.id,
  after_product_id: 0,
  name: dish.title,
  num,
  unit: dish.unit,
  picture: dish.cover,
  price: money(dish.price),
  money: String((dish.price * num) / 100),
  data: dish.courses ?? [],
})

/** The dishes that the sample shopper ordered in advance. `id` is the next free id for a sheet. */
export function orderedAhead(id: number): Sheet[] {
  const menu = dishes()
  // Quantities go to the first five sample dishes by position, so the order of `dishes` matters.
  const portions = [1, 8, 1, 2, 2].map((num, at) => ({ id: 901 + at, dish: menu[at], num }))
  // Uses the first booking that has a member and allows dishes to be ordered. Without one, the
  // list is empty.
  return plans()
    .filter(({ member_id, options }) => member_id && options.reservation)
    .slice(0, 1)
    .map((plan) => ({
      id,
      merchant_id: plan.merchant_id,
      member_id: plan.member_id,
      made: { name: plan.member2_name, at: now() - 20 * 3600 },
      mode: 0,
      type: KITCHEN,
      money: money(centsOf(portions)),
      plan_id: plan.root_id,
      name: plan.member_name,
      location: plan.location,
      date: dayOf(plan.date_time),
      use_time: `${dayOf(plan.date_time)} ${plan.ampm}`,
      create_date: dayOf(now() - 20 * 3600),
      remark: '有老人，少盐少辣',
      list: portions.map(sheetLine),
      steps: {},
    }))
}
