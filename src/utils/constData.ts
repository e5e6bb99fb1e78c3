/*
 * Builds the fixed tables behind the app's menus, status labels, order tabs and rows of figures,
 * and exports them together as `$mConstDataConfig`. Small builder functions turn titles, icon
 * names and routes into rows once, when the module loads. Entries that several menus need are
 * built a single time and placed in each list by reference. Some tables are also exported under a
 * second name, so an edit to one of them reaches the users of both names.
 */
import { themeList } from './themes'

/**
 * One status code with its label. The codes have gaps and negative values, so a label must be
 * looked up by `key` and not by array index: in `orderStatus`, key 202 stands at index 1 and key 1
 * at index 2.
 */
export interface StatusText {
  key: number
  value: string
}

/**
 * State 0 is a real state, so a test for the tab without one must compare with undefined. A plain
 * truthiness test would treat the tab for state 0 as the one that lists everything.
 */
export interface StateTab {
  text: string
  /** The tab that lists everything has no state. */
  state?: number
}

export interface MenuEntry {
  title: string
  /** The icon's class name, which `qv-icon` renders. */
  icon: string
  /**
   * May carry a query, as in `/pages/merchant/product/edit?type=add`, so it cannot be compared
   * directly with a bare page path.
   */
  url: string
}

export interface MenuGroup {
  title: string
  /** The picture next to the title. */
  icon: string
  /**
   * Marked readonly here as well, because the `Readonly` in `Table` covers only a group's own
   * fields and not what is nested in them. For the same reason a spread copy of a group still
   * shares its `children` with the table.
   */
  children: readonly Readonly<MenuEntry>[]
}

export interface Figure {
  title: string
  url: string
  /**
   * Both types are needed: `figure` starts with the number 0, while the last entry of `amountList`
   * holds the text "*".
   */
  value: string | number
}

/**
 * A menu entry with a count. The count is a string here, unlike the numeric 0 that `figure` sets,
 * so it has to be converted before any arithmetic.
 */
export interface OrderSection extends MenuEntry {
  num: string
}

/**
 * The fields are writable here, and only `Table` makes them readonly. A page can therefore fill in
 * a copied row without a cast.
 */
export interface SettingRow {
  title: string
  /** A route, or one of the actions "clearCache" and "versionUpgrade". */
  url: string
  content: string
  /** "mT" adds a gap above the row. */
  class: '' | 'mT'
}

/** The tables are shared, so a page must copy the rows before it fills in values. */
export type Table<Row> = readonly Readonly<Row>[]

/**
 * The builders are constants that hold arrow functions, so they must stay above the tables. A
 * table that called one before its declaration would throw while the module loads.
 */
const menu = (title: string, icon: string, url: string): MenuEntry => ({ title, icon, url })
/**
 * Every figure starts at 0, which is what a page shows until it puts the real value into its own
 * copy.
 */
const figure = (title: string, url: string): Figure => ({ title, url, value: 0 })
/**
 * Takes the bare name of a picture, not a path or an icon class as `menu` does: "order" becomes
 * `/static/menu/order.svg`. A new group therefore needs an SVG of that name in that folder.
 */
const group = (title: string, picture: string, children: MenuEntry[]): MenuGroup => ({
  title,
  icon: `/static/menu/${picture}.svg`,
  children,
})

const orderStatus: Table<StatusText> = [
  { key: 0, value: '待付款' },
  { key: 202, value: '待付尾款' },
  { key: 1, value: '已付款' },
  { key: 2, value: '已发货' },
  { key: 3, value: '已收货' },
  { key: 4, value: '已完成' },
  { key: -4, value: '已关闭' },
]

const refundStatus: Table<StatusText> = [
  { key: 1, value: '退款申请中' },
  { key: 2, value: '待退回商品' },
  { key: 3, value: '退货待签收' },
  { key: 4, value: '退款处理中' },
  { key: 5, value: '已退款' },
  { key: -3, value: '退款未通过' },
]

