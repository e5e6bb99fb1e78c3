/*
 * Turns short table rows into the registry that main.ts hands to `startKit`, and into a second
 * list for a native shell. Style constants come first; `group` merges those named in a row into
 * one window style, builds the full path and marks the tabs it finds in `tabBar`. `registry.pages`
 * holds the entries as one flat list, while `groups` keeps the roots that `pageList` needs to
 * shorten paths. Both hold the same entry objects, so changing one at run time shows in both. The
 * tables are built once, on import and from top to bottom, so a constant must stand above the
 * table that uses it.
 */
import type { Registry, RouteEntry, TitleButton, WindowStyle } from '@/kit/registry'

// Window styles. A new page with a plain title bar needs none. Otherwise add:
// - `refresh` if pulling it down reloads it, as lists and records do;
// - `noTitleBar` if it draws its own navigation bar, with `<cu-custom>` or `<search-nav>`;
// - `clearBar` if its content begins under a transparent title bar.
// In this app `nativePull` does the same as `refresh`, and `ownBar` the same as `noTitleBar`. Older
// pages have them because `pageList()` lists these fields apart.

const refresh: WindowStyle = { enablePullDownRefresh: true }
/**
 * Writes the same field as `refresh`, so in a row with both the later one would win. `nativePull`
 * writes another field, `pullToRefresh`, and the merge keeps the two side by side: `books/auth` in
 * the merchant group ends up with false here and `support: true` there.
 */
const noRefresh: WindowStyle = { enablePullDownRefresh: false }
/**
 * Both values are in use: `pull(true)` becomes `nativePull`, and `pull(false)` is part of `still`.
 * The merge replaces the whole `pullToRefresh` object, never a part of it. A row that starts from
 * `still` and has to pull down after all therefore needs `refresh` and `nativePull` behind it,
 * because `still` has switched off both fields.
 */
const pull = (support: boolean): WindowStyle => ({
  pullToRefresh: { support, color: '#fa436a', style: 'default' },
})
/**
 * One object serves all rows that name it. Merging copies only the reference to the inner
 * `pullToRefresh`, so writing to that object through one page's window would change the other
 * pages as well. Replace the field on the entry instead.
 */
const nativePull = pull(true)
const noBounce: WindowStyle = { bounce: 'none' }
/** neither pulls down nor bounces: forms and workspaces */
const still: WindowStyle = { ...noRefresh, ...pull(false), ...noBounce }

const bottom50: WindowStyle = { onReachBottomDistance: 50 }
const slideIn: WindowStyle = { animationType: 'slide-in-bottom' }
const noScroll: WindowStyle = { disableScroll: true }
/**
 * Besides landing under `app` in the page list, this field makes `listed` add `disableSwipeBack`
 * to the common part of the style.
 */
const noSwipeBack: WindowStyle = { popGesture: 'none' }

/**
 * Does not clash with `noTitleBar`: this one writes `navigationStyle` and that one `titleNView`,
 * so a row can name both. In the page list they part ways, with `navigationStyle` in the common
 * part and `titleNView` under `app`.
 */
const ownBar: WindowStyle = { navigationStyle: 'custom' }
/**
 * Asks for the text style along with the background, so that a dark bar such as `darkBar` cannot
 * be declared without choosing its text. `yellowBar` goes around this helper and sets the
 * background alone, which leaves its page without a text style of its own.
 */
const bar = (
  navigationBarBackgroundColor: string,
  navigationBarTextStyle: WindowStyle['navigationBarTextStyle'],
): WindowStyle => ({ navigationBarBackgroundColor, navigationBarTextStyle })
const whiteBar = bar('#ffffff', 'black')
const peachBar = bar('#ffd4bb', 'black')
const darkBar = bar('#2c2b3d', 'white')
const yellowBar: WindowStyle = { navigationBarBackgroundColor: '#ffe190' }
/**
 * Colours only; it does not hide the title bar. The rows that use it add `noTitleBar` and `ownBar`
 * themselves. The spread comes first, so a bar colour written below it would replace the one from
 * `bar`.
 */
const homeBar: WindowStyle = {
  ...bar('#fff', 'black'),
  backgroundColorTop: '#F7F7F7',
  backgroundColorBottom: '#F7F7F7',
}

