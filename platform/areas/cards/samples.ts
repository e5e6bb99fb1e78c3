import { art } from '../../art'

/**
 * 1 the shop's membership card, 2 a single's card, 3 a matchmaker's card, 4 personal introductions.
 */
export type CardType = 1 | 2 | 3 | 4

/** Money is in yuan. */
export interface CardRule {
  validity: string
  price: number
  days: number
  /** the badge above the rule */
  title?: string
  /** 1: verifying one's identity for this card also applies for promoter status */
  isPromoterApply?: 1
  promoterLevel?: 2
}

/** A card for sale. */
export interface MemberCard {
  id: number
  type: CardType
  name: string
  content: string
  rules: CardRule[]
  /** add-ons that can be bought with it; the code finds the add-on's terms */
  additions: { code: string; icon: string; title: string; remark: string; price: number }[]
  /** the code of the terms to read first, and the page to open after the payment */
  agreeCode?: string
  back?: string
  /** sold only to verified members; names the set of documents that they must provide */
  verify?: 'person' | 'agent'
}

/** A dating card held by a member. The shop's card is stored in the member's own record. */
export interface HeldCard {
  id: number
  member_id: number
  type: CardType
  end_time: number
  additions: string[]
}

export const memberCards = (): MemberCard[] => [
  {
    id: 1,
    type: 1,
    name: '金卡会员',
    content: '开通后立即生效，续费时有效期顺延。',
    rules: [
      { validity: 'month', price: 28, days: 31 },
      { validity: 'half', price: 138, days: 183 },
      { validity: 'year', price: 238, days: 366, title: '最划算' },
    ],
    additions: [],
  },
  {
    id: 2,
    type: 2,
    name: '婚恋会员',
    content: '为保障每位会员的安全，开通前需完成实名认证。',
    rules: [
      { validity: 'week', price: 0, days: 7, title: '新人体验' },
      { validity: 'quarter', price: 199, days: 92 },
      { validity: 'year', price: 599, days: 366, title: '推荐' },
    ],
    additions: [
      { code: 'topProfile', icon: 'iconhot', title: '资料置顶', remark: '优先展示30天', price: 68 },
      {
        code: 'portrait',
        icon: 'cuIcon-camera',
        title: '形象照拍摄',
        remark: '精修3张',
        price: 99.9,
      },
    ],
    agreeCode: 'datingCard',
    back: '/pages/dating/me',
    verify: 'person',
  },
  {
    id: 3,
    type: 3,
    name: '婚介会员',
    content: '开通后即可录入和管理单身会员，并获得推广收益。',
    rules: [
      { validity: 'year', price: 1980, days: 366, isPromoterApply: 1 },
      {
        validity: 'forever',
        price: 4980,
        days: 36500,
        title: '一次开通',
        isPromoterApply: 1,
        promoterLevel: 2,
      },
    ],
    additions: [],
    agreeCode: 'agentCard',
    back: '/pages/dating/agent',
    verify: 'agent',
  },
  {
    id: 4,
    type: 4,
    name: '人工牵线会员',
    content: '由专属红娘一对一沟通、筛选并安排见面。',
    rules: [
      { validity: 'quarter', price: 1280, days: 92 },
      { validity: 'half', price: 2280, days: 183, title: '推荐' },
    ],
    additions: [],
    back: '/pages/dating/me',
  },
]

const html = (...lines: string[]) => lines.map((line) => `<p>${line}</p>`).join('')

/** The terms of cards and add-ons, by code. */
export const terms = new Map(
  Object.entries({
    datingCard: {
      title: '婚恋会员服务协议',
      content: html(
        '一、会员应年满18周岁且为单身，所提交的资料真实有效。',
        '二、平台提供信息展示与牵线服务，不对交往结果作出承诺。',
        '三、请勿向任何会员转账或借款，遇到可疑情况请立即举报。',
      ),
    },
    agentCard: {
      title: '婚介合作协议',
      content: html('一、婚介应如实介绍会员情况，不得安排婚托。', '二、会员资料仅可用于牵线服务。'),
    },
    topProfile: {
      title: '资料置顶说明',
      content: html('购买后30天内，您的资料在同城列表中优先展示。'),
    },
    portrait: {
      title: '形象照拍摄说明',
      content: html('请提前3天预约到店拍摄，含简妆和精修照片3张。'),
    },
  }),
)

/** The amount in cents that earns one point of growth when an order is completed. */
export const centsPerGrowth = 1000

/**
 * The member levels. Each ends where the next begins, and `money` is the spending needed to reach
 * it.
 */
export const levels = (
  [
    ['普通会员', 0],
    ['黄金会员', 1000],
    ['铂金会员', 5000],
    ['钻石会员', 20000],
  ] as const
).map(([name, growth], at, all) => ({
  id: at + 1,
  level: at + 1,
  name,
  growth,
  max_growth: all[at + 1]?.[1] ?? growth,
  money: (growth * centsPerGrowth) / 100,
}))

/** The card's benefits, each with the level at which it starts. */
export const equities = (
  [
    ['会员专享价', '最高省12%', 'gift', 2],
    ['会员专享券', '每月可领', 'invitation', 2],
    ['免费试菜', '每年一次', 'food', 3],
    ['专属管家', '全程跟进', 'flowers', 4],
  ] as const
).map(([name, brief_description, picture, level], at) => ({
  id: at + 1,
  name,
  brief_description,
  level,
  cover: art(picture, `equity-${at}`),
  lock_cover: art(picture, `equity-${at}`),
}))