const evaluateStatus: Table<StatusText> = [
  { key: 0, value: '待评价' },
  { key: 1, value: '已评价' },
  { key: 2, value: '已追评' },
]

/**
 * The keys are the same as in `refundStatus`, but the labels speak of returning a vehicle and its
 * deposit. A key alone does not tell which of the two tables applies; the caller has to know the
 * kind of order.
 */
const fleetRefundStatus: Table<StatusText> = [
  { key: 1, value: '还车申请中' },
  { key: 2, value: '待还车' },
  { key: 3, value: '还车待确认' },
  { key: 4, value: '押金退回中' },
  { key: 5, value: '押金已退' },
  { key: -3, value: '还车未通过' },
]

// our choice: the states, which are sent as `synthesize_status`
/** Links open the order list by state, which relies on state s being at index s + 1. */
const orderNavList: Table<StateTab> = [
  { text: '全部' },
  { text: '待付款', state: 0 },
  { text: '待发货', state: 1 },
  { text: '待收货', state: 2 },
  { text: '待评价', state: 3 },
  { text: '售后', state: 4 },
]

/** The order matches the counts in the member record. */
const orderSectionList: Table<OrderSection> = [
  { ...menu('待付款', 'icondaifukuan', '/pages/order/order?state=0'), num: '0' },
  { ...menu('待发货', 'iconsend-goods', '/pages/order/order?state=1'), num: '0' },
  { ...menu('待收货', 'iconyishouhuo', '/pages/order/order?state=2'), num: '0' },
  { ...menu('待评价', 'iconpingjia', '/pages/order/order?state=3'), num: '0' },
  { ...menu('售后', 'iconshouhoutuikuan', '/pages/order/refund'), num: '0' },
]

/** The last entry always shows "*" instead of a number. */
const amountList: Table<Figure> = [
  figure('余额', '/pages/user/account/account'),
  figure('优惠券', '/pages/user/coupon/coupon'),
  figure('积分', '/pages/user/account/integral'),
  figure('成长值', '/pages/user/account/integral?type=user_growth'),
  { title: '收藏', url: '/pages/user/collection/collection', value: '*' },
]

const promotionList: Table<Figure> = [
  figure('累计佣金', '/pages/distribution/brokerage/detail'),
  figure('当前佣金', '/pages/distribution/brokerage/brokerage'),
  figure('已提现佣金', '/pages/distribution/cash/list'),
]

/**
 * Also exported as `staffCenterIndexList`. The last two figures open the same page, so `url` does
 * not identify a row, but `title` does.
 */
const promotionIndexList: Table<Figure> = [
  figure('累计佣金', '/pages/distribution/brokerage/detail'),
  figure('当前佣金', '/pages/distribution/brokerage/brokerage'),
  figure('推广订单', '/pages/distribution/order/order'),
  figure('推广金额', '/pages/distribution/order/order'),
]

/**
 * The first and third figures open the same bill page; only the first passes a state in its query.
 */
const merchantCenterIndexList: Table<Figure> = [
  figure('累计收入', '/pages/merchant/account/bill?state=2'),
  figure('账户余额', '/pages/merchant/account/account'),
  figure('冻结金额', '/pages/merchant/account/bill'),
  figure('已提现', '/pages/merchant/cash/list'),
]

// The centre pages match on these titles to decide who sees an entry.
const promoterEntry = menu('推广中心', 'icontuiguangzhuanqian', '/pages/distribution/apply')
/**
 * This one object is in both `settingList` and `weddingAgentSettingList`, so a change to its title
 * or route shows in both menus.
 */
const staffEntry = menu('员工中心', 'iconqunzu', '/pages/staff/index')
const cartEntry = menu('购物车', 'icongouwuche', '/pages/cart/cart')
const shareEntry = menu('分享', 'iconfenxiang', '')
const addressEntry = menu('地址管理', 'icondizhi', '/pages/user/address/address')
const serviceEntry = menu('联系客服', 'iconkefu', '/pages/product/service/index')

