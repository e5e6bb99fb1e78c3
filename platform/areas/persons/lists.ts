/*
 * Answers the dating lists and the matchmakers' tools. The lists of singles share one path: a
 * handler picks a pool, singlesFor narrows it by the fields that the asker may see, call.page cuts
 * out a page, and the builders in ./record make the cards. Tools that concern one single first
 * check that the asker is a matchmaker and then that the single is in their care. Placing a single
 * and claiming a ticket are the requests that change the database.
 */
import * as api from '../../../src/api/dating'
import { merchantMatchmaker } from '../../../src/api/merchants'
import type { Chip, ClaimResult } from '../../../src/features/person/types'
import { add, type Call, findOrRefuse, type Module, mentions, now, refuse } from '../../core'
import type { Member } from '../members/samples'
import { address, regionIn } from '../regions/rules'
import { inArea, merchantRecord } from '../shops/record'
import {
  criteriaCard,
  holdsTrial,
  listExtras,
  matchmakerCard,
  singleCard,
  TRIAL,
  workCard,
} from './record'
import {
  AGENT_CARD,
  askingMatchmaker,
  listedPersons,
  looksAfter,
  personInCare,
  type Shown,
  scoreOf,
  shownOf,
  shownTo,
  stores,
} from './rules'
import type { Person, Portrayed } from './samples'

/**
 * The tests get a record without its hidden fields. Someone whose sex is hidden therefore appears
 * under 'all' but under neither 'female' nor 'male'.
 */
const CHIPS: (Chip & { holds(person: Shown<Portrayed>): boolean })[] = [
  { name: '全部', value: 'all', icon: 'cuIcon-apps', holds: () => true },
  { name: '女士', value: 'female', icon: 'cuIcon-female', holds: ({ sex }) => sex === '女' },
  { name: '男士', value: 'male', icon: 'cuIcon-male', holds: ({ sex }) => sex === '男' },
  { name: '已认证', value: 'certified', icon: 'iconv', holds: (it) => !!it.name_certified },
]
const btns = CHIPS.map(({ name, value, icon }) => ({ name, value, icon }))

const TABS = [
  { name: '单身会员', value: 'single', child: btns },
  { name: '未挂单', value: 'free', child: btns },
  { name: '已挂单', value: 'placed' },
]

/** Whether a person matches a list's chip, store and keyword. */
function isAsked(person: Shown<Portrayed>, query: Call['query'], words: (string | undefined)[]) {
  // A filter that is not set lets everybody pass: an unknown type finds no chip and falls back to
  // true, and Number() of a missing or empty store id is falsy.
  return (
    (CHIPS.find(({ value }) => value === query.type)?.holds(person) ?? true) &&
    (!Number(query.merchant_id) || person.merchant_id === Number(query.merchant_id)) &&
    mentions(query.keyword, words.join(' '))
  )
}

/** The singles who live in the requested area and match the list's filters, newest first. */
export function singlesFor(persons: Person[], query: Call['query'], asker: Member | null) {
  // The filter returns a new array, so reversing it leaves the order of the table alone.
  return persons
    .filter((person) => {
      // A null asker looks after nobody, so the public list is matched on open fields alone, while
      // a matchmaker's own singles are matched on their full records.
      const shown = shownTo(asker, person)
      return (
        isAsked(shown, query, [shown.nickname, shown.major, shown.degree]) &&
        inArea(address(shown.resident_area_id || shown.resident_city_id || 0), query)
      )
    })
    .reverse()
}