const color = '#303133'
const background = 'rgba(0,0,0,0)'
/**
 * The text is a character from Unicode's private use area, which shows a picture only in a font
 * that defines one there. `menu` and `compose` replace it with ordinary characters. There is no
 * `background` here, and `menu` inherits that absence.
 */
const share: TitleButton = { text: '\ue6c6', fontSize: '28', color, redDot: false }
const settings: TitleButton = { text: '\ue658', fontSize: '28', color, width: '42px', background }
const message: TitleButton = { text: '\ue618', fontSize: '26', color, background, redDot: false }
/**
 * Takes over the size 26, the clear background and `redDot: false` from `message`, so a change to
 * `message` reaches this button too. `menu` depends on `share` in the same way.
 */
const compose: TitleButton = { ...message, text: '+' }
const menu: TitleButton = { ...share, text: '…' }

/**
 * From here to `composeBar` each constant writes the one field `titleNView`, as a boolean or as an
 * object. A row can therefore use only one of them, and if it named two, the last would replace
 * the other completely.
 */
const titleBar: WindowStyle = { titleNView: true }
const noTitleBar: WindowStyle = { titleNView: false }
const shareBar: WindowStyle = { titleNView: { buttons: [share] } }
const clearBar: WindowStyle = { titleNView: { type: 'transparent' } }
/**
 * Spells out the type and the button together because the merge is shallow. A row with `clearBar,
 * shareBar` would end with `{ buttons: [share] }` and lose `type: 'transparent'`. A new
 * combination of bar and buttons needs a constant of its own for the same reason.
 */
const clearShareBar: WindowStyle = { titleNView: { type: 'transparent', buttons: [share] } }
const clearMenuBar: WindowStyle = { titleNView: { type: 'transparent', buttons: [menu] } }
const centreBar: WindowStyle = { titleNView: { type: 'transparent', buttons: [settings, message] } }
const composeBar: WindowStyle = { titleNView: { type: 'transparent', buttons: [compose] } }

/**
 * `group` recognises a tab by comparing these paths with its own, so they are written without a
 * leading slash and must equal root, slash and row name exactly. If a tab's page is renamed in the
 * table but not here, its entry loses `isQuit` and `isTabBar`. The text is separate from the page
 * title: the fourth tab says 消息, while its page is titled 消息中心.
 */
const tabBar: Registry['tabBar'] = {
  color: '#C0C4CC',
  selectedColor: '#fa436a',
  borderStyle: 'black',
  backgroundColor: '#ffffff',
  list: [
    tab('pages/index/index', '首页', 'home'),
    tab('pages/category/category', '分类', 'cate'),
    tab('pages/discover/index', '发现', 'discover'),
    tab('pages/notify/notify', '消息', 'notify'),
    tab('pages/profile/profile', '我的', 'my'),
  ],
}

/**
 * A function declaration, so `tabBar` above can already call it while the module loads; as a
 * `const` arrow function it would fail there. For the icon `cate` it yields `static/tab-cate.png`
 * and `static/tab-cate-qv.png`, so a new tab needs two pictures named in this pattern.
 */
function tab(pagePath: string, text: string, icon: string) {
  return {
    pagePath,
    text,
    iconPath: `static/tab-${icon}.png`,
    selectedIconPath: `static/tab-${icon}-qv.png`,
  }
}

/** path below the group's root, title, and what the page sets in its window besides */
type Row = [path: string, title: string, ...styles: WindowStyle[]]

/**
 * Takes the root without slashes at either end, because the slashes are added here. It reads
 * `tabBar` when called, so calls have to come after that constant is initialised. For root `pages`
 * and the row `notify/notify` with `refresh, nativePull`, the result is the path
 * `/pages/notify/notify`, the tab meta, and a window with the title, `enablePullDownRefresh: true`
 * and the `pullToRefresh` object.
 */
function group(root: string, rows: Row[]) {
  // The rest element gathers everything after the title, so a row without styles gives an empty
  // array and its window holds the title alone.
  const pages = rows.map(([name, title, ...styles]): RouteEntry => {
    const path = `${root}/${name}`
    // Compares the path before the leading slash is added; with the slash it would match no tab.
    const isTab = tabBar.list.some((item) => item.pagePath === path)
    // The merge starts from a new object, so the shared style constants are not written to. Styles
    // apply from left to right and the later one wins for the same field. The title goes in first,
    // so a style that carried `navigationBarTitleText` would override the one in the row.
    return {
      path: `/${path}`,
      meta: isTab ? { isQuit: true, isTabBar: true } : {},
      window: Object.assign({ navigationBarTitleText: title }, ...styles),
    }
  })
  // The root is returned beside the entries because they hold only full paths, from which the
  // border between root and name could not be told: `/pages/discover/person/add` belongs to
  // `pages/discover/person`, not to `pages/discover`.
  return { root, pages }
}

