/*
 * Assembles the points area: its two tables, its module and a menu entry for members, with `signs`
 * declared as private data of the member.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { pointsModule } from './endpoints'
import { signRules, signs } from './samples'

const tables = { signRules, signs }

/**
 * Merges the tables into `Db`, so that other code can read `db.signs` and `db.signRules` with
 * their types.
 */
declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '签到与积分商城',
  tables,
  endpoints: [pointsModule],
  private: { member: { signs: [] } },
  menus: {
    member: [
      { title: '积分商城', icon: 'iconjifenshangcheng', url: '/pages/marketing/point/point' },
    ],
  },
} satisfies Area
