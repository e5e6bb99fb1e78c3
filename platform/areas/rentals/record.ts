/*
 * Shapes one stored rental order into two answers, a short record for the rider and a fuller one
 * for the staff. Both read the tariff and times from `rental` and turn stored cents into amounts
 * with `money`. The staff record also calls `countOf`, so its minutes and fee can change from call
 * to call until the order is settled.
 */
import type { RentalOrder as DeskRecord, RentalLine } from '../../../src/features/rental/types'
import { money } from '../../amounts'
import type { AtLeast } from '../../core'
import type { Db } from '../../db'
import { soldRecord } from '../orders/record'
import { countOf, isPaused, type RentalOrder, standOf } from './rules'
import type { Bike } from './samples'

/**
 * Needs only the two tariff fields, so a bike and the `rental` of an order both fit.
 */
export const tariffOf = ({ step, price }: Pick<Bike, 'step' | 'price'>) => ({
  fleet_hour_limit: step,
  fleet_hour_price: money(price),
})

/** A paid rental as its rider sees it. */
export const rideRecord = ({ id, lines: [line], pay, pay_time, rental }: RentalOrder) =>
  ({
    id: line.id,
    order_id: id,
    product_name: line.product_name,
    ...tariffOf(rental),
    refund_status_time: rental.return_time || rental.pass_time,
    repair_time: rental.repair_done,
    order: {
      pay_money: money(pay),
      pay_time,
      consign_time: rental.report_time,
      consign_time_adjust: rental.repair_minutes,
    },
  }) satisfies RentalLine

/** A rental as the rental staff see it. */
export function deskRecord(db: Db, order: RentalOrder) {
  const { rental, pay } = order
  // Refuses if the shop has no rental stand, so no record is built then.
  const { points, config } = standOf(db, order.merchant_id)
  const { minutes, fee } = countOf(order)
  // While a defect is open, this is the time since its report in started minutes, so 61 seconds
  // give 2. Otherwise it is 0, and `calc_refund_minute` falls back to the stored repair minutes.
  const open = isPaused(rental) ? Math.ceil((Date.now() / 1000 - rental.report_time) / 60) : 0
  return {
    ...soldRecord(db, order),
    brands: points,
    brand_id: rental.brand_id,
    brand2_id: rental.brand2_id,
    staffLoc: Object.keys(points)[0],
    consign_time: String(rental.report_time),
    repair_done: rental.repair_done,
    consign_time_adjust: rental.repair_minutes,
    is_calc: isPaused(rental) ? 0 : 1,
    just_fee: money(fee),
    just_fee_clock: minutes,
    just_unit_fee: rental.price / rental.step / 100,
    calc_refund_money: money(pay - fee),
    calc_refund_minute: open || rental.repair_minutes,
    just_product_order_id: order.lines[0].id,
    merchant_config: config,
  } satisfies AtLeast<DeskRecord>
}
