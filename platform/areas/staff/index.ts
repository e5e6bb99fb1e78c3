/*
 * Registers the staff area by collecting its tables, endpoints, private fields, rights, menus and
 * one view in a single object. The `tables` constant both fills the area and types the database
 * through the module declaration, so the two cannot drift apart.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { deskModule } from './desk'
import { hiringModule, invitationCode, MANAGE, OPERATION } from './hiring'
import { employersOf } from './rules'
import { type Invitation, staff } from './samples'
import { schemasModule } from './schemas'

const tables = { staff, invitations: (): Invitation[] => [] }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '员工',
  tables,
  endpoints: [deskModule, hiringModule, schemasModule],
  private: { shop: { staff: ['id_number', 'remark'] } },
  rights: { staff: { title: '员工', list: { manage: '审核员工' } } },
  menus: {
    merchant: [
      {
        group: '人员管理',
        title: '员工管理',
        icon: 'icongerenziliao',
        url: '/pages/merchant/staff/auth',
        order: 10,
      },
    ],
    staff: [
      {
        group: '人员管理',
        title: '所属单位',
        icon: 'icondianpu',
        url: '/pages/staff/apply/merchants/index',
      },
      {
        group: '人员管理',
        title: '员工权限',
        icon: 'icongerenziliao',
        // `employersOf` keeps the order of `sort`, so a member who holds MANAGE at two shops is
        // sent to the one with the lower `sort`.
        url: (db, member) => `/own/staff/auth?id=${employersOf(db, member, MANAGE)[0]}`,
        right: MANAGE,
      },
      { group: '更多服务', title: '日历', icon: 'iconrili', url: '/pages/staff/calendar' },
    ],
  },
  views: [
    {
      title: '查询入职结果的操作码',
      heads: ['店铺', '操作码'],
      // Each row joins OPERATION and the shop's invitation code into one text.
      rows: (db) =>
        db.merchants.map(({ id, title }) => [title, OPERATION + invitationCode(db, id)]),
    },
  ],
} satisfies Area
