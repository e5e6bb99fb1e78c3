import type { ColumnOption } from '../../../src/features/person/types'

const texts = (list: string): ColumnOption[] => list.split(' ').map((value) => ({ value }))

const numbers = (first: number, last: number, unit: string): ColumnOption[] =>
  Array.from({ length: last - first + 1 }, (_, at) => ({
    value: first + at,
    unit,
    ...(!at && { value_max: last }),
  }))

/** The allowed values of each column that has a fixed choice. */
export const config = {
  sex: texts('男 女'),
  year: numbers(18, 70, '岁'),
  height: numbers(145, 200, 'cm'),
  weight: numbers(40, 110, 'kg'),
  good_bad: texts('开朗 温柔 稳重 幽默 细心 独立 随和 顾家 慢热'),
  strengths: texts('旅行 阅读 健身 做饭 电影 音乐 摄影 徒步 宠物'),
  incom: texts('5千以下 5千-8千 8千-1万2 1万2-2万 2万以上'),
  degree: texts('高中及以下 大专 本科 硕士 博士'),
  marital_status: texts('未婚 离异 丧偶'),
  house: texts('已购房 和家人同住 租房 打算婚后购房'),
  car: texts('已购车 未购车'),
  how_long: texts('半年内 一年内 两年内 时机成熟就结婚'),
  child: texts('没有孩子 有孩子且住在一起 有孩子但不在身边'),
  want_child: texts('想要孩子 不想要孩子 视情况而定'),
  major: texts('教师 医生 护士 工程师 设计师 公务员 金融 律师 会计 销售 个体经营 其他'),
  zodiac: texts('鼠 牛 虎 兔 龙 蛇 马 羊 猴 鸡 狗 猪'),
  smoke: texts('不吸烟 偶尔吸烟 经常吸烟'),
  drink: texts('不喝酒 偶尔小酌 经常喝酒'),
  ethnic: texts('汉族 回族 满族 蒙古族 维吾尔族 壮族 畲族 其他'),
}
export type ChoiceColumn = keyof typeof config

/** The value of a criterion that accepts anybody. */
export const ANY = '不限'

export const LISTS = ['good_bad', 'strengths'] as const
export const MEASURES = ['height', 'weight'] as const
export const CHOICES = [
  'sex',
  'incom',
  'degree',
  'marital_status',
  'house',
  'car',
  'how_long',
  'child',
  'want_child',
  'major',
  'zodiac',
  'smoke',
  'drink',
  'ethnic',
] as const

export const WISHED_RANGES = ['year', ...MEASURES] as const
export const WISHED_LISTS = [...LISTS, 'incom', 'degree', 'marital_status', 'zodiac'] as const
export const WISHED_CHOICES = [
  'house',
  'car',
  'how_long',
  'child',
  'want_child',
  'smoke',
  'drink',
  'ethnic',
] as const

/** The columns that a single may hide from others. */
export const HIDEABLE = [
  'introduce',
  'covers',
  'realname',
  'birthday',
  'address_name',
  'resident_address',
  'major_desc',
  ...LISTS,
  ...MEASURES,
  ...CHOICES.filter((column) => column !== 'sex'),
]
export const MATCHMAKER_HIDEABLE = [
  'mobile',
  'wechat',
  'resident_address',
  'birthday',
  'degree',
  'ethnic',
]
/** The platform checks the name when it admits a matchmaker. */
export const MATCHMAKER_LOCKED = ['realname'] as const

/** Fields that contain the same information as a column and are hidden together with it. */
export const COMPANIONS: Record<string, string[]> = {
  height: ['height_text'],
  weight: ['weight_text'],
  address_name: ['province_id', 'city_id', 'area_id'],
  resident_address: ['resident_province_id', 'resident_city_id', 'resident_area_id'],
}
