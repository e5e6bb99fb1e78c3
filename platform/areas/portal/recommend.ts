/*
 * Lists recommended singles and records what members do with them: views and likes. All three
 * handlers share their endpoints with other kinds of content, so each has a `when` condition that
 * picks out the requests about persons. Views are kept in `db.personViews` and likes as rows in
 * `db.collects`; the list reads both back for each card.
 */
import { collectCreate } from '../../../src/api/common'
import { articleCount } from '../../../src/api/content'
import { personList } from '../../../src/api/dating'
import { add, type Call, findOrRefuse, type Module, now, refuse } from '../../core'
import { notify } from '../members/rules'
import { singlesFor } from '../persons/lists'
import { singleCard } from '../persons/record'
import { listedPersons, personOf, scoreOf, shownOf } from '../persons/rules'
import { type Person, personId } from '../persons/samples'
import { likes } from '../shops/record'

const PAGE = 12
/**
 * The `listType` that limits the list to the viewer's own city of residence.
 */
const SAME_CITY = '0'

export const recommendModule: Module = ({ db, get, post }) => {
  /**
   * The singles in the area. A single gets those of the other sex, sorted by how well they match.
   */
  function recommended({ query, viewer }: Call) {
    // "全国" stands for the whole country and is no city name, so it is cleared before the list is
    // filtered.
    const area = { ...query, city: query.city === '全国' ? '' : query.city }
    const found = singlesFor(listedPersons(db), area, null)
    const own = personOf(db, viewer?.id)
    // Without a record of their own, a viewer has no sex or criteria to compare, so the list stays
    // as found.
    if (!own) return found
    // Falsy for other list types, and also if the viewer has no city on record; the filter below
    // then lets everyone through.
    const city = query.listType === SAME_CITY && own.resident_city_id
    // A person without a score counts as -1 and so comes after one who scores 0.
    const score = (other: Person) => scoreOf(own.criteria, shownOf(other)) ?? -1
    return found
      .filter((other) => other !== own && other.sex !== own.sex)
      .filter((other) => !city || shownOf(other).resident_city_id === city)
      .sort((a, b) => score(b) - score(a))
  }

  get(
    personList,
    (call) => ({
      list: call.page(recommended(call), PAGE).map((person) => ({
        ...singleCard(person),
        collect_num: likes(db, 'person', person.id, null).collect_num,
        view: db.personViews.get(person.id) ?? 0,
      })),
      popup_adv: db.adverts.find(({ location }) => location === 'dating_popup') ?? null,
    }),
    { when: ({ query }) => query.stype === '5' },
  )

  post(
    articleCount,
    ({ query }) => {
      const { id } = findOrRefuse(listedPersons(db), query.id)
      // A person without an entry counts as 0, so the first view stores 1.
      db.personViews.set(id, (db.personViews.get(id) ?? 0) + 1)
      return db.personViews.get(id)
    },
    { when: ({ query }) => Number(query.id) > personId(0) },
  )

  post(
    collectCreate,
    (call) => {
      const me = call.me()
      const { id: topic_id, member_id } = findOrRefuse(listedPersons(db), call.body.topic_id)
      // Both refusals come before `notify`, so that a repeated like neither sends another message
      // nor adds a second row.
      if (member_id === me.id) refuse('不能给自己点赞')
      if (likes(db, 'person', topic_id, me).myCollect) refuse('您已经点过赞了')
      // The message names the admirer and links to them only if they are among the listed persons;
      // otherwise it stays anonymous.
      const admirer = listedPersons(db).find((person) => person.member_id === me.id)
      notify(db, member_id, {
        dating: 'like',
        title: '有人喜欢你',
        content: admirer ? `${admirer.nickname}喜欢了你，去看看TA吧。` : '一位会员喜欢了你。',
        action: 'custom',
        url: admirer ? `/pages/dating/discover/person?amid=${me.id}` : '',
      })
      return add(db.collects, {
        member_id: me.id,
        topic_type: 'person',
        topic_id,
        create_at: now(),
      })
    },
    { when: ({ body }) => body.topic_type === 'person' },
  )
}
