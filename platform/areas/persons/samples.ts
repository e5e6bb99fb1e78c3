/*
 * Defines the records of singles, matchmakers and trial tickets, builds blank profiles and fills
 * the tables with sample data. A blank profile gives each column an empty value and opens the
 * hideable ones. Both the profile form and the sample builders start from it and then lay their
 * own values over it. The samples take most of their variety from the position in the list, so
 * that the filters, the tabs and the scoring have different cases to work on.
 */
import { art } from '../../art'
import { DAY, now } from '../../core'
import { address } from '../regions/rules'
import {
  CHOICES,
  type ChoiceColumn,
  config,
  HIDEABLE,
  type LISTS,
  MATCHMAKER_HIDEABLE,
  type MEASURES,
  WISHED_CHOICES,
  WISHED_LISTS,
  WISHED_RANGES,
} from './columns'
import { type Sex, sampleBirthday, sampleMatchmakers, sampleSingles } from './people'

/**
 * In data.open.self a 1 shows a column to others and a 0 hides it. In data.agree a 1 records
 * consent.
 */
export type Flags = Record<string, 0 | 1>

/** A native place, or the area that a matchmaker serves. An id is 0 if it is not set. */
interface Place {
  address_name: string
  province_id: number
  city_id: number
  area_id: number
}

interface Residence {
  /**
   * The names are joined with ', '. The wishes on a card split the text at the same separator, so
   * the two must stay alike.
   */
  resident_address: string
  resident_province_id: number
  resident_city_id: number
  resident_area_id: number
}

/** The profile fields that singles and matchmakers share. */
export interface Portrayed extends Place {
  id: number
  /**
   * Other records refer to a matchmaker by this id and not by `id`.
   */
  member_id: number
  /** the store that a single is placed with or a matchmaker works at, or 0 */
  merchant_id: number
  portrait: string
  covers: string[]
  introduce: string
  nickname: string
  realname: string
  /**
   * A new profile takes this from the member's verification, and saving a different real name sets
   * it back to 0.
   */
  name_certified: 0 | 1
  sex: string
  /** "YYYY-MM-DD" or empty */
  birthday: string
  /**
   * `agree` is absent until the form is first saved, and a profile without it is not listed.
   * shownOf removes `data` as a whole, so the flags never appear on cards.
   */
  data: { open: { self: Flags }; agree?: Flags }
  created_at: number
}

/**
 * Numbers are stored as text too, for example a height of '172', so scoreOf converts them before
 * comparing.
 */
type Texts<Column extends string> = Record<Column, string>
type Range = (typeof WISHED_RANGES)[number]
type Measure = (typeof MEASURES)[number]

/** What a single looks for in a partner. An empty field accepts anybody. */
export type Criteria = Place &
  Residence &
  Texts<Range | `${Range}_max` | `${Range}_text` | (typeof WISHED_CHOICES)[number]> &
  Record<(typeof WISHED_LISTS)[number], string[]>

/** A single. Responses for other members must go through `shownOf`. */
export type Person = Portrayed &
  Residence &
  Texts<Measure | `${Measure}_text` | (typeof CHOICES)[number] | 'major_desc'> &
  Record<(typeof LISTS)[number], string[]> & {
    /** the id of the matchmaker who looks after them, or 0 */
    matchmaker_id: number
    /**
     * The second part of the editor changes this object in place, so each person needs one of
     * their own.
     */
    criteria: Criteria
  }

export interface Matchmaker extends Portrayed {
  mobile: string
  wechat: string
  /** the picture of their WeChat QR code */
  resident_address: string
  degree: string
  ethnic: string
}

/** A member's free visit to an event. */
export interface TrialTicket {
  id: number
  member_id: number
  created_at: number
}

/** Shops of this category are matchmaking stores. */
export const STORE_CATE = 7

/**
 * `make` runs once for each column, so a function that returns [] gives every column its own
 * array. The columns 'height' and 'weight' with a function that returns '' give { height: '',
 * weight: '' }.
 */
export const each = <Column extends string, T>(
  columns: readonly Column[],
  make: (column: Column) => T,
) => Object.fromEntries(columns.map((column) => [column, make(column)])) as Record<Column, T>

function place(district = 0): Place {
  const { province, city, area, ...ids } = address(district)
  // Parts without a name are left out, so no stray separator remains.
  return { ...ids, address_name: [province, city, area].filter(Boolean).join(', ') }
}

