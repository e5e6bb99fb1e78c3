/*
 * Declares the area for singles and matchmakers: its tables, its endpoint modules and an action
 * that assigns a matchmaker. The tables also extend the Db type, which is how the modules reach
 * them with full types.
 */
import type { Area } from '../../area'
import { findOrRefuse, refuse } from '../../core'
import type { Tables } from '../../db'
import { listsModule } from './lists'
import { profilesModule } from './profiles'
import { publicPageModule } from './publicPage'
import { personOf } from './rules'
import { matchmakers, persons, type TrialTicket } from './samples'

const tables = { persons, matchmakers, trialTickets: (): TrialTicket[] => [] }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '单身会员与红娘',
  tables,
  endpoints: [publicPageModule, profilesModule, listsModule],
  private: { member: { persons: ['realname'], matchmakers: [] } },
  actions: [
    {
      title: '给单身会员指派红娘',
      fields: { single: '单身会员的会员编号', matchmaker: '红娘的会员编号' },
      run(db, { single, matchmaker }) {
        // The search runs over members, not matchmaker profiles, so the id stored below is a
        // member id, as looksAfter expects.
        const agents = db.members.filter((member) => member.is_datingAgent)
        const person = personOf(db, single) ?? refuse('这位会员还没有相亲资料', 404)
        person.matchmaker_id = findOrRefuse(agents, matchmaker, '没有这位红娘').id
      },
    },
  ],
} satisfies Area
