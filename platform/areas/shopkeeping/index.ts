/*
 * Joins everything for opening and running a shop into one area: tables, endpoints, operator
 * actions and views, and the entries of the merchant menu. It also names the fields of its tables
 * that are private to the member or to the shop.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import type { MenuEntry } from '../../menus'
import { applyingModule } from './applying'
import { actions, views } from './backstage'
import { catesModule } from './cates'
import { productFormModule } from './productForm'
import { profileModule } from './profile'
import { productTerms, shopApplications } from './samples'

const tables = { shopApplications, productTerms }

/**
 * Merging the tables into Db gives db.shopApplications and db.productTerms their types elsewhere.
 * A table added above is covered without a change here.
 */
declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

/**
 * The order is the position within one call and starts at 0 for each group, so moving a row moves
 * its menu entry. The page may carry a query, as the first entry does.
 */
const entries = (group: MenuEntry['group'], rows: [title: string, icon: string, page: string][]) =>
  rows.map(([title, icon, page], order) => ({
    group,
    title,
    icon,
    url: `/pages/merchant/${page}`,
    order,
  }))

export default {
  title: '开店与经营',
  tables,
  endpoints: [applyingModule, profileModule, catesModule, productFormModule],
  private: {
    member: { shopApplications: ['mobile', 'refusal_cause'] },
    shop: { productTerms: ['cost_price'] },
  },
  menus: {
    merchant: [
      ...entries('商品管理', [
        ['发布商品', 'iconjiahao', 'product/edit?type=add'],
        ['商品列表', 'icongouwudai', 'product/index'],
        ['商品分类', 'iconfenlei', 'cates/index'],
        ['编辑详情', 'cuIcon-edit', 'product/editor'],
      ]),
      ...entries('营销推广', [
        ['推广二维码', 'iconerweima', 'spread/promote'],
        ['轮播图', 'icontupian', 'sliderpic/sliderpic'],
      ]),
      ...entries('店铺管理', [
        ['商户信息', 'iconguanyu', 'info/info'],
        ['修改手机号', 'cuIcon-mobile', 'info/mobile'],
      ]),
    ],
  },
  actions,
  views,
} satisfies Area
