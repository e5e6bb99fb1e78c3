import { type ArtKind, art } from '../../art'
import { film } from '../files/film'

/** A post of a merchant or (`merchant_id` 0) of a member. */
export interface Article {
  id: number
  merchant_id: number
  /** 0: written in the merchant's name */
  member_id: number
  /** the post's text; the post editor writes it into `description` and leaves a dash here */
  title: string
  description: string
  /** HTML that the back office adds below */
  content: string
  covers: string[]
  video: string
  /** a still of the video */
  video_pic: string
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

/** `author` is a merchant, or a member when it is below 0. */
const posts: [author: number, kind: ArtKind, pictures: number, product: number, text: string][] = [
  [1, 'hall', 4, 1, '昨晚锦绣厅换上了暖金色灯光，新人说进场时爸爸偷偷哭了。'],
  [-6, 'couple', 3, 0, '领证啦！\n民政局门口的银杏刚好全黄了，路过的阿姨帮我们拍的。'],
  [3, 'couple', 9, 22, '清晨六点的玄武湖，没有一个游客，只有雾和他们俩。'],
  [2, 'flowers', 3, 18, '今天的花：白绣球、洋牡丹和一点点尤加利。'],
  [6, 'dress', 2, 45, '「云阶」到新款啦，拖尾加长到1.8米，欢迎来试。'],
  [1, 'food', 6, 4, '试菜日记录：清蒸东星斑、蟹粉狮子头、桂花糖藕，您最想先吃哪道？'],
  [-1, 'invitation', 2, 0, '请柬终于选好了，左边还是右边？'],
  [5, 'cake', 3, 38, '三层翻糖蛋糕送达望江厅，路上一颗珠子都没掉。'],
  [4, 'car', 1, 29, '六台同色车队整装待发，车头花五点就扎好了。'],
  [7, 'stage', 0, 53, '日落时分的望江厅，不用滤镜。'],
  [3, 'portrait', 4, 27, '三代同堂，奶奶说这是她第一次穿旗袍拍照。'],
  [2, 'stage', 5, 11, '中式婚礼「喜鹊枝」落地，路引上的灯笼全是手工糊的。'],
  [6, 'dress', 3, 47, '秀禾服怎么选？肩窄选手推绣，肩宽选盘金绣，来馆里慢慢比。'],
  [5, 'gift', 1, 35, '喜糖盒可以印小狗的名字吗？可以！'],
  [1, 'hall', 2, 3, '星空草坪五月档期只剩两个周末。'],
]

const notes = `<h3>这场婚礼的花材</h3><p>白绣球、洋牡丹、香槟玫瑰，全部当天清晨到店，醒花四小时后布场。</p>
<p><img src="${art('flowers', 'post-notes', { wide: true })}"></p><p>桌花离场时会分装成小花束，送给每一位宾客。</p>`

/** Newest first. */
export const articles = (): Article[] =>
  posts.map(([author, kind, pictures, product_id, text], at) => {
    const isMember = author < 0
    const isFilm = text.startsWith('日落')
    return {
      id: at + 1,
      merchant_id: isMember ? 0 : author,
      member_id: isMember ? -author : author === 1 ? 3 : 0,
      title: isMember ? '-' : text,
      description: isMember ? text : '',
      content: kind === 'flowers' ? notes : '',
      covers: Array.from({ length: pictures }, (_, picture) => art(kind, `post-${at}-${picture}`)),
      video: isFilm ? film : '',
      video_pic: isFilm ? art('hall', 'evening-film', { wide: true }) : '',
      product_id,
      view: ((at + 3) * 379) % 2000,
      create_at: Math.floor(Date.now() / 1000) - at * 30_000,
    }
  })

export const collects = (): Collect[] =>
  [1, 1, 1, 2, 2, 5, 3, 3, 3, 4, 7, 7, 8, 10, 10, 10, 12, 14].map((topic_id, at) => ({
    id: at + 1,
    member_id: 3 + (at % 3),
    topic_type: 'article',
    topic_id,
    create_at: Date.UTC(2025, 0, at + 1) / 1000,
  }))
