/*
 * Registers the endpoints for daily check-ins and for the points mall. A check-in is a row in
 * `db.signs`, at most one per member and day, and creating it also credits the member's points.
 * The length of a streak is not stored: it is counted back through the rows at each check-in. The
 * sign view, the member's records and both rankings only read the rows, while the mall works on
 * products alone.
 */
import dayjs from 'dayjs'
import * as api from '../../../src/api/marketing'
import { integralIndex } from '../../../src/api/shop'
import type { PointsMall, SignInfo, SignRow } from '../../../src/features/points/types'
import {
  type AtLeast,
  add,
  type Call,
  findOrRefuse,
  type Module,
  now,
  refuse,
  today,
} from '../../core'
import { changeAccount } from '../members/rules'
import { cateTree } from '../products/endpoints'
import { findProducts, productRow } from '../products/record'
import type { Sign } from './samples'

/**
 * Must give the same format as `sign_date`, because the streak compares the two as strings.
 */
const dayBefore = (daysAgo: number) => dayjs().subtract(daysAgo, 'day').format('YYYY-MM-DD')

export const pointsModule: Module = ({ db, get, post }) => {
  const hasSigned = (call: Call, day: string) =>
    call.mine(db.signs).some(({ sign_date }) => sign_date === day)
  function ownSigns(call: Call) {
    const { start_date = '', end_date = today() } = call.query
    // "YYYY-MM-DD" strings sort in date order, so plain comparison is enough. Both ends of the
    // range are included.
    return call.mine(db.signs).filter(({ sign_date: day }) => day >= start_date && day <= end_date)
  }
  function ranked({ member_id, created_at }: Sign) {
    const { nickname, head_portrait } = findOrRefuse(db.members, member_id)
    return { baseMember: { nickname, head_portrait }, created_at } satisfies SignRow
  }

  get(
    api.quonSignView,
    (call) =>
      ({
        config: db.signRules,
        todayIsSign: hasSigned(call, today()) ? 1 : 0,
        sign_dates: ownSigns(call).map(({ sign_date }) => sign_date),
      }) satisfies AtLeast<SignInfo>,
  )

  post(api.quonSignRecordCreate, (call) => {
    const me = call.me()
    // This has to come before `changeAccount`, or a second check-in on the same day would credit
    // the points again.
    if (hasSigned(call, today())) refuse('今日已签到', 409)
    let days = 1
    // Today has no row yet, so the count starts at 1 for today and grows until the first day
    // without a row. With check-ins yesterday and the day before, `days` ends at 3.
    while (hasSigned(call, dayBefore(days))) days++
    const { daily, continuous_sign } = db.signRules
    // Only an exact match earns the bonus: day 3 gives 5 + 10 = 15 points, day 4 gives 5 again.
    const bonus = continuous_sign.find(({ continuous_num }) => continuous_num === days)
    const integral = daily + (bonus?.integral ?? 0)
    changeAccount(db, me, 'integral', integral, '每日签到')
    return add(db.signs, { member_id: me.id, sign_date: today(), integral, created_at: now() })
  })

  // Reversing in place is harmless here, since `ownSigns` returns a new array.
  get(api.quonSignRecordIndex, (call) => call.page(ownSigns(call).reverse()))
  // The members who checked in today, the earliest first.
  get(api.quonSignRankingIndex, (call) =>
    call
      .page(db.signs.filter(({ sign_date }) => sign_date === today()))
      .map((sign) => ({ ...ranked(sign), integral: sign.integral })),
  )
  get(api.quonSignRankingHistory, (call) => {
    const totals = new Map<number, { last: Sign; total: number }>()
    for (const last of db.signs) {
      // Each later row replaces `last` but carries the sum on, so a member with three rows of 5
      // ends at 15, shown with the time of their final row.
      const total = (totals.get(last.member_id)?.total ?? 0) + last.integral
      totals.set(last.member_id, { last, total })
    }
    return call
      .page([...totals.values()].sort((a, b) => b.total - a.total))
      .map(({ last, total }) => ({ ...ranked(last), total_integral: total }))
  })

  get(integralIndex, (call) => {
    const { merchant_id = '', cate_id = '' } = call.query
    const forPoints = (cate: string | number) =>
      findProducts(db, { merchant_id, cate_id: String(cate) }).filter((product) =>
        [2, 4].includes(product.point_exchange_type),
      )
    // A category is kept if at least one of its products can be exchanged for points, whichever
    // category the query has chosen.
    return {
      cate: cateTree(db, Number(merchant_id) || 0).filter(({ id }) => forPoints(id).length),
      products: call.page(forPoints(cate_id)).map((product) => productRow(db, product)),
    } satisfies AtLeast<PointsMall>
  })
}