/**
 * The first group has a special role: `pageList` takes it as the main list, and it contains the
 * entry page and the tabs, so new groups go below it. Rows hold no components, which lets main.ts
 * import this table at the start while page code loads later. `loadPage` looks for a `.vue` file
 * at the same path, below `pages` or `own`, so renaming a row without moving its file leads to the
 * not-available page.
 */
const groups = [
  group('pages', [
    ['index/index', 'Pomari', homeBar, refresh, noTitleBar, ownBar, bottom50],
    ['index/home', 'Pomari', homeBar, refresh, nativePull, noTitleBar, ownBar, bottom50],
    ['index/preview', '预览', homeBar, refresh, nativePull, noTitleBar, ownBar, bottom50],
    ['index/activity', '', refresh, nativePull],
    ['selectCity/selectCity', '请选择位置'],
    ['notify/notify', '消息中心', refresh, nativePull],
    ['category/category', '分类', noBounce, noTitleBar, bottom50],
    ['category/all-cate', '分类', noBounce, noTitleBar, bottom50],
    ['cart/cart', '购物车', refresh, nativePull, { navigationBarTextStyle: 'black' }],
    ['discover/index', '发现', refresh, noTitleBar],
    ['discover/detail', '详情', refresh, noTitleBar],
    ['profile/profile', '我的', noBounce, centreBar],
    ['profile/share', '推广二维码', noBounce, clearBar],
    ['store/cook/test/test', ''],
  ]),
  group('pages/set', [
    ['set', '设置'],
    ['authorization/list', '授权列表', refresh, nativePull],
    ['feedback/detail', '意见反馈详情'],
    ['feedback/list', '意见反馈', refresh, nativePull],
    ['feedback/feedback', '意见反馈'],
    ['report/detail', '举报详情'],
    ['report/list', '举报中心', refresh, nativePull],
    ['report/report', '举报'],
    ['about/about', ''],
    ['about/detail', '', slideIn],
    ['helper/index', '站点帮助'],
    ['helper/detail', '站点帮助详情'],
    ['invoice/list', '开票历史', refresh, nativePull],
    ['invoice/invoice', '发票管理', refresh, nativePull],
    ['invoice/manage', ''],
    ['upgrade/index', '升级记录'],
  ]),
  group('pages/product', [
    ['list', '商品列表 ', homeBar, refresh, nativePull, noTitleBar, ownBar, bottom50],
    ['product', '详情展示', noBounce, clearMenuBar],
    ['priceinfo', '价格明细'],
    ['service/index', '联系客服'],
    ['service/detail', '问题详情'],
    ['service/service', '客服', refresh, nativePull, noBounce],
  ]),
  group('pages/diy', [['activity', '', refresh, nativePull]]),
  group('pages/order', [
    ['friendPay', '好友代付'],
    ['order', '我的订单', refresh, noBounce, noTitleBar, bottom50],
    ['conversation', '对话', refresh, noBounce, noTitleBar, bottom50],
    ['refund', '订单售后', refresh, nativePull, noBounce],
    ['search', '订单搜索 ', homeBar, refresh, nativePull, noTitleBar, ownBar, bottom50],
    ['refund/refund', '订单售后', refresh, nativePull, noBounce],
    ['evaluation/evaluation', '发表评价'],
    ['evaluation/list', '评价列表', refresh, nativePull],
    ['detail', '订单详情'],
    ['create/order', '创建订单'],
    ['create/preorder', '预设订单'],
    ['shipping/shipping', '物流详情'],
    ['shipping/return', '退货物流'],
  ]),
  group('pages/public', [
    ['notice/notice', '公告', refresh, nativePull],
    ['notice/detail', '公告详情', noBounce, clearShareBar],
    ['apply/book', '档期本授权申请'],
    ['order/customer_edit', '包间预定', noRefresh, nativePull, noTitleBar],
    ['order/share', '预定信息', noRefresh, nativePull, noTitleBar],
    ['apply/exrule', '特殊佣金规则授权申请'],
    ['apply/staff', '入职申请', refresh, nativePull],
    ['operate', '处理中', refresh, nativePull],
    ['apply/diff', '对照', refresh, nativePull],
    ['icon', '图标'],
    ['location/merchant', '商户列表', refresh, nativePull],
    ['location/city', '城市选择'],
    ['search/search', '搜索'],
    ['register', '注册', noTitleBar, ownBar, slideIn],
    ['registering', '注册', noTitleBar, ownBar, slideIn],
    ['login', '登录', noTitleBar, ownBar, slideIn],
    ['loginnow', '登录', noTitleBar, ownBar, slideIn],
    ['logintype', '登录', ownBar],
    ['private', '', noRefresh, noBounce, ownBar, slideIn, noSwipeBack],
    ['password', '忘记密码', slideIn],
    ['url', ''],
    ['outer', ''],
  ]),
  group('pages/distribution', [
    ['index', '推广中心', refresh, nativePull, noBounce],
    ['brokerage/brokerage', '我的佣金', refresh, nativePull, noBounce],
    ['brokerage/detail', '佣金明细', refresh, nativePull, noBounce],
    ['apply', '申请推广员', refresh, nativePull, noBounce],
    ['regional/apply', '申请区域代理', refresh, nativePull, noBounce],
    ['spread/spread', '分销商信息', refresh, nativePull, noBounce, yellowBar],
    ['agent/agent', '我的团队', refresh, nativePull, noBounce],
    ['order/order', '自推订单', refresh, nativePull, noBounce],
    ['spread/promote', '推广二维码', refresh, nativePull, noBounce],
    ['withdraw/withdraw', '提现账号', refresh, nativePull],
    ['withdraw/manage', ''],
    ['cash/cash', '申请提现'],
    ['cash/list', '提现记录', refresh, nativePull, noBounce],
  ]),
  group('pages/merchant', [
    ['index', '商户中心', refresh, nativePull, noBounce],
    ['brokerage/brokerage', '我的佣金', refresh, nativePull, noBounce],
    ['brokerage/detail', '佣金明细', refresh, nativePull, noBounce],
    ['apply', '申请入驻', still],
    ['product/edit', '发布商品/服务', still],
    ['product/editor', '编辑详情', still],
    ['product/index', '选择商品/服务', still],
    ['books/index', '档期本', still],
    ['books/edit', '档期本', still],
    ['books/customer_edit', '客户管理', still],
    ['books/auth', '授权档期本', noRefresh, nativePull, noBounce],
    ['books/hour', '档期本时间选择', noRefresh, nativePull, noBounce],
    ['books/week', '不接单日期', noRefresh, nativePull, noBounce],
    ['books/gap', '订单间隔时间选择', noRefresh, nativePull, noBounce],
    ['books/clock', '接单时间区间设置', noRefresh, nativePull, noBounce],
    ['time/index', '时间段', still],
    ['time/edit', '时间段编辑', still],
    ['exrule/index', '特殊佣金规则', still],
    ['exrule/edit', '档期本', still],
    ['exrule/auth', '特殊佣金规则', noRefresh, nativePull, noBounce],
    ['staff/auth', '员工管理', refresh, nativePull, noBounce],
    ['platformCates/index', '平台分类', still],
    ['cates/index', '商品分类', still],
    ['cates/edit', '分类编辑', still],
    ['bookauth/index', '档期本授权记录', still],
    ['bookauth/edit', '档期本授权', still],
    ['plan/index', '档期本详情', still],
    ['coupon/index', '优惠券设置', still],
    ['coupon/use', '优惠券使用记录', still],
    ['coupon/list', '优惠券列表', still],
    ['coupon/edit', '优惠券编辑', still],
    ['redpack/list', '红包列表', noRefresh, noBounce],
    ['redpack/edit', '红包编辑', noRefresh, noBounce],
    ['contracts/tmpl', '合同模板', still],
    ['contracts/detail', '合同内容'],
    ['contracts/index', '合同', still],
    ['contracts/edit', '合同', still],
    ['service/index', '商户客服', still],
    ['service/list', '商户客服列表', still],
    ['service/service', '商户客对话', refresh, nativePull, noBounce],
    ['sliderpic/sliderpic', '轮播图', still],
    ['sliderpic/edit', '编辑轮播图', still],
    ['applyform', '申请入驻表单', refresh, nativePull, noBounce],
    ['regional/apply', '申请区域代理', refresh, nativePull, noBounce],
    ['info/info', '商户信息'],
    ['info/mobile', '修改手机号'],
    ['agent/agent', '店铺管理首页', noTitleBar, ownBar, slideIn],
    ['order/order', '商户订单', refresh, noBounce, noTitleBar, ownBar, bottom50],
    ['order/detail', '商户订单详情', refresh, nativePull, noBounce],
    ['order/contract', '订单合同', refresh, nativePull, noBounce],
    ['spread/promote', '推广二维码', refresh, nativePull, noBounce],
    ['withdraw/withdraw', '提现账号', refresh, nativePull],
    ['withdraw/manage', ''],
    ['cash/cash', '申请提现'],
    ['cash/list', '提现记录', refresh, nativePull, noBounce],
    ['account/recharge', '充值中心'],
    ['account/level', '会员等级'],
    ['account/account', '我的账户'],
    ['account/protocol', ''],
    ['account/center', '会员中心', darkBar],
    ['account/tovip', '开通会员'],
    ['account/bill', '账单明细', refresh, nativePull],
    ['account/integral', '积分详情'],
  ]),
  group('pages/staff', [
    ['index', '职员中心', refresh, nativePull, noBounce],
    ['calendar', '日历', refresh, nativePull, noBounce],
    ['select', '选择员工', refresh, noBounce, noTitleBar, bottom50],
    ['apply/books/index', '档期本', still],
    ['apply/personnel/clock', '打卡', still],
    ['apply/personnel/clock_history', '考勤统计', still],
    ['apply/merchants/index', '所属单位', still],
    ['apply/books/customer_edit', '添加', still],
    ['apply/plan/index', '档期本详情', still],
    ['apply/plan/all_index', '档期本详情', still],
    ['apply/plan/location', '选择日期和地点', still],
    ['apply/plan/room', '选择日期和地点', still],
    ['apply/plan/detail', '详情', still],
    ['erp/money/money', '收支日志', still, peachBar],
    ['erp/index/index', 'ERP订单', refresh, nativePull, noBounce, whiteBar],
    ['erp/index/detail', 'ERP订单', refresh, nativePull, noBounce, shareBar, whiteBar],
    ['erp/index/b', 'ERP搭建订单', refresh, nativePull, noBounce, shareBar, whiteBar],
    ['erp/inout/select', '选择', refresh, noBounce, noTitleBar, bottom50],
    ['erp/service/select', '选择', refresh, noBounce, noTitleBar, bottom50],
    ['erp/supplier/select', '选择供货商', refresh, noBounce, noTitleBar, bottom50],
    ['erp/inout/select-service', '选择', refresh, noBounce, noTitleBar, bottom50],
    ['erp/index/edit', 'ERP订单编辑', still, whiteBar],
    ['erp/inout/index', 'ERP订单编辑', refresh, nativePull, noBounce, whiteBar],
    ['erp/inout/edit', 'ERP订单编辑', still, whiteBar],
    ['erp/order/order', 'ERP订单', still, peachBar],
    ['erp/order/edit', 'ERP订单', still],
    ['single/list', '内部资料', refresh, nativePull, noBounce],
    ['single/detail', '详情', still],
    ['stock/index', '可用库房', noBounce],
    ['stock/edit', '编辑', still],
    ['stock/cate', '分类', still],
    ['stock/cateEdit', '详情', still],
    ['stock/order', '详情', noBounce],
    ['stock/odetail', '详情', noBounce, shareBar],
    ['apply/plan/gridview', '选择日期和地点', still],
    ['apply/plan/history', '修改记录', still],
    ['apply/books/auth', '授权档期本', noRefresh, nativePull, noBounce],
    ['apply/order/order', '订单查询', refresh, nativePull, noBounce, noTitleBar, ownBar, bottom50],
    ['apply/order/detail', '订单详情', refresh, nativePull, noBounce],
    ['virtual/index', '核销订单', still],
    ['virtual/detail', '核销详情', still],
    ['apply/presetting/index', '预设订单', still],
    ['apply/presetting/detail', '预设订单详情', still],
  ]),
  group('pages/marketing', [
    ['wholesale/product', '拼团详情', noBounce, clearMenuBar],
    ['wholesale/list', '拼团列表', refresh, nativePull],
    ['wholesale/my', '我的拼团订单', refresh, nativePull],
    ['wholesale/group', '拼团记录', refresh, nativePull],
    ['wholesale/detail', '拼团详情'],
    ['discount/product', '限时折扣商品详情', noBounce, clearMenuBar],
    ['discount/list', '限时折扣列表', refresh, nativePull],
    ['presale/list', '预售商品', refresh, nativePull],
    ['group/product', '团购详情', noBounce, clearMenuBar],
    ['group/list', '团购列表', refresh, nativePull],
    ['bargain/product', '砍价详情', noBounce, clearMenuBar],
    ['bargain/my', '我的砍价', refresh, nativePull],
    ['bargain/detail', '砍价详情'],
    ['bargain/list', '砍价商品列表', refresh, nativePull],
    ['combination/list', '组合套餐', refresh, nativePull],
    ['live/list', '直播', refresh, nativePull],
    ['merchant/index', '商铺主页', noBounce, noTitleBar, bottom50],
    ['merchant/detail', '店铺印象'],
    ['merchant/card', '店铺名片'],
    ['point/point', '积分商城'],
    ['activity/lucky-wheel', '大转盘', noBounce, clearShareBar],
    ['activity/lucky', '大转盘', noBounce, clearShareBar],
    ['activity/my-lucky', '我的中奖记录', noBounce, clearShareBar],
    ['activity/sign-in', '每日签到'],
    ['flashsale/flashsale', '限时秒杀'],
    ['excellent/excellent', '商品精选', refresh, nativePull],
  ]),
  group('pages/user', [
    ['live', '直播'],
    ['userinfo/userinfo', '修改资料'],
    ['userinfo/personinfo', '修改资料'],
    ['userinfo/matchmaker', '修改资料'],
    ['userinfo/personVerify', '认证中心'],
    ['userinfo/mobile', '修改手机号'],
    ['collection/collection', '我的收藏', refresh, nativePull],
    ['footprint/footprint', '我的足迹'],
    ['coupon/coupon', '我的优惠券', refresh, nativePull],
    ['coupon/detail', '优惠券详情', noTitleBar, ownBar, slideIn],
    ['coupon/list', '领券中心', refresh, nativePull],
    ['address/address', '地址', refresh, nativePull],
    ['address/manage', ''],
    ['money/pay', '支付', ownBar],
    ['money/openpay', '支付', ownBar],
    ['money/success', '支付成功', ownBar],
    ['file/index', '文件管理', ownBar],
    ['account/recharge', '充值中心'],
    ['account/level', '会员等级'],
    ['account/account', '我的账户'],
    ['account/protocol', ''],
    ['account/center', '会员中心', darkBar],
    ['account/tovip', '开通会员'],
    ['account/bill', '账单明细', refresh, nativePull],
    ['account/integral', '积分详情'],
    ['virtual/index', '我的核销码', refresh, nativePull],
    ['virtual/detail', '核销码详情'],
    ['contracts/index', '我的授权电子协议'],
    ['contracts/tmpl', '电子协议模板'],
    ['contracts/edit', '电子协议'],
  ]),
  group('pages/course', [
    ['index', 'Pomari课堂', noBounce, clearShareBar],
    ['detail', '详情'],
  ]),
  group('pages/supplier', [
    ['index/index', '服务商中心'],
    ['index/merchant', '个体商户'],
    ['product/list', '服务商品'],
    ['plan/index', '档期查看'],
    ['plan/add', '添加档期'],
    ['supplier/index', '商户信息'],
  ]),
  group('pages/merchants', [
    ['index/index', '服务商中心'],
    ['product/list', '服务商品'],
    ['plan/index', '档期查看'],
    ['plan/add', '添加档期'],
  ]),
  group('pages/opening', [
    ['zeb/index', 'Pomari'],
    ['worker/index', '专属服务'],
  ]),
  group('pages/store', [
    ['index', '首页', noTitleBar, ownBar, slideIn],
    ['indexv3', '登录', noTitleBar, ownBar, slideIn],
    ['category/category', '分类', noBounce, noTitleBar, bottom50],
    ['category/all-cate', '店铺首页', refresh, noBounce, noTitleBar, bottom50],
    ['category/select', '选择', refresh, noBounce, noTitleBar, bottom50],
    ['category/pricing', '定价', refresh, noBounce, noTitleBar, bottom50],
    ['cook/select', '选择', refresh, noBounce, noTitleBar, bottom50],
    ['cook/oselect', '选择', refresh, noBounce, noTitleBar, bottom50],
    ['cook/odetail', '详情', refresh, noBounce, noTitleBar, bottom50],
    ['indexv2/indexv2', '店铺首页', refresh, noBounce, noTitleBar, bottom50],
    ['share', '详情', refresh, nativePull, noTitleBar],
    ['catering', '点菜', refresh, nativePull, noTitleBar],
  ]),
  group('pages/bedate', [
    ['index', '相亲会', noBounce, noTitleBar, bottom50],
    ['detail', '相亲会介绍'],
    ['card', '相亲会名片'],
    ['discover/person', '他(她)的动态'],
    ['discover/add', '选择发布类型', noBounce, clearBar],
  ]),
  group('pages/dating', [
    ['list', '活动列表', refresh, noBounce, noTitleBar, slideIn],
    ['single', '单身列表', refresh, noBounce, noTitleBar],
    ['manage/single', '单身管理', refresh, noBounce, noTitleBar],
    ['manage/match', '匹配', refresh, noBounce, noTitleBar],
    ['manage/todo', '待办跟进', still],
    ['ziodacYear', '12生肖年龄对照表', still],
    ['manage/personinfo', '修改资料'],
    ['matchmakers', '红娘列表', refresh, noBounce, noTitleBar],
    ['matchmaker', '红娘', refresh, noBounce, noTitleBar],
    ['merchant', '实体店', refresh, noBounce, noTitleBar],
    ['city', '城市选择'],
    ['store', '首页', noTitleBar, ownBar],
    ['cate', '报名类目', refresh, noBounce, noTitleBar, slideIn],
    ['index', '活动页面', refresh, noBounce, clearShareBar],
    ['view', '活动详情', noRefresh, noBounce, clearShareBar],
    ['detail', '活动详情', noRefresh, noBounce, clearShareBar],
    ['applicant', '报名列表', refresh, noBounce, titleBar],
    ['notify', '消息', refresh, noBounce, clearBar],
    ['swiper', '婚恋相亲平台', refresh, ownBar],
    ['me', '婚恋个人中心', noBounce, centreBar],
    ['agent', '婚介中心', noBounce, centreBar],
    ['discover/index', '动态', refresh, noBounce, composeBar],
    ['discover/person', 'ta的动态', refresh, noBounce, composeBar],
    ['discover/mine', '我的案例', refresh, nativePull, noTitleBar],
    ['discover/add', '发动态'],
  ]),
  group('pages/discover/person', [
    ['person', '作品', refresh, noTitleBar],
    ['mine', '我的作品', refresh, noTitleBar],
    ['detail', '案例', refresh, noTitleBar],
    ['add', '发作品'],
  ]),
  group('pages/discovers', [
    ['index', '发现', refresh, noTitleBar],
    ['person/person', '发现', refresh, noTitleBar],
    ['person/mine', '我的案例', refresh, nativePull, noTitleBar],
    ['person/add', '发动态'],
  ]),
  group('pages/form', [['form', '', noRefresh]]),
  group('pages/cycle', [
    ['order', '收费确认'],
    ['order/order', '订单查询', refresh, nativePull, noBounce, ownBar],
    ['order/detail', '订单详情', refresh, nativePull, noBounce],
  ]),
  group('pages/article', [
    ['articlepage/index', '知识', refresh, noTitleBar],
    ['articlepage/detail', '详情', noBounce, clearShareBar],
    ['single', '详情', noBounce, clearShareBar],
    ['video', '视频详情', noRefresh, noTitleBar],
    ['contract/detail', '详情'],
    ['contract/form', '填写合同信息'],
    ['contract/signing', '签名', noScroll],
    ['contract/signing2', '签名', noScroll],
    ['contract/contract', '', noRefresh],
  ]),
  group('own/staff', [['auth', '权限', refresh, noTitleBar]]),
]

