import { type ArtKind, art } from '../../art'
import { DAY, now } from '../../core'
import { film } from '../files/film'
import { sampleSingles } from '../persons/people'

/** A post by a merchant, or by a member if `merchant_id` is 0. */
export interface Article {
  id: number
  merchant_id: number
  /** 0: published under the merchant's name */
  member_id: number
  /** the text, except for posts from the editor, which have it in `description` and "-" here */
  title: string
  description: string
  /** HTML that is shown below and written in the back office */
  content: string
  covers: string[]
  video: string
  /** the video's poster image */
  video_pic: string
  /** the id of the product shown, or 0 */
  product_id: number
  /** 0: only the author can see it */
  type: 0 | 1
  /** 0 in the discover channel, 4 a dating post, 5 photos of a meeting */
  super_type: 0 | 4 | 5
  visible_tags: string[]
  view: number
  create_at: number
  updated_at: number
}

/** A like or a follow. `topic_type` is the type of the record and `topic_id` its id. */
export interface Collect {
  id: number
  member_id: number
  topic_type: string
  topic_id: number
  create_at: number
}

/** A record that somebody has shared. */
export interface Transmit extends Collect {
  merchant_id: number
}

/** A product that was opened through another member's referral link. */
export interface PromoterVisit {
  id: number
  member_id: number
  product_id: number
  promo_code: string
  create_at: number
}

/** `author` is a merchant's id, or the negative id of a member. */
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

export const blankPost = (time = now()): Omit<Article, 'id'> => ({
  merchant_id: 0,
  member_id: 0,
  title: '-',
  description: '',
  content: '',
  covers: [],
  video: '',
  video_pic: '',
  product_id: 0,
  type: 1,
  super_type: 0,
  visible_tags: [],
  view: 0,
  create_at: time,
  updated_at: time,
})

/** The platform cannot read videos, so they all get the same poster image. */
export const STILL = art('hall', 'evening-film', { wide: true })

const pictures = (kind: ArtKind, count: number, seed: string) =>
  Array.from({ length: count }, (_, at) => art(kind, `${seed}-${at}`))

const discoverPosts = () =>
  posts.map(([author, kind, count, product_id, text], at) => {
    const isMember = author < 0
    return {
      ...blankPost(now() - at * 30_000),
      merchant_id: isMember ? 0 : author,
      member_id: isMember ? -author : author === 1 ? 3 : 0,
      [isMember ? 'description' : 'title']: text,
      content: kind === 'flowers' ? notes : '',
      covers: pictures(kind, count, `post-${at}`),
      ...(!count && { video: film, video_pic: STILL }),
      product_id,
    }
  })

const diary: [member: number, kind: ArtKind, pictures: number, text: string][] = [
  [111, 'flowers', 3, '周末的插花课，第一次做出像样的作品。'],
  [6, 'food', 2, '照着妈妈的菜谱做了四个菜，就差一个一起吃饭的人。'],
  [5, 'couple', 2, '去年春天牵线的两位今天领证了，红娘比新人还激动。'],
  [113, 'cake', 1, '加班一周，奖励自己一块栗子蛋糕。'],
  [112, 'hall', 0, '给大学室友当伴郎，接到了捧花。'],
  [115, 'gift', 2, '给同事们准备的小礼物，包装比挑礼物还费时间。'],
  [6, 'car', 1, '拿到驾照第五年，终于敢一个人自驾去皖南了。'],
  [101, 'stage', 3, '周六的相亲茶会布置好了，还有三个名额。'],
  [117, 'flowers', 1, '下夜班路过花店，给自己买了一束。'],
  [114, 'food', 3, '老门东新开的小馆子，有没有人一起去第二次？'],
  [111, 'invitation', 1, '今年收到的第六张请柬，什么时候轮到我发？'],
  [119, 'cake', 2, '律师的解压方式：烤蛋糕。'],
]

const datingPosts = () =>
  diary.map(([member_id, kind, count, description], at) => ({
    ...blankPost(now() - 3000 - at * 70_000),
    member_id,
    description,
    covers: pictures(kind, count, `diary-${at}`),
    ...(!count && { video: film, video_pic: STILL }),
    super_type: 4 as const,
  }))

const encounters = () =>
  sampleSingles.slice(0, 14).map(([member_id, , nickname, sex, , , major], at) => ({
    ...blankPost(now() - 9000 - at * 50_000),
    member_id,
    title: `我是${nickname}，职业是${major}，想认识认真的你。`,
    covers: [art('portrait', `${sex === '男' ? 'm' : 'f'}-encounter-${member_id}`)],
    super_type: 5 as const,
  }))

export const articles = (): Article[] =>
  [...discoverPosts(), ...datingPosts(), ...encounters()].map((post, at) => ({
    ...post,
    id: at + 1,
    view: ((at + 3) * 379) % 2000,
  }))

export const collects = (): Collect[] => [...likedPosts(), ...shoppersMarks()]

/** The first shopper's favourite products and followed shops. */
const shoppersMarks = (): Collect[] =>
  Object.entries({ product: [14, 22, 31], merchant: [4, 6] })
    .flatMap(([topic_type, ids]) => ids.map((topic_id) => ({ topic_type, topic_id })))
    .map((topic, at) => ({
      ...topic,
      id: 101 + at,
      member_id: 1,
      create_at: now() - (9 - at) * DAY,
    }))

const likedPosts = (): Collect[] =>
  [1, 1, 1, 2, 2, 5, 3, 3, 3, 4, 7, 7, 8, 10, 10, 10, 12, 14].map((topic_id, at) => ({
    id: at + 1,
    member_id: 3 + (at % 3),
    topic_type: 'article',
    topic_id,
    create_at: Date.UTC(2025, 0, at + 1) / 1000,
  }))
