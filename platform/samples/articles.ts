import { type ArtKind, art } from '../art'
import { film } from './film'

/** A post of a merchant or (`merchant_id` 0) of a member. */
export interface Article {
  id: number
  merchant_id: number
  /** 0: written in the merchant's name */
  member_id: number
  /** the post's text */
  title: string
  covers: string[]
  video: string
  /** the product it shows; 0 for none */
  product_id: number
  view: number
  create_at: number
}

/** A merchant's shelf of knowledge articles; `is_public` 0 locks it. */
export interface ArticleCate {
  id: number
  merchant_id: number
  title: string
  is_public: 0 | 1
}

/** What a member likes or follows: `topic_type` names the collection, `topic_id` the record. */
export interface Collect {
  id: number
  member_id: number
  topic_type: string
  topic_id: number
  create_at: number
}

/** A record that someone passed on. */
export interface Transmit extends Collect {
  merchant_id: number
}

/** A product opened through another member's referral code. */
export interface PromoterVisit {
  id: number
  member_id: number
  product_id: number
  promo_code: string
  create_at: number
}

export const articleCates = (): ArticleCate[] => [
  { id: 1, merchant_id: 1, title: '婚宴攻略', is_public: 1 },
  { id: 2, merchant_id: 1, title: '内部菜单', is_public: 0 },
]

const posts: [merchant: number, kind: ArtKind, pictures: number, product: number, text: string][] =
  [
    [1, 'hall', 4, 1, '昨晚锦绣厅换上了暖金色灯光，新人说进场时爸爸偷偷哭了。'],
    [3, 'couple', 9, 22, '清晨六点的玄武湖，没有一个游客，只有雾和他们俩。'],
    [2, 'flowers', 3, 18, '今天的花：白绣球、洋牡丹和一点点尤加利。'],
    [6, 'dress', 2, 45, '「云阶」到新款啦，拖尾加长到1.8米，欢迎来试。'],
    [1, 'food', 6, 4, '试菜日记录：清蒸东星斑、蟹粉狮子头、桂花糖藕，您最想先吃哪道？'],
    [5, 'cake', 3, 38, '三层翻糖蛋糕送达望江厅，路上一颗珠子都没掉。'],
    [4, 'car', 1, 29, '六台同色车队整装待发，车头花五点就扎好了。'],
    [7, 'stage', 2, 53, '日落时分的望江厅，不用滤镜。'],
    [3, 'portrait', 4, 27, '三代同堂，奶奶说这是她第一次穿旗袍拍照。'],
    [2, 'stage', 5, 11, '中式婚礼「喜鹊枝」落地，路引上的灯笼全是手工糊的。'],
    [6, 'dress', 3, 47, '秀禾服怎么选？肩窄选手推绣，肩宽选盘金绣，来馆里慢慢比。'],
    [5, 'gift', 1, 35, '喜糖盒可以印小狗的名字吗？可以！'],
    [1, 'hall', 2, 3, '星空草坪五月档期只剩两个周末。'],
  ]

/** Newest first. */
export const articles = (): Article[] =>
  posts.map(([merchant_id, kind, pictures, product_id, title], at) => ({
    id: at + 1,
    merchant_id,
    member_id: merchant_id === 1 ? 3 : 0,
    title,
    covers: Array.from({ length: pictures }, (_, picture) => art(kind, `post-${at}-${picture}`)),
    video: at === 7 || at === 9 ? film : '',
    product_id,
    view: ((at + 3) * 379) % 2000,
    create_at: Math.floor(Date.now() / 1000) - at * 30_000,
  }))

export const collects = (): Collect[] =>
  [1, 1, 1, 2, 2, 5].map((topic_id, at) => ({
    id: at + 1,
    member_id: 3 + (at % 3),
    topic_type: 'article',
    topic_id,
    create_at: Date.UTC(2025, 0, at + 1) / 1000,
  }))
