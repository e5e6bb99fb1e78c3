import dayjs from 'dayjs'

/** A member's daily check-in. */
export interface Sign {
  id: number
  member_id: number
  /** "YYYY-MM-DD" */
  sign_date: string
  integral: number
  created_at: number
}

export const signRules = () => ({
  /** points for each day */
  daily: 5,
  /** extra points on the day that completes this many days in a row */
  continuous_sign: [
    { continuous_num: 3, integral: 10 },
    { continuous_num: 7, integral: 30 },
    { continuous_num: 15, integral: 80 },
    { continuous_num: 30, integral: 200 },
  ],
  sign_rules: '<p>每天签到得5积分，连续签到另有奖励；中断后重新计算天数。</p>',
})

export function signs(): Sign[] {
  const rows: [member: number, daysAgo: number][] = [
    [1, 5],
    [1, 2],
    [2, 2],
    [1, 1],
    [6, 1],
    [6, 0],
    [7, 0],
  ]
  return rows.map(([member_id, daysAgo], at) => {
    const time = dayjs().subtract(daysAgo, 'day')
    const sign_date = time.format('YYYY-MM-DD')
    return { id: at + 1, member_id, sign_date, integral: 5, created_at: time.unix() }
  })
}