const settingList: Table<MenuEntry> = [
  cartEntry,
  menu('领券中心', 'iconyouhuiquan', '/pages/user/coupon/list'),
  menu('我的拼团', 'iconpintuan', '/pages/marketing/wholesale/my'),
  menu('我的砍价', 'iconkanjia', '/pages/marketing/bargain/my'),
  menu('核销码', 'iconerweima', '/pages/user/virtual/index'),
  addressEntry,
  menu('我的收藏', 'iconshoucang', '/pages/user/collection/collection'),
  menu('我的足迹', 'iconzuji', '/pages/user/footprint/footprint'),
  promoterEntry,
  menu('直播', 'iconzhibo', '/pages/marketing/live/list'),
  menu('商户中心', 'icondianpu', '/pages/merchant/apply'),
  staffEntry,
  menu('公告', 'icongonggao', '/pages/public/notice/notice'),
  serviceEntry,
  shareEntry,
]

/**
 * Opens the same verification page as the agents' list below, with `from=person` instead of
 * `from=agent`. The two queries must stay different for that page to tell the callers apart.
 */
const weddingSingleSettingList: Table<MenuEntry> = [
  menu('我的资料', 'icongerenziliao', '/pages/user/userinfo/personinfo'),
  menu('认证中心', 'iconzhiwen', '/pages/user/userinfo/personVerify?from=person'),
  menu('相亲会', 'iconrili', '/pages/dating/cate'),
  menu('单身列表', 'iconcainixihuan', '/pages/dating/single'),
  menu('红娘', 'icontuandui', '/pages/dating/matchmakers'),
  menu('实体店', 'icondianpu', '/pages/dating/merchant'),
  menu('动态', 'iconpinglun', '/pages/dating/discover/index'),
  cartEntry,
  addressEntry,
  promoterEntry,
  serviceEntry,
  shareEntry,
]

const weddingAgentSettingList: Table<MenuEntry> = [
  menu('单身管理', 'iconqunzu1', '/pages/dating/manage/single'),
  menu('待办跟进', 'iconnaozhong', '/pages/dating/manage/todo'),
  menu('我的案例', 'icontupian', '/pages/dating/discover/mine'),
  menu('红娘资料', 'icongerenziliao', '/pages/user/userinfo/matchmaker'),
  menu('认证中心', 'iconzhiwen', '/pages/user/userinfo/personVerify?from=agent'),
  menu('生肖对照', 'iconrili', '/pages/dating/ziodacYear'),
  promoterEntry,
  staffEntry,
  cartEntry,
  serviceEntry,
  shareEntry,
]

/**
 * Leaving out `gap` gives a row without the extra space. Passing true sets the class to "mT",
 * which starts a new visual block, as for the row that clears the cache.
 */
const row = (title: string, url: string, gap = false): SettingRow => ({
  title,
  url,
  content: '',
  class: gap ? 'mT' : '',
})

/** The settings page fills in rows 5 (storage in use) and 7 (installed version). */
const setList: Table<SettingRow> = [
  row('授权列表', '/pages/set/authorization/list'),
  row('发票抬头', '/pages/set/invoice/invoice', true),
  row('开票历史', '/pages/set/invoice/list'),
  row('意见反馈', '/pages/set/feedback/list', true),
  row('举报中心', '/pages/set/report/list'),
  row('清除缓存', 'clearCache', true),
  row('站点帮助', '/pages/set/helper/index'),
  row('检查更新', 'versionUpgrade'),
  row('升级记录', '/pages/set/upgrade/index'),
  row('关于我们', '/pages/set/about/about'),
]

