import type { Member } from './areas/members/samples'
import { employersOf, type Right } from './areas/staff/rules'
import type { Db } from './db'

export type Workspace = 'member' | 'merchant' | 'staff'

/** The groups of a menu in their order, with their icons. The "我的" tab shows only the first. */
const groups = {
  我的服务: 'iconfuwu',
  订单管理: 'iconquanbudingdan',
  档期管理: 'iconrili',
  授权档期本: 'iconfenxiang',
  餐厅服务: 'iconkafei',
  商品管理: 'icongouwudai',
  营销推广: 'iconyouhuiquan',
  财务管理: 'iconqianbao',
  推广佣金: 'icontuiguangzhuanqian',
  库存管理: 'iconyishouhuo',
  人员管理: 'icontuandui',
  店铺管理: 'icondianpu2',
  更多服务: 'iconkuaijiecaidan',
}

export interface MenuEntry {
  /** the first group when absent */
  group?: keyof typeof groups
  title: string
  icon: string
  url: string | ((db: Db, member: Member) => string)
  /** Lower numbers come first in their group. The default is 50. */
  order?: number
  /** only for staff who hold this right at some shop */
  right?: Right
  when?(db: Db, member: Member): unknown
}

/** Entries that depend on the member's records, such as one for each book. */
export type MenuEntries = (db: Db, member: Member) => MenuEntry[]

/** A workspace's `menuList`: what the areas offer this member there. */
export function menuOf(db: Db, workspace: Workspace, member: Member) {
  const entries = db.areas
    .flatMap((area) => area.menus?.[workspace] ?? [])
    .flatMap((entry) => (typeof entry === 'function' ? entry(db, member) : entry))
    .filter(({ right }) => !right || employersOf(db, member, right).length)
    .filter(({ when }) => !when || when(db, member))
    .sort((a, b) => (a.order ?? 50) - (b.order ?? 50))
  const list = Object.entries(groups).map(([title, icon]) => ({
    title,
    icon,
    children: entries
      .filter(({ group = '我的服务' }) => group === title)
      .map(({ title, icon, url }) => ({
        title,
        icon,
        url: typeof url === 'string' ? url : url(db, member),
      })),
  }))
  return { list: list.filter((group) => group.children.length) }
}