/**
 * This is the same lookup under other names, so that a record can hold a native place and a
 * residence without one overwriting the other.
 */
function residence(district = 0): Residence {
  const { address_name, province_id, city_id, area_id } = place(district)
  return {
    resident_address: address_name,
    resident_province_id: province_id,
    resident_city_id: city_id,
    resident_area_id: area_id,
  }
}

/** The fields of a member that a new profile copies. */
interface Founder {
  id: number
  nickname: string
  realname: string
  head_portrait: string
}

/**
 * All hideable columns start open. The profile still stays out of the lists, because there is no
 * `agree` yet.
 */
const portrayed = (member: Founder, hideable: string[]): Omit<Portrayed, 'id'> => ({
  ...place(),
  member_id: member.id,
  merchant_id: 0,
  portrait: member.head_portrait,
  covers: [],
  introduce: '',
  nickname: member.nickname,
  realname: member.realname,
  name_certified: 0,
  sex: '',
  birthday: '',
  data: { open: { self: each(hideable, () => 1 as const) } },
  created_at: now(),
})

/**
 * Later spreads win over the empty texts of the first line. The arrays and the criteria are new on
 * each call, which matters because the profile form assigns into them directly.
 */
export const blankPerson = (member: Founder): Omit<Person, 'id'> => ({
  ...each([...CHOICES, 'height', 'height_text', 'weight', 'weight_text', 'major_desc'], () => ''),
  ...portrayed(member, HIDEABLE),
  ...residence(),
  good_bad: [],
  strengths: [],
  matchmaker_id: 0,
  criteria: {
    ...place(),
    ...residence(),
    ...each(WISHED_CHOICES, () => ''),
    ...each(WISHED_LISTS, (): string[] => []),
    ...each(
      WISHED_RANGES.flatMap((range) => [range, `${range}_max`, `${range}_text`] as const),
      () => '',
    ),
  },
})

export const blankMatchmaker = (member: Founder): Omit<Matchmaker, 'id'> => ({
  ...portrayed(member, MATCHMAKER_HIDEABLE),
  ...each(['mobile', 'wechat', 'resident_address', 'degree', 'ethnic'], () => ''),
})

/**
 * A man with member id 12 gets the picture 'm12', a woman 'f12'.
 */
const face = (member: number, sex: Sex) => art('portrait', `${sex === '男' ? 'm' : 'f'}${member}`)
/**
 * The remainder wraps the position around, so a position beyond the end is still valid: with four
 * options, position 6 gives the one at index 2. Positions must not be negative.
 */
const option = (column: ChoiceColumn, at: number) =>
  String(config[column][at % config[column].length].value)

const INTRODUCTIONS = [
  '工作稳定，周末喜欢爬山和做饭。希望遇到一个聊得来的人，把平常的日子过得有滋有味。',
  '性格慢热，熟了以后话很多。养了一只橘猫，每年会安排两次旅行。',
  '家庭和睦，父母都已退休。相信感情要靠两个人一起经营，认真寻找结婚对象。',
  '喜欢看展、看电影，也能安安静静在家读一下午书。希望你真诚、情绪稳定。',
  '坚持跑步五年，作息规律。不太会说漂亮话，答应的事一定做到。',
]
const HOME_DISTRICTS = [320106, 320508, 321002, 340103, 350102, 320402, 350503]
/**
 * This maps the member id of a matchmaker to the id of their store. Singles fall back to 0 if
 * their matchmaker has no entry, but the matchmaker samples read it directly, so a new one needs
 * an entry here.
 */
const STORE_OF: Record<number, number> = { 5: 8, 101: 9, 102: 10, 103: 8 }

/** Views of posts and of singles are counted by id alone, so their ids must not overlap. */
export const personId = (number: number) => 900_000 + number

