/*
 * Declares the shapes of categories, readings and their links to orders, and builds the sample
 * rows for the first two. The texts and courses are compact tuples; readings joins them into one
 * list and derives the other fields from the category id and the position in that list. A tuple
 * inserted in the middle therefore shifts the ids, view counts and dates of the rows after it.
 */
import type { Paragraph } from '../../../src/features/reading/types'
import { type ArtKind, art } from '../../art'
import { DAY, now } from '../../core'
import { film } from '../files/film'

/** A category of articles or courses, owned by a merchant or by the platform (`merchant_id` 0). */
export interface ArticleCate {
  id: number
  merchant_id: number
  /** the parent category, or 0 */
  pid: number
  title: string
  /** 0: only for the shop's staff */
  is_public: 0 | 1
  is_course: 0 | 1
}

/** An article, or a course with its lessons. */
export interface Reading {
  id: number
  cate_id: number
  /** the merchant who wrote and sells it */
  merchant_id: number
  title: string
  description: string
  cover: string
  /**
   * Empty if there is none. courseCard tells a reader without access only that a video exists.
   */
  video: string
  /** HTML for everybody, followed by the part for buyers */
  content: string
  /**
   * Empty in the free samples. readingRecord appends it to content once the reader has paid.
   */
  paid_content: string
  lessons: Paragraph[]
  /** in cents; 0 if it is free */
  price: number
  author_name: string
  view: number
  updated_at: number
}

/** Links an order to the article or course that it buys. */
export interface ReadingOrder {
  id: number
  order_id: number
  reading_id: number
}

/** Views of posts, articles and singles are counted by id alone, so their ids must not overlap. */
const FIRST_ID = 800_001

/**
 * The later spread wins, so fields need to name only what differs from a public top-level category
 * of articles owned by the platform.
 */
const shelf = (id: number, title: string, fields: Partial<ArticleCate> = {}): ArticleCate => ({
  ...{ id, title, merchant_id: 0, pid: 0, is_public: 1, is_course: 0 },
  ...fields,
})

/**
 * The ids matter to readings: rows in categories below 6 get merchant 1 and the hotel as author,
 * and those above 21 get a video. Categories nest through pid, as 9 lies in 8 and 8 in 6.
 */
export const articleCates = (): ArticleCate[] => [
  shelf(1, '婚宴攻略', { merchant_id: 1 }),
  shelf(2, '内部菜单', { merchant_id: 1, is_public: 0 }),
  shelf(6, '婚俗知识'),
  shelf(7, '订婚', { pid: 6 }),
  shelf(8, '婚礼当天', { pid: 6 }),
  shelf(9, '接亲', { pid: 8 }),
  shelf(10, '敬茶与改口', { pid: 8 }),
  shelf(11, '婚后', { pid: 6 }),
  shelf(21, '备婚入门', { is_course: 1 }),
  shelf(22, '花艺布置', { is_course: 1 }),
  shelf(23, '拍照仪态', { is_course: 1 }),
]

/**
 * An empty picture means that the reading has no cover.
 */
type Text = [cate: number, picture: ArtKind | '', title: string, summary: string, body: string]

const texts: Text[] = [
  [
    1,
    'hall',
    '婚宴订几桌才合适',
    '先列名单，再留一成余量。',
    '把双方宾客分成必到、可能到两类，必到的全算，可能到的算一半，十人一桌，再备两桌。开席前三天和酒店确认最终桌数。',
  ],
  [
    1,
    'food',
    '试菜时要看的五件事',
    '味道之外，还有分量和上菜速度。',
    '请双方父母一起来，留意冷菜的分量、热菜的温度、上菜的间隔、忌口能否替换，以及剩菜是否提供打包。',
  ],
  [
    2,
    'food',
    '春季婚宴菜单',
    '三月起换用的时令菜。',
    '冷菜加马兰头香干，热菜以清蒸鲥鱼替换东星斑，甜品改为桂花酒酿圆子。',
  ],
  [
    7,
    'gift',
    '提亲带什么礼',
    '成双成对，心意比价钱重要。',
    '茶叶、酒、糕点和水果各备双份，用红纸或红绳装点。出发前请对象问清家里的讲究，上午登门为宜。',
  ],
  [
    7,
    '',
    '订婚宴的座次',
    '长辈居中，媒人上座。',
    '面向门口的是主位，留给双方最年长的长辈，媒人坐在旁边，两位新人靠近门口，方便起身敬酒。',
  ],
  [
    9,
    'car',
    '接亲车队怎么排',
    '头车之后，摄像车先行。',
    '车数取双，来回不走同一条路。提前一周按同一时段试跑，把每位司机的电话和路线发到群里。',
  ],
  [
    9,
    'dress',
    '藏婚鞋与堵门游戏',
    '热闹有度，半小时内结束。',
    '准备三四个不弄脏衣服的小游戏，婚鞋藏在不用攀爬的地方，由一位伴娘负责看时间。',
  ],
  [
    10,
    'couple',
    '敬茶的顺序和说法',
    '先敬父亲，再敬母亲。',
    '茶里放红枣、莲子，斟七分满。双手奉茶，说一句“爸，请喝茶”，长辈喝过后给改口红包。',
  ],
  [
    11,
    'flowers',
    '回门的日子与礼数',
    '婚后第三天，日落前返回。',
    '新人带上双份礼物回女方家，午饭时向亲友逐一敬酒。路远的可以和父母商量改期。',
  ],
]

