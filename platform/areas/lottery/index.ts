/*
 * Registers the lottery as an area, with its tables, its endpoints and a link to the prizes of
 * each of the two lotteries in the member menu. The prize codes are marked as private to the
 * member.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { lotteryModule } from './endpoints'
import { draws, lotteries } from './samples'

const tables = { lotteries, draws }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '抽奖',
  tables,
  endpoints: [lotteryModule],
  private: { member: { draws: ['code'] } },
  menus: {
    member: [
      {
        title: '九宫格奖品',
        icon: 'iconzhongjiangjilu',
        url: '/pages/marketing/activity/my-lucky?id=1',
      },
      {
        title: '大转盘奖品',
        icon: 'iconzhongjiangjilu',
        url: '/pages/marketing/activity/my-lucky?id=2',
      },
    ],
  },
} satisfies Area