export const persons = (): Person[] =>
  sampleSingles.map(([member, realname, nickname, sex, age, district, major, keeper], at) => {
    const isMan = sex === '男'
    // This supplies a value for the columns that are not set below, so it has to be spread first.
    const blank = blankPerson({ id: member, nickname, realname, head_portrait: face(member, sex) })
    const birthday = member === 6 ? '1995-08-09' : sampleBirthday(member, age)
    // Steps of 5 within 12 give twelve different heights before one repeats: 172 to 183 for men,
    // 158 to 169 for women. The man at position 3 gets 172 + 15 % 12 = 175, and from that a weight
    // of 175 - 106 = 69.
    const height = (isMan ? 172 : 158) + ((at * 5) % 12)
    const weight = height - (isMan ? 106 : 113)
    // A man of 30 looks for ages 24 to 32, a woman of 30 for ages 28 to 37.
    const [young, old] = isMan ? [age - 6, age + 2] : [age - 2, age + 7]
    // Both ranges contain all sample heights of the other sex, so height rules out no sample
    // partner. A change to the heights above should keep this in mind.
    const [short, tall] = isMan ? [155, 175] : [170, 190]
    // The remainders mix the cases. Position 5 is certified (5 % 4 = 1), is placed if the
    // matchmaker has a store (5 % 3 = 2), has three pictures and hides the income (5 % 6 = 5). For
    // the zodiac, parseInt stops at the first hyphen, so '1995-08-09' gives 1995 - 4 = 1991, which
    // `option` wraps around. Creation times rise by four days per position, so reversing the table
    // puts the newest first.
    return {
      ...blank,
      ...place(HOME_DISTRICTS[at % HOME_DISTRICTS.length]),
      ...residence(district),
      id: personId(at + 1),
      matchmaker_id: keeper,
      merchant_id: at % 3 === 2 ? (STORE_OF[keeper] ?? 0) : 0,
      name_certified: at % 4 ? 1 : 0,
      covers: (['flowers', 'food', 'cake'] as const)
        .slice(0, 1 + (at % 3))
        .map((kind) => art(kind, `album-${member}`)),
      introduce: INTRODUCTIONS[at % INTRODUCTIONS.length],
      sex,
      birthday,
      zodiac: option('zodiac', Number.parseInt(birthday, 10) - 4),
      height: String(height),
      height_text: `${height}cm`,
      weight: String(weight),
      weight_text: `${weight}kg`,
      good_bad: [option('good_bad', at), option('good_bad', at + 4)],
      strengths: [option('strengths', at * 2), option('strengths', at * 2 + 3)],
      incom: option('incom', 1 + (at % 4)),
      degree: ['本科', '硕士', '本科', '大专', '本科'][at % 5],
      marital_status: age > 33 ? '离异' : '未婚',
      house: option('house', at),
      car: option('car', at),
      how_long: option('how_long', at + 1),
      child: '没有孩子',
      want_child: at % 5 ? '想要孩子' : '视情况而定',
      major,
      smoke: '不吸烟',
      drink: option('drink', at % 2),
      ethnic: '汉族',
      data: {
        open: { self: { ...blank.data.open.self, incom: at % 6 === 5 ? 0 : 1 } },
        agree: { personInfoFooter: 1 },
      },
      criteria: {
        ...blank.criteria,
        year: String(young),
        year_max: String(old),
        year_text: `${young}-${old}岁`,
        height: String(short),
        height_max: String(tall),
        height_text: `${short}-${tall}cm`,
        degree: at % 2 ? ['本科', '硕士', '博士'] : [],
        smoke: '不吸烟',
      },
      created_at: now() - (sampleSingles.length - at) * 4 * DAY,
    }
  })

export const matchmakers = (): Matchmaker[] =>
  sampleMatchmakers.map(([member, realname, nickname, sex, district], at) => {
    const blank = blankMatchmaker({
      id: member,
      nickname,
      realname,
      head_portrait: face(member, sex),
    })
    // Position 1 reads 12 - 2 = 10 years and 180 - 35 = 145 couples. Both figures fall with the
    // position, so a longer list would in time reach zero. The agreement is set because the public
    // list of matchmakers requires it.
    return {
      ...blank,
      ...place(district),
      id: at + 1,
      merchant_id: STORE_OF[member],
      name_certified: 1,
      covers: [art('couple', `matched-${member}`), art('couple', `wed-${member}`)],
      introduce: `做红娘${12 - at * 2}年，促成${180 - at * 35}对新人。每位会员我都当面聊过，只介绍合适的人。`,
      sex,
      birthday: sampleBirthday(member, 48 - at * 3),
      mobile: `139000052${10 + at}`,
      wechat: `hongniang${520 + at}`,
      degree: '本科',
      ethnic: '汉族',
      data: { ...blank.data, agree: { matchmakerFooter: 1 } },
    }
  })
