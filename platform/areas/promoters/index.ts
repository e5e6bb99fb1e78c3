/*
 * Joins the promoter features to the platform as one area: its tables, endpoints, menu entries,
 * event handlers, and the views and actions for reviewing applications. Order events lead to the
 * commission functions, and a submitted review action leads to the reviewing functions.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import type { MenuEntry } from '../../menus'
import { reviewAgent, reviewPromoter } from './applying'
import { followOrder, openCommissions } from './commission'
import { promotersModule } from './endpoints'
import { agentApplications, commissions, promoterApplications } from './samples'
import { spreadingModule } from './spreading'

const tables = { commissions, promoterApplications, agentApplications }

/**
 * Merges these tables into the shared `Db` type, so that `db.commissions` and the others are typed
 * wherever `Db` is used. A table added to `tables` is covered without a change here.
 */
declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

const entry = (title: string, icon: string, page: string): MenuEntry => ({
  group: '推广佣金',
  title,
  icon,
  url: `/pages/${page}`,
  // Gives a truthy value only for a promoter, as `promoter` is empty for other members.
  when: (_, member) => member.promoter,
})

/**
 * Both review actions share these fields, and the keys must match the names that their `run`
 * functions read.
 */
const fields = { id: '申请编号', reason: '拒绝原因（留空即通过）' }

export default {
  title: '推广',
  tables,
  endpoints: [promotersModule, spreadingModule],
  private: {
    member: {
      commissions: ['remark'],
      promoterApplications: ['realname', 'identity_card'],
      agentApplications: ['address_details'],
    },
  },
  menus: {
    merchant: [
      entry('我的佣金', 'iconwodeyongjin', 'merchant/brokerage/brokerage'),
      entry('佣金明细', 'iconjinhangzhongdeyongjin', 'merchant/brokerage/detail'),
      entry('区域代理', 'iconquyudaili', 'merchant/regional/apply'),
      entry('服务商中心', 'iconfuwuguanli', 'merchants/index/index'),
    ],
  },
  on: { orderPaid: openCommissions, orderRefunded: followOrder, orderFinished: followOrder },
  views: [
    {
      title: '待审核的推广员申请',
      heads: ['编号', '姓名', '手机号码'],
      // Lists state 0 only, the same state that the review demands, so a decided application
      // leaves the view.
      rows: (db) =>
        db.promoterApplications
          .filter(({ state }) => state === 0)
          .map(({ id, realname, mobile }) => [id, realname, mobile]),
    },
    {
      title: '待审核的区域代理申请',
      heads: ['编号', '会员编号', '地区'],
      rows: (db) =>
        db.agentApplications
          .filter(({ state }) => state === 0)
          .map(({ id, member_id, agency }) => [id, member_id, agency.address_name]),
    },
  ],
  actions: [
    {
      title: '审核推广员申请',
      fields,
      run: (db, { id, reason }) => reviewPromoter(db, id, reason),
    },
    { title: '审核区域代理申请', fields, run: (db, { id, reason }) => reviewAgent(db, id, reason) },
  ],
} satisfies Area