const merchantCenterOperationList: Table<MenuGroup> = [
  group('订单管理', 'order', [
    menu('商户订单', 'iconquanbudingdan', '/pages/merchant/order/order'),
    menu('档期本', 'iconrili', '/pages/merchant/books/index'),
    menu('时间段', 'iconnaozhong', '/pages/merchant/time/index'),
    menu('商户客服', 'iconkefu', '/pages/merchant/service/index'),
  ]),
  group('商品服务', 'product', [
    menu('发布商品', 'iconjiahao', '/pages/merchant/product/edit?type=add'),
    menu('商品列表', 'icongouwudai', '/pages/merchant/product/index'),
    menu('商品分类', 'iconfenlei', '/pages/merchant/cates/index'),
    menu('合同模板', 'iconmoban', '/pages/merchant/contracts/index'),
  ]),
  group('营销推广', 'marketing', [
    menu('优惠券', 'iconyouhuiquan', '/pages/merchant/coupon/list'),
    menu('红包', 'iconhongbao', '/pages/merchant/redpack/list'),
    menu('轮播图', 'icontupian', '/pages/merchant/sliderpic/sliderpic'),
    menu('特殊佣金', 'iconyongjin', '/pages/merchant/exrule/index'),
    menu('推广二维码', 'iconerweima', '/pages/merchant/spread/promote'),
  ]),
  group('资金账户', 'money', [
    menu('账单明细', 'iconzhanghuzichan', '/pages/merchant/account/bill'),
    menu('申请提现', 'iconwoyaotixian', '/pages/merchant/cash/cash'),
    menu('提现账号', 'icontixianzhanghao', '/pages/merchant/withdraw/withdraw'),
    menu('我的佣金', 'iconwodeyongjin', '/pages/merchant/brokerage/brokerage'),
  ]),
  group('店铺设置', 'shop', [
    menu('店铺首页', 'icondianpu', '/pages/merchant/agent/agent'),
    menu('商户信息', 'iconziliaoguanli', '/pages/merchant/info/info'),
    menu('员工管理', 'iconqunzu', '/pages/merchant/staff/auth'),
    menu('区域代理', 'iconquyudaili', '/pages/distribution/regional/apply'),
  ]),
]

const staffCenterOperationList: Table<MenuGroup> = [
  group('档期预定', 'book', [
    menu('我的档期本', 'iconrili', '/pages/staff/apply/books/index'),
    menu('全部档期', 'iconliebiaoqiehuan', '/pages/staff/apply/plan/all_index'),
    menu('场地档期', 'icondidiandingwei', '/pages/staff/apply/plan/location'),
    menu('包间档期', 'icondianpu2', '/pages/staff/apply/plan/room'),
    menu('档期总览', 'iconfenlei', '/pages/staff/apply/plan/gridview'),
  ]),
  group('订单', 'order', [
    menu('订单查询', 'iconsousuo', '/pages/staff/apply/order/order'),
    menu('预设订单', 'iconmoban', '/pages/staff/apply/presetting/index'),
    menu('核销订单', 'iconerweima', '/pages/staff/virtual/index'),
    menu('单车订单', 'iconquanbudingdan', '/pages/cycle/order/order'),
  ]),
  group('ERP', 'stock', [
    menu('ERP订单', 'iconziliaoguanli', '/pages/staff/erp/index/index'),
    menu('宴会包间', 'iconjiangpin', '/pages/staff/erp/order/order'),
    menu('收支记录', 'iconzhanghuzichan', '/pages/staff/erp/inout/index'),
    menu('收支日志', 'iconlishijilu', '/pages/staff/erp/money/money'),
    menu('库房', 'iconfuwuguanli', '/pages/staff/stock/index'),
  ]),
  group('日常办公', 'staff', [
    menu('打卡', 'iconzhiwen', '/pages/staff/apply/personnel/clock'),
    menu('考勤统计', 'iconpaihang', '/pages/staff/apply/personnel/clock_history'),
    menu('所属单位', 'icondianpu', '/pages/staff/apply/merchants/index'),
    menu('内部资料', 'iconguizewendang', '/pages/staff/single/list'),
    menu('日历', 'iconrili', '/pages/staff/calendar'),
  ]),
]

