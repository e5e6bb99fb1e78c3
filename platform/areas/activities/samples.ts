import dayjs from 'dayjs'
import type {
  ChoiceColumn,
  Column,
  CustomField,
  DisplayConfig,
  TextColumn,
} from '../../../src/features/activity/types'
import { type ArtKind, art } from '../../art'
import { DAY, now } from '../../core'
import { film } from '../files/film'
import { sampleBirthday, sampleSingles } from '../persons/people'

/** A kind of activity or, below one, a series that a store runs. */
export interface ActivityCate {
  id: number
  /** 0 for a kind */
  pid: number
  title: string
  name: string
  /** 0 for a kind */
  merchant_id: number
  description: string
  covers: string[]
  /** sent as it is, because the app itself compares it */
  password: string
  check_type: 0 | 1
}

/** Money is in cents, times are Unix seconds. */
export interface Activity {
  id: number
  cate_id: number
  merchant_id: number
  /** the member who reviews its applications, beside the shop's owner */
  organiser_id: number
  title: string
  description: string
  covers: string[]
  bcovers: string[]
  video: string
  money: number
  origin_money: number
  /** for men and for women; a custom form does not ask for the sex and uses their sum */
  places: [number, number]
  /** sign-up closes when the activity begins */
  start_time: number
  /** fields of the standard form that are left out */
  hide: Column[]
  /** a custom form that replaces the standard one */
  custom: CustomField[] | null
  config: DisplayConfig
  updated_at: number
}

export type Answers = Partial<Record<TextColumn | ChoiceColumn, string>> & {
  province_id?: number
  city_id?: number
  area_id?: number
  strengths?: string[]
  covers?: string[]
  data?: CustomField[]
}

export interface Application {
  id: number
  activity_id: number
  member_id: number
  answers: Answers
  /** 3 in review, 1 passed, 0 not passed, 4 returned */
  status: 0 | 1 | 3 | 4
  remark: string
  self_remark: string
  /** the fee at the time of the application, in cents */
  money: number
  order_status: 0 | 1
  /** its latest order, or 0 */
  order_id: number
  promo_code: string
  updated_at: number
}

export const OPTIONS = {
  sex: { label: '性别', warning: '男女名额分开计算', items: ['男', '女'] },
  marriage_status: { label: '婚史', items: ['未婚', '离异', '丧偶'] },
  car: { label: '是否有车', items: ['有车', '无车'] },
  degree: { label: '学历', items: ['高中', '大专', '本科', '硕士', '博士'] },
  incom: { label: '月收入', items: ['5千以下', '5千-1万', '1万-2万', '2万以上'] },
  house: { label: '本地住房', items: ['已购房', '与父母同住', '租房'] },
  strengths: {
    label: '爱好',
    warning: '可多选',
    items: ['旅行', '阅读', '运动', '美食', '电影', '音乐', '摄影'],
  },
}

export function activityCates(): ActivityCate[] {
  const cate = (id: number, title: string, name: string, fields?: Partial<ActivityCate>) => ({
    id,
    pid: 0,
    title,
    name,
    merchant_id: 0,
    description: '',
    covers: [],
    password: '',
    check_type: 0 as const,
    ...fields,
  })
  const series = (pid: number, merchant_id: number, kind: ArtKind) => ({
    pid,
    merchant_id,
    description: '所有嘉宾均经红娘核验身份。\n报名通过后，红娘会在活动前一天与您确认时间和地点。',
    covers: [1, 2].map((at) => art(kind, `series-${merchant_id}-${at}`, { wide: true })),
  })
  return [
    cate(1, '同城相亲会', '面对面聊一聊，比看一百份资料更真切'),
    cate(2, '兴趣交友', '一起做点喜欢的事，自然地认识彼此'),
    cate(3, '单位联谊', '为企事业单位定制的专场'),
    cate(4, '秦淮周末局', '老门东旁的小型聚会', series(2, 9, 'flowers')),
    cate(5, '榕城相亲会', '福州本地单身青年专场', series(1, 10, 'hall')),
    cate(6, '红线缘相亲会', '每月两场，红娘全程主持', series(1, 8, 'couple')),
    cate(7, '教师医护专场', '密码请向单位工会索取', { ...series(3, 8, 'stage'), password: '5201' }),
  ]
}

/** Most activities leave out these fields. The large one asks for everything. */
const BRIEF: Column[] = [
  'date',
  'nation',
  'identity_card',
  'weight',
  'address_name',
  'company_name',
  'staff_type',
  'car',
  'incom',
  'house',
  'covers',
]