/**
 * `entryPagePath` has no leading slash, like the tab paths, whereas the page entries and both
 * sides of `moved` have one. Each target in `moved` is a registered path, and none of the old
 * paths is still in the table; keep both true when adding a move. The two rpx widths agree with
 * units.ts, where a window from 961 px is a column of 375 px, so they should change together with
 * the query there.
 */
export const registry: Registry = {
  appname: 'Pomari',
  entryPagePath: 'pages/index/index',
  darkmode: false,
  splashscreen: { alwaysShowBeforeRender: false, autoclose: true },
  networkTimeout: {
    request: 60000,
    connectSocket: 60000,
    uploadFile: 60000,
    downloadFile: 60000,
  },
  window: {
    navigationBarTextStyle: 'black',
    navigationBarTitleText: 'Pomari',
    navigationBarBackgroundColor: '#FFFFFF',
    backgroundColor: '#f8f6fc',
    rpxCalcMaxDeviceWidth: 960,
    rpxCalcBaseDeviceWidth: 375,
  },
  tabBar,
  pages: groups.flatMap((each) => each.pages),
  moved: {
    '/pages/forums/detail': '/pages/article/articlepage/detail',
    '/pages/user/account/levelEquity': '/pages/user/account/level',
    '/pages/index/notice/notice': '/pages/public/notice/notice',
    '/pages/discover/add': '/pages/discover/person/add',
    '/pages/merchant/merchant/index': '/pages/marketing/merchant/index',
  },
}

