import type { Area } from '../../area'
import { findOrRefuse } from '../../core'
import type { Db, Tables } from '../../db'
import type { Order } from '../orders/samples'
import { applyingModule } from './applying'
import { listsModule } from './lists'
import { review, STATUS_NAMES } from './rules'
import { activities, activityCates, applications } from './samples'

const tables = { activityCates, activities, applications }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

const markFee = (order_status: 0 | 1) => (db: Db, order: Order) => {
  const application = db.applications.find(({ order_id }) => order_id === order.id)
  if (application) application.order_status = order_status
}

export default {
  title: '相亲活动',
  tables,
  endpoints: [listsModule, applyingModule],
  private: { member: { applications: ['answers', 'self_remark'] } },
  on: { orderPaid: markFee(1), orderRefunded: markFee(0) },
  actions: Object.entries({ 通过活动报名: 1, 退回活动报名: 4, 拒绝活动报名: 0 }).map(
    ([title, status]) => ({
      title,
      fields: { id: '报名编号', remark: '给报名者的话' },
      run: (db, { id, remark }) => review(db, findOrRefuse(db.applications, id), status, remark),
    }),
  ),
  views: [
    {
      title: '活动报名',
      heads: ['报名编号', '活动', '会员编号', '状态'],
      rows: (db) =>
        db.applications
          .map(({ id, activity_id, member_id, status }) => [
            id,
            findOrRefuse(db.activities, activity_id).title,
            member_id,
            STATUS_NAMES[status],
          ])
          .reverse(),
    },
  ],
} satisfies Area
