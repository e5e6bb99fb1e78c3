/*
 * Holds the rules of the lottery: how many draws are left, which prize comes up, and which won
 * coupon can pay for an order. `draw` checks and charges the member, picks a prize, hands it out
 * and stores the result, which drawsLeft counts the next time.
 */
import { randomInt } from 'node:crypto'
import dayjs from 'dayjs'
import { add, findOrRefuse, now, refuse } from '../../core'
import type { Db } from '../../db'
import { giveCoupon, stateOf } from '../coupons/rules'
import { changeAccount } from '../members/rules'
import type { Member } from '../members/samples'
import type { Award, Draw, Lottery } from './samples'

export function drawsLeft(db: Db, lottery: Lottery, member: Member | null) {
  const today = dayjs().startOf('day').unix()
  // For a guest no row matches, so the full daily number is shown.
  const used = db.draws.filter(
    (each) =>
      each.lottery_id === lottery.id && each.member_id === member?.id && each.created_at >= today,
  )
  return Math.max(0, lottery.daily - used.length)
}

function pick({ awards }: Lottery): Award | undefined {
  // A number from 0 to 99. With chances of 20, 5, 5, 25 and 10, a 22 becomes 2 and then -3, which
  // picks the second award; 65 and above win nothing.
  let lot = randomInt(100)
  for (const award of awards) {
    lot -= award.chance
    // A sold-out award wins nothing and does not pass its chance on to the next.
    if (lot < 0) return award.stock ? award : undefined
  }
}

/** The unused coupon that the member has won for this SKU. Refuses if there is none. */
export function prizeToTake(db: Db, member: Member, skuId: number, num: number) {
  const won = db.draws.filter(({ member_id, lottery_id, award_id }) => {
    const { awards } = findOrRefuse(db.lotteries, lottery_id)
    const award = awards.find(({ id }) => id === award_id)
    return member_id === member.id && award?.coupon?.sku_id === skuId && num === 1
  })
  const coupon = db.coupons.find(
    (each) => stateOf(each) === 1 && won.some(({ coupon_id }) => coupon_id === each.id),
  )
  return coupon ?? refuse('该奖品已兑换或已过期', 409)
}

export function draw(db: Db, lottery: Lottery, member: Member): Draw {
  if (!drawsLeft(db, lottery, member)) refuse('今日抽奖次数已用完')
  if (now() < lottery.start_time) refuse('该活动还未开始')
  if (now() > lottery.end_time) refuse('该活动已结束')
  // Charged after all the checks above, so a draw refused by them costs no points.
  if (lottery.use_integral) changeAccount(db, member, 'integral', -lottery.use_integral, '参与抽奖')

  const award = pick(lottery)
  if (award) award.stock -= 1
  if (award?.points) changeAccount(db, member, 'integral', award.points, '抽奖奖励')
  const isThing = award && !award.points && !award.coupon
  // Losing draws are stored too, because they use up the daily number. The code of a physical
  // prize has eight digits.
  return add(db.draws, {
    lottery_id: lottery.id,
    member_id: member.id,
    award_id: award?.id ?? 0,
    code: isThing ? String(randomInt(1e7, 1e8)) : '',
    coupon_id: award?.coupon
      ? giveCoupon(db, findOrRefuse(db.couponTypes, award.coupon.type_id), member).id
      : 0,
    created_at: now(),
  })
}