/** Style fields that only a native shell reads. The page list keeps them in a section apart. */
const appFields = ['bounce', 'pullToRefresh', 'titleNView', 'animationType', 'popGesture']

/**
 * `disableSwipeBack` is either true or absent, never false. `app` is required, so a page without
 * native fields still gets an empty object.
 */
interface ListedPage {
  path: string
  style: WindowStyle & { disableSwipeBack?: true; app: WindowStyle }
}

/**
 * `root` must carry the same leading slash as the entry's path, since only its length is used and
 * nothing checks that the path really begins with it. Left out, it counts as length 0 and the full
 * path stays, without its slash.
 */
function listed({ path, window }: RouteEntry, root = ''): ListedPage {
  // Called once with each value, so every window field lands in exactly one half. `order/order` of
  // the merchant group gives `bounce` and `titleNView` for true, and the title,
  // `enablePullDownRefresh`, `navigationStyle` and `onReachBottomDistance` for false. A field
  // missing from `appFields` falls into the common half, so a new native-only field has to be
  // added to that list.
  const pick = (app: boolean): WindowStyle =>
    Object.fromEntries(
      Object.entries(window).filter(([field]) => appFields.includes(field) === app),
    )
  // Tests for the field's presence, not its value; `none` is the only value the table uses, on
  // `pages/public/private`. That page keeps `popGesture` under `app` as well. Without `as const`
  // the type would widen to boolean, which `ListedPage` does not accept.
  const swipe = window.popGesture ? { disableSwipeBack: true as const } : {}
  // The added 1 removes the slash after the root. With `/pages/set`, 10 characters long,
  // `/pages/set/about/about` is cut at 11 and becomes `about/about`; without a root,
  // `/pages/cart/cart` becomes `pages/cart/cart`.
  return { path: path.slice(root.length + 1), style: { ...pick(false), ...swipe, app: pick(true) } }
}

/** The registry as a native shell takes it: a main list, and the other pages in groups. */
export function pageList() {
  // Splits by position, not by name. Whichever group stands first becomes the main list, and its
  // root is not passed on because its pages keep their full paths.
  const [main, ...others] = groups
  // The arrow functions around `listed` matter: handed to `map` directly, it would receive the
  // index as its `root`. Pages in `subPackages` are relative to the `root` beside them, so root,
  // slash and path together give the registered path again. Each call builds new lists, but
  // `globalStyle` and `tabBar` are the registry's own objects, so a caller that wants to alter
  // them should copy them first.
  return {
    pages: main.pages.map((page) => listed(page)),
    subPackages: others.map(({ root, pages }) => ({
      root,
      pages: pages.map((page) => listed(page, `/${root}`)),
    })),
    globalStyle: registry.window,
    tabBar,
    condition: { current: 0, list: [{ name: '', path: '', query: '' }] },
  }
}
