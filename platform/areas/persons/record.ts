/*
 * Turns stored records into the cards, rows and share texts that the dating pages display. Most
 * builders first reduce a record with shownOf or shownTo and then read from the reduced copy, so a
 * hidden field ends up as an empty value. workCard combines the row builders with the contacts and
 * operations that depend on whether the asker looks after the single. The trial coupon at the end
 * shares its id and code with the endpoint that hands out tickets.
 */
import type {
  DatingCoupon,
  DatingListData,
  InfoRow,
  Operation,
  PersonRow,
} from '../../../src/features/person/types'
import { art } from '../../art'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import { address, regionIn } from '../regions/rules'
import { ANY } from './columns'
import { ageOf, looksAfter, type Shown, shownOf, shownTo } from './rules'
import type { Matchmaker, Person } from './samples'

/**
 * Several values are joined, so ['本科', '硕士'] becomes '本科、硕士'. A missing value becomes an empty
 * text, and the row itself stays.
 */
export const row = (label: string, value?: string | string[]): InfoRow => ({
  lType: 'text',
  label,
  val: [value ?? ''].flat().join('、'),
})

/** Returns "南京市鼓楼区", which is short enough for a card. */
function districtText(id = 0) {
  const { city, area } = address(id)
  return city + area
}

/**
 * The birthday '1995-08-09' gives the year '95年'. An empty or hidden birthday is passed on as it
 * is, so no text such as 'undefined岁' can appear.
 */
export const yearAndAge = ({ birthday }: Shown<Person>) => ({
  year: birthday && `${birthday.slice(2, 4)}年`,
  age: birthday && `${ageOf(birthday)}岁`,
})

/**
 * The district of residence is preferred, and the city is used if the district is not set or is
 * hidden.
 */
export const keyFacts = (person: Shown<Person>) => [
  row('身高', person.height_text),
  row('学历', person.degree),
  row('职业', person.major),
  row('月收入', person.incom),
  row('婚况', person.marital_status),
  row('现居', districtText(person.resident_area_id || person.resident_city_id)),
]

/**
 * Ranges use their ready-made texts, the other wishes their chosen values. The address is stored
 * with ', ' between its parts: '江苏省, 南京市' becomes '江苏省南京市', and a part equal to ANY is left out.
 */
export const wishes = ({ criteria }: Person) => [
  row('年龄', criteria.year_text),
  row('身高', criteria.height_text),
  row('体重', criteria.weight_text),
  row('学历', criteria.degree),
  row('月收入', criteria.incom),
  row('婚况', criteria.marital_status),
  row('购房', criteria.house),
  row('吸烟', criteria.smoke),
  row(
    '住址',
    criteria.resident_address
      .split(', ')
      .filter((name) => name !== ANY)
      .join(''),
  ),
]

/** A single's public card, which never shows their real name. */
export function singleCard(person: Person) {
  const shown = shownOf(person)
  // The fields are named one by one, so a column added to Person later does not become public by
  // itself.
  return {
    id: shown.id,
    member_id: shown.member_id,
    portrait: shown.portrait,
    nickname: shown.nickname,
    name_certified: shown.name_certified,
    sex: shown.sex,
    height_text: shown.height_text,
    weight_text: shown.weight_text,
    degree: shown.degree,
    marital_status: shown.marital_status,
    incom: shown.incom,
    address_name: districtText(shown.resident_area_id || shown.resident_city_id),
    house: shown.house,
    car: shown.car,
  } satisfies PersonRow
}

export function matchmakerCard(matchmaker: Matchmaker) {
  // `place` collects the remaining shown fields just for regionIn. They do not reach the card.
  const { id, member_id, portrait, realname, name_certified, sex, ...place } = shownOf(matchmaker)
  const address_name = districtText(regionIn(place))
  return {
    id,
    member_id,
    portrait,
    realname,
    name_certified,
    sex,
    address_name,
  } satisfies PersonRow
}

/**
 * The phone number of a single in the matchmaker's care. For other singles, that of their
 * matchmaker.
 */
