import { art } from '../../art'
import type { Advert } from '../settings/samples'

/** A member's application for a shop. The shop is created when it is accepted. */
export interface ShopApplication {
  id: number
  member_id: number
  /** 2 in review, 1 accepted, -1 rejected */
  state: 2 | 1 | -1
  refusal_cause: string
  title: string
  /** the industry from the list (0 for none), or as typed by the applicant */
  cate_id: number
  hangye: string
  mobile: string
  description: string
  area_id: number
  address_details: string
  logo: string
  banner: string
  environment: string[]
  /** the referral code of the promoter who invited the applicant */
  store_pid: string
  /** the hash of the password for the back office, or empty */
  password: string
  created_at: number
}

export const shopApplications = (): ShopApplication[] => [
  {
    id: 1,
    member_id: 8,
    state: -1,
    refusal_cause: '请补充至少两张现场工作的照片',
    title: '灯光师郑国华_建邺区',
    cate_id: 0,
    hangye: '舞台灯光',
    mobile: '13800000008',
    description: '十五年婚礼与年会灯光经验，自带设备。',
    area_id: 320105,
    address_details: '云锦路58号',
    logo: art('logo', 'lights', { text: '国华' }),
    banner: '',
    environment: [],
    store_pid: '',
    password: '',
    created_at: Date.UTC(2025, 2, 12, 6) / 1000,
  },
]

/** The product fields that only its shop can see. Money is in yuan, as typed. */
export interface ProductTerms {
  product_id: number
  merchant_id: number
  cost_price: string
  warning_stock: number
  area_id: number
  is_header: 0 | 1
  is_location: 0 | 1
  is_open_commission: 0 | 1
  is_fixed: 0 | 1
  distribution_commission_money: string
  updated_at: number
}

export const plainTerms = (product_id: number, merchant_id: number): ProductTerms => ({
  product_id,
  merchant_id,
  cost_price: '',
  warning_stock: 1,
  area_id: 0,
  is_header: 0,
  is_location: 0,
  is_open_commission: 0,
  is_fixed: 0,
  distribution_commission_money: '',
  updated_at: 0,
})

export const productTerms = (): ProductTerms[] => [{ ...plainTerms(1, 1), cost_price: '2100.00' }]

/** The advert location of the slides in a shop's carousel. */
export const slidePlace = (shopId: number) => `shop_${shopId}`

export const shopSlides = (): Advert[] =>
  [
    ['湖畔草坪 春季开放预订', '店铺首页的第一张轮播图', 3],
    ['无柱大厅 满20桌送婚房', '', 1],
  ].map(([title, description, product], at) => ({
    id: 201 + at,
    location: slidePlace(1),
    title: String(title),
    description: String(description),
    cover: art('banner', `slide-${at}`, { text: String(title), wide: true }),
    jump_type: 'link',
    jump_link: `/pages/product/product?id=${product}`,
    updated_at: Date.UTC(2025, 1, 10 + at, 2) / 1000,
  }))
