import dayjs from 'dayjs'
import * as api from '../../../src/api/dating'
import type * as app from '../../../src/features/followUp/followUp'
import {
  add,
  type Call,
  dayOf,
  findOrRefuse,
  type Module,
  mentions,
  now,
  refuse,
  text,
} from '../../core'
import { readDay, readPictures } from '../../fields'
import { sentDay } from '../../zones'
import type { Member } from '../members/samples'
import { workCard } from '../persons/record'
import { AGENT_CARD, askingMatchmaker, listedPersons, looksAfter } from '../persons/rules'
import { type FollowUp, TYPES } from './samples'

/** The planned day, or for a plain note the day on which it was written. */
const listedDay = (followUp: FollowUp) =>
  (TYPES[followUp.type].timeLable && followUp.plan_date) || dayOf(followUp.created_at)

function readFollowUp(body: Call['body']) {
  // Everything becomes text first, because the keys of `TYPES` and the stored fields are strings.
  const [type, status, plan_date, plan_time, content] = [
    body.type,
    body.status,
    body.plan_date,
    body.plan_time,
    body.content,
  ].map(text)
  if (!content) refuse('跟进内容不能空！')
  if (!Object.keys(TYPES).includes(type)) refuse('请选择跟进类型')
  readDay(plan_date, '日期不正确')
  // The time is optional, but must be two-digit 24-hour time: "09:05" passes, "9:05" and "24:00"
  // do not.
  if (plan_time && !/^([01]\d|2[0-3]):[0-5]\d$/.test(plan_time)) refuse('时间不正确')
  return { type, status, plan_date, plan_time, content, covers: readPictures(body.covers) }
}

/** Whether a day lies in the requested period: a search's range, a month or a day. */
function isAskedDay(day: string, query: Call['query']) {
  // Days are "YYYY-MM-DD", so comparing strings compares dates. Both ends are included, and a
  // missing one leaves that side open.
  if (query.displayMode === 'search')
    return day >= (query.date ?? '') && (!query.endDate || day <= query.endDate)
  // The month has no leading zero: 2024-03-05 is compared as "2024-3".
  if (query.searchType === 'month') return dayjs(day).format('YYYY-M') === query.searchMonth
  return !query.start_time || day === sentDay(Number(query.start_time))
}

