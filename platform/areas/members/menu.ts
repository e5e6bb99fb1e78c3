/*
 * Supplies the member menu as plain data, which `memberRecord` reaches through `menuOf`. The
 * `order` numbers leave gaps for entries of other areas: the object store's file entry has 90 and
 * so falls between 85 and 99 here.
 */
import type { MenuEntry } from '../../menus'

/** The entries of the "我的" tab that belong to no other area, mainly the workspaces. */
export const memberMenu: MenuEntry[] = [
  { title: '我的收藏', icon: 'iconshoucang3', url: '/pages/user/collection/collection', order: 15 },
  { title: '我的足迹', icon: 'iconzuji', url: '/pages/user/footprint/footprint', order: 20 },
  { title: '电子协议', icon: 'iconzhipiao', url: '/pages/user/contracts/index', order: 35 },
  { title: '直播', icon: 'iconzhibo', url: '/pages/marketing/live/list', order: 55 },
  { title: '推广中心', icon: 'iconfenxiaozhongxin', url: '/pages/distribution/apply', order: 60 },
  { title: '商户中心', icon: 'icondianpu2', url: '/pages/merchant/apply', order: 65 },
  { title: '员工中心', icon: 'icongerenziliao', url: '/pages/staff/index', order: 70 },
  {
    title: '服务商中心',
    icon: 'iconfuwuguanli',
    url: '/pages/supplier/index/index',
    order: 75,
    // The one entry here with a condition: it depends on the member's `supplier` flag.
    when: (_, member) => member.supplier,
  },
  {
    title: '婚恋中心',
    icon: 'iconguanzhu',
    // One entry serves two audiences, so its address is worked out per member: matchmakers get the
    // agent page, everyone else their own dating page.
    url: (_, member) => (member.is_datingAgent ? '/pages/dating/agent' : '/pages/dating/me'),
    order: 80,
  },
  { title: '相亲会', icon: 'iconrili', url: '/pages/bedate/index', order: 81 },
  { title: '公告', icon: 'icongonggao', url: '/pages/public/notice/notice', order: 85 },
  { title: '分享', icon: 'iconfenxiang', url: '', order: 99 },
]