export const listsModule: Module = ({ db, get, put }) => {
  function workList(call: Call) {
    const asker = call.me()
    // Other members get an empty list and a page to go to instead of a refusal, which is why
    // askingMatchmaker is not used here.
    if (!asker.is_datingAgent) return { list: [], config: { back: AGENT_CARD } }
    const { cate, cateCode } = call.query
    const listed = cateCode === 'all' ? listedPersons(db) : []
    // The last filter drops the opposite state. A single with merchant_id 8 yields 'free', so the
    // tab 'free' drops them and 'placed' keeps them. With merchant_id 0 it is the other way round.
    // The value 'single' equals neither, so that tab keeps both.
    const pool = db.persons
      .filter((person) => looksAfter(asker, person) || listed.includes(person))
      .filter(({ merchant_id }) => cate !== (merchant_id ? 'free' : 'placed'))
    const found = singlesFor(pool, call.query, asker)
    // The count comes from the list before paging, so it is the total and not the size of the
    // page.
    return {
      ...listExtras(),
      list: call.page(found).map((person) => workCard(db, person, asker)),
      config: {
        cate: TABS,
        authCate: { title: '只看我的', value: 'self' },
        count: { prefix: '共有', num: found.length, suffix: '位单身会员' },
      },
    }
  }

  get(api.personList, (call) => {
    if (call.query.mode === 'matchmaker') return workList(call)
    const found = singlesFor(listedPersons(db), call.query, null)
    return { ...listExtras(), list: call.page(found).map(singleCard), config: { btns } }
  })

  get(api.personDetail, (call) => {
    const asker = askingMatchmaker(call)
    const person = personInCare(db, asker, call.query.person_id)
    const card = workCard(db, person, asker)
    // The cards are on the matching page itself, so leave out the action that opens it.
    const operations = card.operations.filter(({ title }) => title !== '匹配')
    return {
      person: [{ ...card, mode: 1, operations }, criteriaCard(person)],
      share: listExtras().share,
    }
  })

  get(api.personMatch, (call) => {
    const asker = askingMatchmaker(call)
    const single = personInCare(db, asker, call.query.person_id)
    const others = listedPersons(db).filter((it) => it !== single && it.sex !== single.sex)
    // An undefined score means that the candidate fails a criterion, and the empty array drops
    // them. A score of 0 must stay, so the test is not for a falsy value.
    const found = singlesFor(others, call.query, asker)
      .flatMap((person) => {
        const shown = shownTo(asker, person)
        const score = scoreOf(single.criteria, shown)
        if (score === undefined) return []
        const isNear = shown.resident_city_id === single.resident_city_id
        // The candidate's own criteria only add points: if the single fails them, the undefined
        // score counts as 0 and the candidate stays. Someone who scores 3, lives in the same city
        // and whose criteria give the single 2 gets 3 + 5 + 2 = 10.
        return { person, score: score + (isNear ? 5 : 0) + (scoreOf(person.criteria, single) ?? 0) }
      })
      .sort((a, b) => b.score - a.score)
    return {
      ...listExtras(),
      // A page has ten cards, two for each of five candidates.
      matchV2: call
        .page(found, 5)
        .flatMap(({ person }) => [
          { ...workCard(db, person, asker), mode: 1 },
          criteriaCard(person),
        ]),
      config: { count: { prefix: '为TA找到', num: found.length, suffix: '位合适的对象' } },
    }
  })

  put(api.personOperation, (call) => {
    const asker = askingMatchmaker(call)
    if (call.query.id !== 'guadan') refuse('不支持的操作')
    const { id, member_id, merchant_id } = call.body.guadan ?? {}
    const person = personInCare(db, asker, id)
    // The link on the work card carries both the person's id and the member's id. They must belong
    // together, or the wrong single could be placed.
    if (person.member_id !== Number(member_id)) refuse('会员信息不一致，请刷新后重试')
    // The search covers active matchmaking stores alone, and a refusal comes before the
    // assignment, so the old store is kept.
    person.merchant_id = findOrRefuse(stores(db), merchant_id, '门店不存在').id
  })

  get(api.matchmakerList, (call) => {
    const { query } = call
    // A locationId takes precedence over the area and city in the query. Its ids become strings,
    // the form that query values have.
    const { area_id, city_id } = address(Number(query.locationId))
    const area = query.locationId ? { area_id: `${area_id}`, city_id: `${city_id}` } : query
    // A profile that matchmakerOf has just created has no agreement yet, so it stays out of this
    // list until its form is saved.
    const found = db.matchmakers.filter(
      (it) =>
        it.data.agree &&
        isAsked(shownOf(it), query, [it.realname, it.nickname]) &&
        inArea(address(regionIn(it)), area),
    )
    return { ...listExtras(), list: call.page(found).map(matchmakerCard), config: { btns } }
  })

  get(merchantMatchmaker, (call) => ({
    list: call.page(stores(db).filter((shop) => inArea(shop, call.query))).map((shop) => ({
      ...merchantRecord(db, shop, call.viewer),
      banner: shop.cover,
      status_code: 1,
    })),
    config: { cate: { title: '婚恋门店', name: '到店面谈，红娘一对一服务' } },
    share: listExtras().share,
  }))

  get(api.giveCoupon, (call): ClaimResult => {
    const member = call.me()
    if (call.query.id !== `${TRIAL.id}` || call.query.code !== TRIAL.code)
      refuse('优惠券不存在', 404)
    const onward = { url: '/pages/dating/cate', btn: '去看看活动' }
    // This check before the add keeps a member to one ticket. The outcome text travels in `error`
    // in both cases, also on success.
    if (holdsTrial(db, member)) return { ...onward, error: '您已经领取过了' }
    add(db.trialTickets, { member_id: member.id, created_at: now() })
    return { ...onward, error: '领取成功' }
  })
}