/**
 * Price and lesson titles follow the five fields of Text, in the order in which readings
 * destructures them. The price is in cents, and a course may be free and still have lessons.
 */
const courses: [...Text, price: number, lessons: string[]][] = [
  [
    21,
    'stage',
    '六个月备婚全流程',
    '从定日子到婚礼当天。',
    '资深策划师带你排好每个月要做的事，附预算表和当天时间表。',
    9900,
    ['定日子与定预算', '选酒店与四大金刚', '婚礼当天的时间表'],
  ],
  [
    21,
    'invitation',
    '十分钟写好请柬',
    '称呼、时间和落款的写法。',
    '长辈、同事和朋友的请柬各有写法，照着范例改一改就能用。',
    0,
    [],
  ],
  [
    21,
    'cake',
    '甜品台怎么配',
    '按人数算分量。',
    '每位宾客两件小甜品，口味一半清淡一半浓郁，主蛋糕放在最高处。',
    0,
    ['算分量', '摆出层次'],
  ],
  [
    22,
    'flowers',
    '自己做手捧花',
    '一把剪刀，三种花材。',
    '从醒花到缠丝带，婚礼前一晚就能完成。',
    2900,
    ['选花与醒花', '螺旋手法'],
  ],
  [
    23,
    'couple',
    '不僵硬的十个姿势',
    '第一次拍照也能很自然。',
    '走起来、靠近一点、看向对方，摄影师最常用的引导都在这里。',
    0,
    ['站姿', '互动'],
  ],
]

/**
 * Here at counts from 0: the first lesson has id 1 and lasts 8 minutes, the third has id 3 and
 * lasts 8 + 2 * 3 = 14. The second has no covers, and from the third on there is no video.
 */
const lesson = (kind: ArtKind, title: string, at: number): Paragraph => ({
  id: at + 1,
  title: `第${at + 1}课 ${title}`,
  address_name: `约${8 + at * 3}分钟`,
  covers: at === 1 ? [] : [0, 1].map((page) => art(kind, `lesson-${at}-${page}`, { wide: true })),
  video: at < 2 ? film : '',
  content: `<h3>${title}</h3><p>先完整看一遍，再对照自己的婚礼把要点记下来，和另一半逐条确认。</p>`,
})

/**
 * The nine texts come first with ids 800001 to 800009, and the courses go on from 800010. Texts
 * lack the last two fields, so the defaults make them free and without lessons. View counts stay
 * below 3000: the first row has 5 * 613 = 3065, which leaves 65. Each row is dated three days
 * earlier than the one before it.
 */
export const readings = (): Reading[] =>
  [...texts, ...courses].map(
    ([cate_id, kind, title, description, body, price = 0, lessons = []], at) => ({
      id: FIRST_ID + at,
      cate_id,
      merchant_id: cate_id < 6 ? 1 : 2,
      title,
      description,
      cover: kind && art(kind, `reading-${at}`, { wide: true }),
      video: cate_id > 21 || title.startsWith('十分钟') ? film : '',
      content: `<p><b>${description}</b></p><p>${body}</p>`,
      paid_content: price
        ? '<h3>学员资料</h3><p>每课末尾的清单可以截图保存，照着逐项打勾即可。</p>'
        : '',
      lessons: lessons.map((name, place) => lesson(kind || 'hall', name, place)),
      price,
      author_name: cate_id < 6 ? '锦绣花园酒店' : 'Pomari编辑部',
      view: ((at + 5) * 613) % 3000,
      updated_at: now() - (at + 1) * 3 * DAY,
    }),
  )
