import dayjs from 'dayjs'
import { art } from '../../art'

export interface Award {
  id: number
  title: string
  cover: string
  /** the chance of winning it in per cent, while it is in stock */
  chance: number
  stock: number
  /** how many points are won */
  points?: number
  /** the coupon that is won, and the SKU that it pays for */
  coupon?: { type_id: number; sku_id: number }
}

export interface Lottery {
  id: number
  /** 0: run by the platform */
  merchant_id: number
  title: string
  /** 1 a grid, 2 a wheel */
  type: 1 | 2
  use_integral: number
  /** how many draws each member has in a day */
  daily: number
  start_time: number
  end_time: number
  description: string
  /** HTML */
  get_rules: string
  activity_rules: string
  awards: Award[]
}

const awards = (): Award[] => [
  {
    id: 1,
    title: '香薰蜡烛',
    cover: art('gift', 'candle'),
    chance: 20,
    stock: 50,
    coupon: { type_id: 30, sku_id: 4300 },
  },
  { id: 2, title: '新娘捧花', cover: art('flowers', 'prize'), chance: 5, stock: 5 },
  { id: 3, title: '双层喜糕', cover: art('cake', 'prize'), chance: 5, stock: 10 },
  { id: 4, title: '10积分', cover: '', chance: 25, stock: 1000, points: 10 },
  { id: 5, title: '50积分', cover: '', chance: 10, stock: 200, points: 50 },
]

export const lotteries = (): Lottery[] =>
  ([1, 2] as const).map((type) => ({
    id: type,
    merchant_id: 0,
    title: type === 1 ? '好运九宫格' : '积分大转盘',
    type,
    use_integral: type === 1 ? 0 : 20,
    daily: 3,
    start_time: dayjs().startOf('day').subtract(5, 'day').unix(),
    end_time: dayjs().startOf('day').add(25, 'day').unix(),
    description: '备婚路上添份好运，每天都有三次机会。',
    get_rules: '<p>积分即时到账；兑换券在下单时抵扣；其他奖品请凭奖品码联系客服领取。</p>',
    activity_rules: '<p>每位会员每天可抽三次，次日零点恢复。奖品数量有限，抽完为止。</p>',
    awards: awards(),
  }))

/** One draw of a member. */
export interface Draw {
  id: number
  lottery_id: number
  member_id: number
  /** 0 if nothing was won */
  award_id: number
  /** the code with which the winner collects a physical prize; empty for other prizes */
  code: string
  /** the won coupon, or 0 */
  coupon_id: number
  created_at: number
}

export const draws = (): Draw[] =>
  [1, 2].flatMap((lottery_id) =>
    [
      [1, 3],
      [6, 4],
      [7, 2],
      [2, 5],
    ].map(([member_id, award_id], at) => ({
      id: (lottery_id - 1) * 4 + at + 1,
      lottery_id,
      member_id,
      award_id,
      code: award_id < 4 ? String(52013140 + lottery_id * 1009 + at * 77) : '',
      coupon_id: 0,
      created_at: dayjs()
        .subtract(4 - at, 'day')
        .unix(),
    })),
  )
