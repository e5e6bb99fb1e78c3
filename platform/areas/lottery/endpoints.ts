/*
 * Shows a lottery, performs a draw and lists the prizes won. The draw itself happens in the rules;
 * the code here turns the stored rows into answers and decides who sees what. A winner's code and
 * coupon are added to the list for that winner alone.
 */
import * as api from '../../../src/api/marketing'
import type { DrawAnswer, LotteryView, Win } from '../../../src/features/lottery/types'
import { type AtLeast, findOrRefuse, type Module } from '../../core'
import type { Db } from '../../db'
import { stateOf, typeOf } from '../coupons/rules'
import { balanceOf } from '../members/rules'
import { draw, drawsLeft } from './rules'
import type { Award, Draw } from './samples'

/**
 * A coupon takes precedence over points; a prize with neither is a physical one.
 */
const kindOf = ({ coupon, points }: Award) => (coupon ? 'coupon' : points ? 'integral' : 'goods')

/** A won coupon's status, and the product that it pays for. */
function targetOf(db: Db, { coupon_id }: Draw, award: Award) {
  // A draw without a coupon has `coupon_id` 0, finds nothing here and gets no target.
  const coupon = db.coupons.find(({ id }) => id === coupon_id)
  if (!coupon || !award.coupon) return undefined
  const toOrder = { sku_id: award.coupon.sku_id, merchant_id: typeOf(db, coupon).merchant_id }
  return { state: stateOf(coupon), options: { toOrder } }
}

/** The fields of a prize that only its winner may see. */
function ownPart(db: Db, win: Draw, award: Award) {
  // Points count as used at once, because the draw has already credited them. A coupon counts as
  // used in state 2, and a physical prize stays at '0'.
  const target = targetOf(db, win, award)
  return {
    code: win.code,
    target,
    use_state: award.points || target?.state === 2 ? '1' : '0',
    redirect: award.points ? '/pages/user/account/integral' : '',
  }
}

export const lotteryModule: Module = ({ db, get }) => {
  const lotteryOf = (id: unknown) => findOrRefuse(db.lotteries, id, '活动不存在')

  get(api.bigWheelActivityView, ({ query, viewer }) => {
    const lottery = lotteryOf(query.id)
    // Takes `awards` and `daily` out of the activity. The awards are sent separately, without
    // their chances and stock.
    const { awards, daily: _, ...activity } = lottery
    return {
      activity,
      award: awards.map(({ id, title, cover }) => ({ id, title, cover })),
      options: { url: { label: '去兑换' } },
      drawNum: drawsLeft(db, lottery, viewer),
      account: viewer && { user_integral: balanceOf(db, viewer, 'integral') },
    } satisfies AtLeast<LotteryView>
  })

  get(api.bigWheelRecordDraw, (call) => {
    const me = call.me()
    const lottery = lotteryOf(call.query.activity_id)
    const drawn = draw(db, lottery, me)
    const award = lottery.awards.find(({ id }) => id === drawn.award_id)
    // A draw that won nothing has `award_id` 0, which matches no award, and is answered with an
    // empty list.
    if (!award) return []
    return {
      award_id: award.id,
      award_title: award.title,
      type: kindOf(award),
      target_id: targetOf(db, drawn, award),
    } satisfies DrawAnswer
  })

  get(api.bigWheelRecordIndex, (call) => {
    const lottery = lotteryOf(call.query.activity_id)
    const isOwn = call.query.mode === 'all'
    // `filter` makes a new array, so `reverse` puts the latest draws first without reordering the
    // table.
    const wins = (isOwn ? call.mine(db.draws) : db.draws)
      .filter((each) => each.lottery_id === lottery.id && each.award_id)
      .reverse()
    // Always list the member's own prizes, because their codes are shown nowhere else.
    const shown = wins.filter(({ member_id }, at) => at < 30 || member_id === call.viewer?.id)
    // For a guest `call.viewer?.id` is undefined and equals no member's id, so no codes are sent.
    return shown.map((win) => {
      const award = findOrRefuse(lottery.awards, win.award_id)
      return {
        id: win.id,
        nickname: findOrRefuse(db.members, win.member_id).nickname,
        award_title: award.title,
        award_cover: award.cover,
        type: kindOf(award),
        created_at: win.created_at,
        ...(win.member_id === call.viewer?.id && ownPart(db, win, award)),
      } satisfies Win
    })
  })
}