/**
 * Both `supplierOperationList` and `merchantsOperationList` end with this same object. Anything
 * written to it at run time would appear in both menus.
 */
const promoterGroup = group('推广', 'marketing', [
  menu('我的佣金', 'iconwodeyongjin', '/pages/distribution/brokerage/brokerage'),
  menu('自推订单', 'iconzituidingdan', '/pages/distribution/order/order'),
  menu('我的团队', 'iconwodetuandui', '/pages/distribution/agent/agent'),
  menu('推广二维码', 'iconerweima', '/pages/distribution/spread/promote'),
  menu('区域代理', 'iconquyudaili', '/pages/distribution/regional/apply'),
])

const supplierOperationList: Table<MenuGroup> = [
  group('档期服务', 'book', [
    menu('档期查看', 'iconrili', '/pages/supplier/plan/index'),
    menu('添加档期', 'iconjiahao', '/pages/supplier/plan/add'),
    menu('商户信息', 'iconziliaoguanli', '/pages/supplier/supplier/index'),
    menu('专属服务', 'iconfuwu', '/pages/opening/worker/index'),
  ]),
  promoterGroup,
]

/**
 * Has the same titles as `supplierOperationList`, but its first three entries lead to other pages.
 * Code that handles both lists must go by `url`, because the titles do not tell them apart.
 */
const merchantsOperationList: Table<MenuGroup> = [
  group('档期服务', 'book', [
    menu('档期查看', 'iconrili', '/pages/merchants/plan/index'),
    menu('添加档期', 'iconjiahao', '/pages/merchants/plan/add'),
    menu('商户信息', 'iconziliaoguanli', '/pages/opening/zeb/index'),
    menu('专属服务', 'iconfuwu', '/pages/opening/worker/index'),
  ]),
  promoterGroup,
]

/** The first picture is the tall one on the left; the other two are on the right. */
const hotRecommendList: Table<{ icon: string; url: string }> = [
  { icon: '/static/hot/coupon.svg', url: '/pages/user/coupon/list' },
  { icon: '/static/hot/wholesale.svg', url: '/pages/marketing/wholesale/list' },
  { icon: '/static/hot/discount.svg', url: '/pages/marketing/discount/list' },
]

/**
 * The rule of `orderNavList` that state s is at index s + 1 does not hold here. State 0 is at
 * index 0 and state -1 at index 2, so a tab must be found by its `state`.
 */
const orderProductVirtualTypeList: Table<StateTab> = [
  { text: '未核销', state: 0 },
  { text: '已核销', state: 1 },
  { text: '已失效', state: -1 },
]

/**
 * `as const` makes these properties readonly and narrows the plain values written here, such as
 * `cartIndex` to 4, but only for the type checker. Nothing is frozen at run time, so a write that
 * gets past the types changes the table for every page.
 */
export const $mConstDataConfig = {
  appName: 'Pomari',
  moneySymbol: '¥',
  singleSkuText: '默认规格',
  /** Seconds until another SMS code can be requested. */
  sendCodeTime: 60,
  /** The tab that shows the cart badge. The cart has no tab of its own, so it is the "me" tab. */
  cartIndex: 4,
  notifyIndex: 3,
  themeList,
  orderStatus,
  refundStatus,
  evaluateStatus,
  /** The payment result page uses this table for every kind of order. */
  fleetOrderStatus: orderStatus,
  fleetRefundStatus,
  orderNavList,
  merchantNavList: orderNavList,
  orderSectionList,
  orderProductVirtualTypeList,
  amountList,
  promotionList,
  promotionIndexList,
  merchantCenterIndexList,
  staffCenterIndexList: promotionIndexList,
  settingList,
  weddingAgentSettingList,
  weddingSingleSettingList,
  setList,
  hotRecommendList,
  merchantCenterOperationList,
  merchantsOperationList,
  supplierOperationList,
  staffCenterOperationList,
} as const
