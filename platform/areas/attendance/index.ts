/*
 * Registers attendance as an area: its tables, endpoints, staff menu entries and an action that
 * gives a shop another clock-in point. The endpoints read `db.clockAreas` on each request, so a
 * point added by the action counts from the next clock-in.
 */
import type { Area } from '../../area'
import { refuse } from '../../core'
import type { Tables } from '../../db'
import { positionIn } from '../shops/record'
import { attendanceModule } from './endpoints'
import { clockAreas, workDays } from './samples'

const tables = { clockAreas, workDays }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '考勤',
  tables,
  endpoints: [attendanceModule],
  private: { member: { workDays: ['stamps.area'] } },
  menus: {
    staff: [
      {
        group: '人员管理',
        title: '打卡',
        icon: 'iconzhiwen',
        url: '/pages/staff/apply/personnel/clock',
        order: 10,
      },
      {
        group: '人员管理',
        title: '考勤统计',
        icon: 'iconpaihang',
        url: '/pages/staff/apply/personnel/clock_history',
        order: 20,
      },
    ],
  },
  actions: [
    {
      title: '店铺增加打卡地点',
      fields: { shop: '店铺编号', name: '名称', latitude: '纬度', longitude: '经度' },
      run(db, fields) {
        // Refusing before the push keeps an area without coordinates out of the table, where
        // distances to it could not be measured.
        const point = positionIn(fields) ?? refuse('请填写经纬度')
        // The radius is fixed at 200 metres, as in the sample areas.
        db.clockAreas.push({
          merchant_id: Number(fields.shop),
          name: fields.name,
          ...point,
          distance: 200,
        })
      },
    },
  ],
} satisfies Area