export const followUpsModule: Module = ({ db, get, form }) => {
  // `member_id` is taken out of the row and not sent. The app gets the author's name and `is_edit`
  // instead, which is 1 only for the asker's own note.
  function record({ member_id, ...followUp }: FollowUp, asker: Member) {
    const { name, style, timeLable } = TYPES[followUp.type]
    const author = db.members.find(({ id }) => id === member_id)?.realname
    return {
      ...followUp,
      typeFormatted: { name, style, timeLable },
      recorder: author,
      updater: author,
      is_edit: member_id === asker.id ? 1 : 0,
    } satisfies app.FollowUp
  }

  /**
   * The single named by the request's two ids. It must be in the caller's care or publicly listed.
   */
  function namedPerson(call: Call) {
    const asker = askingMatchmaker(call)
    const person = findOrRefuse(db.persons, call.query.person_id)
    const isKnown = looksAfter(asker, person) || listedPersons(db).includes(person)
    // A `pmember` that does not belong to the single is refused with the same message as a single
    // the caller may not see.
    if (!isKnown || person.member_id !== Number(call.query.pmember)) refuse('没有这位会员', 404)
    return person
  }

  // Searches only the caller's notes on this single, so a colleague's note cannot be opened for
  // editing, even by the single's own matchmaker.
  function ownFollowUp(call: Call) {
    const person = namedPerson(call)
    const notes = call.mine(db.followUps).filter(({ person_id }) => person_id === person.id)
    return findOrRefuse(notes, call.query.id)
  }

  // A single's own matchmaker sees all notes about them. Other matchmakers see only their own.
  get(api.personFeedback, (call) => {
    const person = namedPerson(call)
    const { type } = call.query
    const found = (looksAfter(call.me(), person) ? db.followUps : call.mine(db.followUps))
      .filter((each) => each.person_id === person.id && (!type || each.type === type))
      .reverse()
    return {
      list: call.page(found).map((each) => record(each, call.me())),
      options: { type: TYPES, totalCount: found.length },
    } satisfies app.FollowUpListData
  })

  form(api.personFeedbackEdit, {
    get(call) {
      // Called for its checks alone, so that even the empty form is refused for a single out of
      // reach.
      namedPerson(call)
      const model = call.query.id
        ? record(ownFollowUp(call), call.me())
        : { id: '', type: '1', status: '1', plan_date: '', plan_time: '', content: '', covers: [] }
      return { model, options: { type: TYPES } } satisfies app.FollowUpEditData
    },
    put(call) {
      // The single and the author come from the checked request and are set only on a new note. An
      // edit leaves both unchanged.
      const keys = { person_id: namedPerson(call).id, member_id: call.me().id }
      // Evaluated before `created_at` below, so a new note's `updated_at` is not the later of the
      // two and it does not count as edited.
      const fields = { ...readFollowUp(call.body), updated_at: now() }
      const saved = call.query.id
        ? Object.assign(ownFollowUp(call), fields)
        : add(db.followUps, { ...keys, ...fields, created_at: now() })
      return { model: record(saved, call.me()) }
    },
  })

  function todo(followUp: FollowUp, asker: Member) {
    const single = findOrRefuse(db.persons, followUp.person_id)
    const { personFormatted, operations, ...card } = workCard(db, single, asker)
    // The app's calendar cannot ask for the confirmation that this action needs.
    const person = { ...card, operations: operations.filter(({ title }) => title !== '挂单') }
    return { ...record(followUp, asker), person, personFormatted }
  }

  function isSought(row: ReturnType<typeof todo>, query: Call['query']) {
    // The conditions below belong to the search form; the month and day displays skip them.
    if (query.displayMode !== 'search') return true
    // The search form is shared with bookings. Follow-ups have neither of these two fields.
    if (query.source || query.business_type) return false
    // Undefined for types without statuses. Such notes match only when no status or "不限" is asked
    // for.
    const status = TYPES[row.type].status?.[row.status]
    const words = [row.content, row.person.realname, row.person.nickname, row.plan_date, status]
    return (
      mentions(query.location, words.join(' ')) &&
      [status, '不限'].includes(query.cate || '不限') &&
      (query.edited !== '1' || row.updated_at > row.created_at)
    )
  }

  get(api.personTodo, (call) => {
    const { query } = call
    const asker = call.me()
    // Members who are not matchmakers get an empty list and a card instead of an error.
    if (!asker.is_datingAgent) return { models: [], options: { back: AGENT_CARD } }
    const typed = call
      .mine(db.followUps)
      .filter(({ type }) => !query.displayType || type === query.displayType)
    // Day and time join into one sortable string. A note without a time comes before the timed
    // ones of its day.
    const when = (each: FollowUp) => listedDay(each) + each.plan_time
    // The cheap day filter runs first. The cards must be built before `isSought`, which also
    // searches the single's names.
    const found = typed
      .filter((each) => isAskedDay(listedDay(each), query))
      .sort((a, b) => when(a).localeCompare(when(b)))
      .map((each) => todo(each, asker))
      .filter((row) => isSought(row, query))
    // Taken from `typed`, not `found`, so the calendar marks the other days too while a single day
    // is displayed.
    const days = typed.map(listedDay)
    const statuses = Object.values(TYPES).flatMap(({ status }) => Object.values(status ?? {}))
    // The set lists each day once and the filter counts its notes: two notes on one day give "2条".
    return {
      models: call.page(found, 30),
      totalCount: found.length,
      filterItem: { type: TYPES },
      selected: [...new Set(days)].map((date) => ({
        date,
        info: `${days.filter((day) => day === date).length}条`,
      })),
      searchItem: { cate: ['不限', ...statuses], is_edited: ['不限', '有修改'] },
    } satisfies app.TodoData
  })
}
