import { art } from '../../art'
import { agreements } from './agreements'

/** Site settings, as an operator would enter them. For a missing one, the app uses its default. */
export const settings = (): Record<string, string> => ({
  ...agreements,
  app_name: 'Pomari',
  /** 2: members chat with customer service, 1: they scan its QR code */
  app_service_type: '2',
  style_user_is_open: '1',
  is_open_recharge: '1',
  close_register_promo_code: '0',
  merchant_register_open: '1',
  address_select_type: '2',
  storage_version: '20240101',
  order_balance_pay: '1',
  order_wechat_pay: '1',
  order_ali_pay: '1',
  order_bytedance_pay: '0',
  /** per cent */
  order_invoice_tax: '6',
  order_invoice_content: '餐饮服务,婚庆服务,会议服务,商品明细',
})

/** The functions that can be hidden with `platform_function_del_<name>`: 0 shows, 1 hides. */
const functions = [
  'account_view',
  'discover_add',
  'discover_enter',
  'discover_mine',
  'guess',
  'hot',
  'level',
  'login_apple',
  'login_panel',
  'login_wechat',
  'merchant_center',
  'my_group',
  'my_group_order',
  'promo',
  'pv',
  'recommand',
  'region_level',
  'relate_product',
  'report_add',
  'video_upload',
]
export const display = (): Record<string, 0 | 1> =>
  Object.fromEntries(functions.map((name) => [`platform_function_del_${name}`, 0]))

export interface Advert {
  id: number
  /** where it is shown, such as "cate_top" */
  location: string
  title: string
  cover: string
  /** the kind of page that it opens: see the app's banner links */
  jump_type: string
  jump_link: string
  description?: string
  updated_at?: number
}

export function adverts(): Advert[] {
  const advert = (id: number, location: string, title: string, jump_link: string): Advert => ({
    id,
    location,
    title,
    // Floating adverts are square, which would cut off a banner's text.
    cover: location.startsWith('suspension')
      ? art('gift', id)
      : art('banner', id, { text: title, wide: true }),
    jump_type: 'link',
    jump_link,
  })
  return [
    advert(1, 'cate_top', '金秋婚礼季 满减进行中', '/pages/user/coupon/list'),
    advert(2, 'suspension_member', '会员专享礼包', '/pages/user/account/center'),
    advert(3, 'suspension_int', '积分兑好礼', '/pages/marketing/point/point'),
    advert(4, 'suspension_sec_kill', '限时折扣', '/pages/marketing/discount/list'),
    advert(21, 'bargain_top', '喊上好友 一起砍价', '/pages/marketing/bargain/my'),
    advert(22, 'group_buy_top', '拼团也划算', '/pages/marketing/wholesale/group'),
    advert(23, 'integral_top', '积分抽好礼', '/pages/marketing/activity/lucky-wheel?id=2'),
  ]
}

/** A release of the app. */
export interface Version {
  id: number
  /** 1 Android, 2 iOS */
  type: 1 | 2
  version: string
  title: string
  content: string
  /** the URL of the package, or the app's id in the App Store */
  url: string
  created_at: number
}

export const versions = (): Version[] =>
  ([1, 2] as const).map((type) => ({
    id: type,
    type,
    version: '1.0.0',
    title: '首个版本',
    content: '预订婚宴、宴会厅和婚庆服务\n在线查看档期',
    url: '',
    created_at: Date.UTC(2025, 0, 6) / 1000,
  }))

export interface HelpArticle {
  id: number
  title: string
  /** HTML */
  content: string
}

const help: [title: string, content: string][] = [
  [
    '如何预订档期？',
    '<p>打开商品页，点击“立即购买”，选择规格、日期和时间段，确认后付款即可锁定档期。</p>',
  ],
  ['如何修改举办地？', '<p>在“我的”中点击头像，修改“举办地”后保存。</p>'],
  [
    '订单付款后可以退款吗？',
    '<p>可以。打开订单详情，点击“申请退款”，商家会在 24 小时内处理。</p><p>临近举办日的订单以商家的退订约定为准。</p>',
  ],
  ['如何开具发票？', '<p>订单付款后，在订单详情中点击“申请开票”，选择发票抬头即可。</p>'],
  ['如何成为商家？', '<p>在“我的”中点击“商户中心”，按提示填写资料并提交审核。</p>'],
]
export const helpArticles = (): HelpArticle[] =>
  help.map(([title, content], index) => ({ id: index + 1, title, content }))
