/*
 * Turns the body of a profile form into the fields that may be stored. The three exported readers
 * share one pattern: small helpers check a single value and either return it or refuse, and the
 * reader collects the results under fixed column names. Callers assign the result to a record, so
 * a column that is not named here keeps its stored value whatever the body contains.
 */
import dayjs from 'dayjs'
import { type Call, refuse, text } from '../../core'
import { readDay, readFlag, readPictures } from '../../fields'
import {
  ANY,
  CHOICES,
  type ChoiceColumn,
  config,
  LISTS,
  MEASURES,
  WISHED_CHOICES,
  WISHED_LISTS,
  WISHED_RANGES,
} from './columns'
import { type Criteria, each, type Matchmaker, type Person, type Portrayed } from './samples'

/** The editors send whole records. These functions pick and check the fields that may be stored. */

type Body = Call['body']

/**
 * Someone who turns 18 today is just accepted, since `birthday` refuses later days only.
 */
export const birthdayBounds = () => ({
  start: dayjs().subtract(80, 'year').format('YYYY-MM-DD'),
  end: dayjs().subtract(18, 'year').format('YYYY-MM-DD'),
})

/**
 * A text that is too long is refused, not cut. The limit counts UTF-16 units, so an emoji can
 * count as two or more.
 */
function words(value: unknown, name: string, most: number) {
  return text(value).length > most ? refuse(`${name}最多${most}个字`) : text(value)
}

function choice(column: ChoiceColumn, sent: unknown, also = '') {
  // An empty value passes and means "not set". `also` admits one value beyond the configured
  // options, which the criteria use for ANY. Options are compared as text because form values are
  // read as text.
  const value = text(sent)
  const isKnown = !value || value === also || config[column].some((it) => `${it.value}` === value)
  return isKnown ? value : refuse(`没有“${value}”这个选项`)
}

/**
 * Wrapping and flattening accepts both a single value and an array. Empty entries are dropped.
 */
const choices = (column: ChoiceColumn, sent: unknown, also = '') =>
  [sent]
    .flat()
    .map((value) => choice(column, value, also))
    .filter(Boolean)

/**
 * An id that is missing or not a number becomes 0, which means that it is not set.
 */
const place = (body: Body) => ({
  address_name: words(body.address_name, '地区', 60),
  ...each(['province_id', 'city_id', 'area_id'], (id) => Number(body[id]) || 0),
})

const residence = (body: Body) => ({
  resident_address: words(body.resident_address, '地区', 60),
  ...each(
    ['resident_province_id', 'resident_city_id', 'resident_area_id'],
    (id) => Number(body[id]) || 0,
  ),
})

function birthday(sent: unknown) {
  const day = readDay(sent, '生日不正确')
  // Days in the form YYYY-MM-DD sort as text in the order of the calendar, so a plain comparison
  // is enough.
  return day > birthdayBounds().end ? refuse('年满18周岁才能使用婚恋服务') : day
}

function portrayed(body: Body, kept: Omit<Portrayed, 'id'>, agreement: string) {
  // This comes first because it also proves that body.data exists, which the flags below rely on.
  if (Number(body.data?.agree?.[agreement]) !== 1) refuse('请先阅读并同意协议')
  const realname = words(body.realname, '姓名', 20)
  // The names of the flags come from the kept record, so the body can switch known columns but
  // cannot add new ones.
  return {
    ...place(body),
    portrait: text(body.portrait),
    covers: readPictures(body.covers),
    introduce: words(body.introduce, '自我介绍', 500),
    nickname: words(body.nickname, '昵称', 20),
    realname,
    // A new name has not been verified yet.
    name_certified: realname === kept.realname ? kept.name_certified : 0,
    sex: choice('sex', body.sex),
    birthday: birthday(body.birthday),
    data: {
      open: {
        self: each(Object.keys(kept.data.open.self), (column) =>
          readFlag(body.data.open?.self?.[column]),
        ),
      },
      agree: { [agreement]: 1 },
    },
  } satisfies Partial<Portrayed>
}

/**
 * The result has no member_id, matchmaker_id, merchant_id or criteria, so this form cannot change
 * them.
 */
export function readPerson(body: Body, kept: Omit<Person, 'id'>): Partial<Person> {
  return {
    ...portrayed(body, kept, 'personInfoFooter'),
    ...residence(body),
    ...each(CHOICES, (column) => choice(column, body[column])),
    ...each(LISTS, (column) => choices(column, body[column])),
    ...each(MEASURES, (column) => choice(column, body[column])),
    ...each(['height_text', 'weight_text'], (field) => text(body[field])),
    major_desc: words(body.major_desc, '职业描述', 200),
  }
}

export function readCriteria(body: Body): Partial<Criteria> {
  // An empty side counts as 0. A low of 30 without a high is refused because 30 > 0, while a high
  // of 35 without a low passes. scoreOf also reads an empty maximum as 0, so a low bound stored
  // alone would rule out every candidate with a known value.
  const ranges = WISHED_RANGES.flatMap((range) => {
    const [low, high] = [choice(range, body[range]), choice(range, body[`${range}_max`])]
    if (Number(low) > Number(high)) refuse('范围不正确')
    return [
      [range, low],
      [`${range}_max`, high],
      [`${range}_text`, text(body[`${range}_text`])],
    ]
  })
  return {
    ...place(body),
    ...residence(body),
    ...Object.fromEntries(ranges),
    ...each(WISHED_CHOICES, (column) => choice(column, body[column], ANY)),
    ...each(WISHED_LISTS, (column) => choices(column, body[column], ANY)),
  }
}

/**
 * For a matchmaker resident_address holds a picture, so it has no word limit here and no residence
 * ids go with it.
 */
export const readMatchmaker = (body: Body, kept: Matchmaker): Partial<Matchmaker> => ({
  ...portrayed(body, kept, 'matchmakerFooter'),
  ...each(['degree', 'ethnic'], (column) => choice(column, body[column])),
  mobile: words(body.mobile, '手机号', 20),
  wechat: words(body.wechat, '微信号', 40),
  resident_address: text(body.resident_address),
})