const walkForm = (): CustomField[] => [
  { type: 'line', label: '关于你' },
  { type: 'input', label: '怎么称呼', value: '' },
  { type: 'input', label: '紧急联系电话', value: '' },
  { type: 'line', label: '让大家认出你' },
  { type: 'image', label: '生活照', value: [] },
]

/** Store and organiser by series. */
const HOSTS: Record<number, [number, number]> = { 4: [9, 101], 5: [10, 102], 6: [8, 5], 7: [8, 5] }

type Sample = [cate: number, title: string, text: string, ArtKind, days: number, Partial<Activity>?]

export function activities(): Activity[] {
  const large = { money: 12800, origin_money: 19800, hide: [], video: film }
  const samples: Sample[] = [
    [6, '八分钟约会', '十二轮面对面，每轮八分钟', 'hall', 6],
    [6, '花园酒会', '晚餐、舞会与心动互选', 'couple', 13, { ...large, places: [20, 20] }],
    [6, '烛光私宴', '三对三的小型晚宴', 'food', 9, { money: 19900, places: [3, 3] }],
    [6, '城墙徒步', '从解放门走到太平门', 'flowers', 7, { custom: walkForm() }],
    [6, '金秋游园会', '上期现场牵手九对', 'stage', -20],
    [4, '一起做蛋糕', '两人一组，带走自己的作品', 'cake', 8, { money: 6800 }],
    [4, '花艺下午茶', '花艺师带你包一束花', 'flowers', 15],
    [5, '三坊七巷茶叙', '喝茶聊天，红娘作陪', 'food', 10],
    [7, '青年教师医护联谊', '工会主办，免费参加', 'stage', 12],
  ]
  return samples.map(([cate_id, title, description, kind, days, fields], at) => ({
    id: at + 1,
    cate_id,
    merchant_id: HOSTS[cate_id][0],
    organiser_id: HOSTS[cate_id][1],
    title,
    description,
    covers: [1, 2, 3].map((n) => art(kind, `activity-${at}-${n}`, { wide: true })),
    bcovers: fields?.video ? [1, 2].map((n) => art('hall', `venue-${n}`, { wide: true })) : [],
    video: '',
    money: 0,
    origin_money: 0,
    places: [12, 12],
    start_time: dayjs().add(days, 'day').hour(14).startOf('hour').unix(),
    hide: BRIEF,
    custom: null,
    config: { popupContact: 1, inlineContact: fields?.money ? 1 : 0 },
    updated_at: now() + (days - 21) * DAY,
    ...fields,
  }))
}

export function applications(): Application[] {
  const fees = new Map(activities().map(({ id, money }) => [id, money]))
  const others = sampleSingles.slice(1)
  const men = others.filter(([, , , sex]) => sex === '男')
  const applicants = [
    ...others.slice(0, 12).map((single) => [1, single] as const),
    ...others.slice(2, 7).map((single) => [2, single] as const),
    // These applications fill all the places for men at the dinner.
    ...men.slice(0, 3).map((single) => [3, single] as const),
    [7, sampleSingles[0]] as const,
  ]
  return applicants.map(([activity_id, [member_id, realname, , sex, age]], at) => {
    const money = fees.get(activity_id) ?? 0
    const isReturned = activity_id === 7
    const hobby = at % 5
    return {
      id: at + 1,
      activity_id,
      member_id,
      answers: {
        realname,
        sex,
        year: sampleBirthday(member_id, age),
        mobile: String(13800000000 + member_id),
        wechat: isReturned ? 'zhixing' : `wx_${member_id}`,
        height: String((sex === '男' ? 174 : 160) + (at % 8)),
        marriage_status: '未婚',
        degree: at % 3 ? '本科' : '硕士',
        strengths: OPTIONS.strengths.items.slice(hobby, hobby + 2),
        covers:
          activity_id === 2 ? [art('portrait', `${sex === '男' ? 'm' : 'f'}${member_id}`)] : [],
      },
      status: isReturned ? 4 : at % 3 ? 1 : 3,
      remark: isReturned ? '微信号搜索不到，请核对后重新提交' : '',
      self_remark: at % 4 ? '' : '已电话确认',
      money,
      order_status: money && at % 3 ? 1 : 0,
      order_id: 0,
      promo_code: '',
      updated_at: now() - (applicants.length - at) * 7200,
    }
  })
}
