/*
 * Serves the agreement texts and the forms in which singles and matchmakers edit their profiles.
 * Reading a form returns the stored record, or a blank one for a new single, with the options of
 * its fields. Saving passes the body through the readers in ./reading and assigns what they return
 * to the record. A single's record enters the table with the first save, whereas matchmakerOf
 * creates a matchmaker's record when the form is opened, if there is none.
 */
import { singlePassContent } from '../../../src/api/content'
import * as api from '../../../src/api/dating'
import type { Agreement, ProfileAnswer, ProfileOptions } from '../../../src/features/person/types'
import { add, findOrRefuse, type Module, refuse, text } from '../../core'
import type { Member } from '../members/samples'
import { ANY, config, LISTS, MATCHMAKER_LOCKED, WISHED_LISTS, WISHED_RANGES } from './columns'
import { birthdayBounds, readCriteria, readMatchmaker, readPerson } from './reading'
import { certified, matchmakerOf, personInCare, personOf } from './rules'
import { blankPerson, each, type Matchmaker, type Person } from './samples'

/**
 * The keys are also the names under which the readers expect and store the consent in data.agree,
 * so a key has to change in both places.
 */
const agreements = new Map<string, Agreement>(
  Object.entries({
    personInfoFooter: {
      title: '单身会员资料协议',
      content:
        '<p>我承诺本人单身、年满18周岁，所填资料真实有效。</p><p>我同意平台向其他会员展示标为“已公开”的资料。标为“不公开”的资料仅本人和为我服务的红娘可见。</p>',
    },
    matchmakerFooter: {
      title: '红娘服务协议',
      content:
        '<p>我承诺所填资料真实有效，并为会员保守隐私。</p><p>未经会员同意，不向任何人透露其联系方式和不公开的资料。</p>',
    },
  }),
)

/**
 * This is a function because the birthday bounds move with the current day.
 */
const singleOptions = (): ProfileOptions => ({
  multi: { self: [...LISTS], target: [...WISHED_LISTS] },
  double: each(WISHED_RANGES, () => ({ is: 1 })),
  default: { value: ANY },
  hide: { self: [], target: [] },
  introduce: { hint: '说说你的性格、生活和对婚姻的期待', alter: '还没有填写，点击写几句吧' },
  birthday: birthdayBounds(),
})

const LOCKED_TEXT = '实名信息不能修改，如需变更请联系平台'
/** Only filled columns are locked, so a matchmaker who has no name yet can enter it once. */
const lockedOf = (matchmaker: Matchmaker) =>
  MATCHMAKER_LOCKED.filter((column) => matchmaker[column])

export const profilesModule: Module = ({ db, get, form }) => {
  get(singlePassContent, ({ query }) => agreements.get(query.field), {
    when: ({ query }) => agreements.has(query.field),
  })

  /**
   * The single with this id, if it is the member or in their care. Without an id, the member's own.
   */
  function editable(member: Member, id?: string): Person | undefined {
    // The member's own id needs no matchmaker. Another id goes through personInCare, which refuses
    // instead of returning nothing, so undefined means that the member has no profile yet.
    const own = personOf(db, member.id)
    return !id || String(own?.id) === id ? own : personInCare(db, member, id)
  }

  form(api.personInfo, {
    get(call) {
      const person = editable(call.me(), call.query.person_id)
      // The editor has two parts: `model` is the profile without its criteria, `model2` is the
      // criteria. An undefined id in `model2` marks a profile that is not stored yet.
      const { criteria, ...model } = person ?? blankPerson(call.me())
      const model2 = { ...criteria, id: person?.id }
      return { model, model2, config, options: singleOptions() } satisfies ProfileAnswer
    },
    put(call) {
      const { id, mode } = call.query
      const member = call.me()
      const kept = id ? editable(member, id) : undefined
      const person = kept ?? { ...blankPerson(member), name_certified: certified(db, member) }
      // The reader runs before Object.assign, so a refused body leaves a stored record as it was
      // and adds no new one.
      if (mode === '1') Object.assign(person, readPerson(call.body, person))
      else if (mode === '2') Object.assign(person.criteria, readCriteria(call.body))
      else refuse('资料类型不正确')
      // The steps below belong to the first save. Running them on a later edit would add the
      // person again and reset the assigned matchmaker.
      if (kept) return
      const inviter = db.members.find((each) => each.id === member.inviter_id)
      // A member invited by a matchmaker starts in that matchmaker's care. Any other inviter, or
      // none, gives 0.
      add(db.persons, { ...person, matchmaker_id: inviter?.is_datingAgent ? inviter.id : 0 })
      member.is_datingSingle = 1
    },
  })

  form(api.matchmakerEdit, {
    get(call) {
      const matchmaker = matchmakerOf(db, call.me())
      if (!matchmaker) return { model: {} }
      const options = {
        hide: { self: [] },
        disabled: { items: lockedOf(matchmaker), msg: LOCKED_TEXT },
        introduce: { label: '红娘介绍', hint: '会显示在您的主页上', alter: '点击介绍一下您的服务' },
      }
      return { model: { ...matchmaker }, config, options } satisfies ProfileAnswer
    },
    put(call) {
      const matchmaker = findOrRefuse(call.mine(db.matchmakers), call.query.id)
      // The `disabled` list only informs the form, so the values are compared here again, before
      // anything is assigned.
      if (lockedOf(matchmaker).some((column) => text(call.body[column]) !== matchmaker[column]))
        refuse(LOCKED_TEXT)
      Object.assign(matchmaker, readMatchmaker(call.body, matchmaker))
    },
  })
}