function contacts(db: Db, person: Person, asker: Member): InfoRow[] {
  // Someone in the asker's care is called on the number of their member account, since the profile
  // of a single has no phone column.
  const call = { lType: 'icon', label: 'cuIcon-phone', mode: 'call' }
  if (looksAfter(asker, person))
    return [{ ...call, val: db.members.find(({ id }) => id === person.member_id)?.mobile }]
  const keeper = db.matchmakers.find(({ member_id }) => member_id === person.matchmaker_id)
  const { nickname, mobile, wechat } = keeper ? shownOf(keeper) : ({} as Partial<Matchmaker>)
  return [
    { ...call, prefix: `红娘${nickname}`, val: mobile },
    { lType: 'icon', label: 'cuIcon-weixin', val: wechat, suffix: '红娘微信' },
  ]
}

function operations(person: Person, asker: Member): Operation[] {
  // Editing, placing and matching are offered for singles in care alone, because the endpoints
  // behind them refuse other matchmakers. The placing link carries two ids, and personOperation
  // checks that they belong together.
  const followUp = { title: '跟进', type: 'function', id: 'feedback' }
  if (!looksAfter(asker, person)) return [followUp]
  const link = (title: string, url: string) => ({ title, type: 'link', url })
  const target = `target=guadan&target_id=${person.id}&target_member_id=${person.member_id}`
  return [
    link('编辑资料', `/pages/dating/manage/personinfo?person_id=${person.id}`),
    link('挂单', `/pages/dating/merchant?mode=select&${target}`),
    link('匹配', `/pages/dating/manage/match?person_id=${person.id}`),
    followUp,
  ]
}

/** A single's card in a matchmaker's lists. */
export function workCard(db: Db, person: Person, asker: Member) {
  const shown = shownTo(asker, person)
  const { id, member_id, portrait, realname, nickname, name_certified, sex } = shown
  // The search covers all merchants and not just `stores`, so the name still appears if the shop
  // no longer counts as an active store. No store gives an empty row.
  const store = db.merchants.find((shop) => shop.id === person.merchant_id)
  // The contacts and operations get the full person because they compare matchmaker_id and need
  // the ids whatever is hidden.
  return {
    ...{ id, member_id, portrait, realname, nickname, name_certified, sex },
    personFormatted: {
      main: { id, member_id, ...yearAndAge(shown) },
      mainItem: [...keyFacts(shown), row('挂单', store?.title)],
      copy: contacts(db, person, asker),
    },
    operations: operations(person, asker),
  } satisfies PersonRow
}

/**
 * This card carries the same ids as the person's own card, so `mode` is what tells the two apart:
 * 2 here, 1 there.
 */
export const criteriaCard = (person: Person) =>
  ({
    id: person.id,
    member_id: person.member_id,
    mode: 2,
    personFormatted: { mainItem: wishes(person) },
  }) satisfies PersonRow

/**
 * What every dating list needs in addition: the share texts and the question before placing a
 * single.
 */
export const listExtras = () =>
  ({
    operation: { confirm: 0, guadan: { confirm: '确定把这位单身会员挂到所选门店吗？' } },
    share: {
      switch: 1,
      app_name_alter: '婚恋',
      share_title: '同城单身，红娘一对一牵线',
      share_desc: '实名认证的单身会员，在这里遇见合适的人。',
      share_cover: art('couple', 'dating'),
    },
  }) satisfies DatingListData

/**
 * The coupon card sends these values, and the claim must return both unchanged.
 */
export const TRIAL = { id: 1, code: 'dating-trial' }

/**
 * A visitor who is not signed in has an undefined id, which matches no ticket, so the coupon shows
 * as available to them.
 */
export const holdsTrial = (db: Db, member: Member | null) =>
  db.trialTickets.some((ticket) => ticket.member_id === member?.id)

/** The card that offers a free visit to an event, with this member's status. */
export const trialCoupon = (db: Db, viewer: Member | null) =>
  ({
    ...TRIAL,
    money: '599',
    title: '相亲活动体验券1次',
    subTitle: '本优惠券只可使用1次',
    ...(holdsTrial(db, viewer)
      ? { btn: '已领取', status: 'coupon-done' }
      : { btn: '立即领取', status: 'coupon-able' }),
    error: viewer ? '' : '请您先登录，以便领取相亲券',
    footer: '请您有脱单需求才领取，不要盲目领取浪费名额，感谢您的配合',
  }) satisfies DatingCoupon
