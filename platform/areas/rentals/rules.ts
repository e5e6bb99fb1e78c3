/*
 * Takes a bike rental from the order to the refund. `placeRental` stores an order whose `pay` is
 * the deposit, `countOf` derives minutes and fee from the times in `rental`, and `settle` checks
 * the staff's figures, freezes them and pays back the rest. The functions share `rental.settled`:
 * once it is set, `countOf` returns it unchanged and `checkRiding` refuses another settlement.
 * Amounts are in cents and times in Unix seconds.
 */
import { money, toCents } from '../../amounts'
import { add, type Call, nextId, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import { typedCents } from '../../fields'
import { serial } from '../checkout/placing'
import type { Member } from '../members/samples'
import { finishOrder, justPlaced, payBack, tellBuyer } from '../orders/rules'
import { type Order, plainLine, plainOrder } from '../orders/samples'
import { type Bike, newRental, type Rental, rentalLine } from './samples'

export type RentalOrder = Order & { rental: Rental }

/**
 * Accepts undefined and gives false for it, so the result of a failed search can be passed in
 * directly.
 */
export const isRental = (order?: Order): order is RentalOrder => !!order?.rental

export const standOf = (db: Db, shopId: number) =>
  db.bikeStands.find(({ merchant_id }) => merchant_id === shopId) ?? refuse('商家未开通单车租赁')

/** The order that currently rents or reserves the bike. */
export const holderOf = (db: Db, bike: Bike) =>
  db.orders
    .filter(isRental)
    .find(({ order_status, lines }) => [0, 1].includes(order_status) && lines[0].sku_id === bike.id)

export function placeRental(db: Db, member: Member, bike: Bike, message: string): Order {
  const { deposit } = bike
  // The id is chosen over the lines of all orders, because `rideRecord` identifies a rental by its
  // line id.
  const id = nextId(db.orders.flatMap((order) => order.lines))
  return add(db.orders, {
    ...plainOrder(),
    order_sn: serial(),
    out_trade_no: serial(),
    member_id: member.id,
    merchant_id: bike.merchant_id,
    order_status: 0,
    amounts: {
      original: deposit,
      goods: deposit,
      coupon: 0,
      point: 0,
      tax: 0,
      freight: 0,
      hire: 0,
    },
    pay: deposit,
    receipts: [],
    payment_explain: '',
    buyer_message: message,
    shipping_type: 5,
    company_name: '',
    receiver: null,
    isfleet: 2,
    rental: newRental(bike),
    lines: [{ ...plainLine(), ...rentalLine(bike), id, num: 1 }],
    ...justPlaced(),
  })
}

/** Time is not counted between the report of a defect and its repair. */
export const isPaused = ({ report_time, repair_done, pass_time }: Rental) =>
  report_time > 0 && !repair_done && !pass_time

/** The minutes and the fee in cents so far. The fee can be higher than the deposit. */
export function countOf({ rental, pay_time }: RentalOrder) {
  if (rental.settled) return rental.settled
  // The count stops at the report of an unrepaired defect, else at the confirmed return, else now.
  // The defect comes first, so it stops the count even if the return was confirmed later.
  const end = (!rental.repair_done && rental.report_time) || rental.pass_time || now()
  // A started minute counts in full, then the repair time is taken off. For example, 3650 seconds
  // are 61 minutes, and a repair of 11 leaves 50. An unpaid order has used no time.
  const minutes = pay_time
    ? Math.max(0, Math.ceil((end - pay_time) / 60) - rental.repair_minutes)
    : 0
  // The fee is proportional and not charged per started step: 50 minutes at 1500 cents for every
  // 30 make 2500 cents.
  return { minutes, fee: Math.round((minutes * rental.price) / rental.step) }
}

export function pointOf(db: Db, order: Order, sent: unknown): number {
  // Looks the number up among the keys of `points`. Missing input becomes NaN, which is no key,
  // and is refused.
  return Number(sent) in standOf(db, order.merchant_id).points ? Number(sent) : refuse('请选点位')
}

export function checkRiding({ order_status, rental }: RentalOrder) {
  if (rental.settled) refuse('该订单已结账', 409)
  if (order_status !== 1) refuse('订单不在租用中')
}

/** Keeps the fee and refunds the rest of the deposit. It refuses if this was already done. */
export function settle(db: Db, order: RentalOrder, body: Call['body']) {
  const { rental, pay } = order
  checkRiding(order)
  if (!rental.pass_time) refuse('请先确认还车')
  const brand2_id = pointOf(db, order, body.brand2_id)
  const minutes = typedCents(body.fleet_hour, '请填写正确的使用时间') / 100
  const fee = typedCents(body.fleet_hour_fee, '请填写正确的扣款')

  const { minute_limit, minute_edit, money_edit } = standOf(db, order.merchant_id).config
  const counted = countOf(order)
  if (!minute_edit && !money_edit && fee !== counted.fee) refuse('商家不允许修改费用')
  // The deposit is the most that can be kept. With 10000 paid and a fee of 12000, 10000 is taken
  // and nothing is refunded.
  const taken = Math.min(pay, fee)
  // The app calculates the minutes from an entered fee and rounds them to two decimals.
  const unit = rental.price / rental.step
  // The allowed gap covers minutes rounded to two decimals plus one cent. At 1500 cents for 30
  // minutes, a minute costs 50, so the gap may be 1.5 cents.
  if (Math.abs(Math.min(pay, minutes * unit) - taken) > unit / 100 + 1) refuse('费用与使用时间不符')
  // Only a reduction is limited. With 50 minutes counted and a limit of 10, staff may enter 40 but
  // not 39.
  if (counted.minutes - minutes > minute_limit) refuse(`您只能修改${minute_limit}分钟`)
  if (toCents(text(body.refund_balance_money)) !== pay - taken) refuse('退款金额有误')

  // The checks above come before this first write, so a request that fails one of them leaves the
  // order as it was.
  Object.assign(rental, { brand2_id, settled: { minutes, fee: taken } })
  Object.assign(order.lines[0], { refund_status: 5, money: taken })
  payBack(db, order, pay - taken)
  finishOrder(db, order)
  tellBuyer(
    db,
    order,
    '单车押金已退回',
    `使用${minutes}分钟，扣款${money(taken)}元，其余已原路退回。`,
  )
}
