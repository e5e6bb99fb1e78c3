/*
 * Answers the promoter pages' requests for the member's own figures, team, commissions, levels and
 * applications. Each handler takes the member from the call, selects rows from the tables and
 * shapes them with the row functions of the record module. Lists are turned round before paging,
 * so later rows come first. New applications are passed on to the applying functions, which do
 * their own checks.
 */
import dayjs from 'dayjs'
import * as api from '../../../src/api/promoter'
import { yuanText } from '../../amounts'
import { type Call, type Module, refuse } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import { applyAsAgent, applyAsPromoter } from './applying'
import {
  agentApplicationRow,
  applicationRow,
  commissionRow,
  customerRow,
  levelNamed,
  promoterRecord,
  sumsOf,
} from './record'
import { agentLevels, type Commission, promoterLevels } from './samples'

/** The members whom a member invited (level 1), whom those invited (level 2), and so on. */
function teamOf(db: Db, member: Member, level: number): Member[] {
  // Each level is found from the whole level above it, and level 1 starts from the member alone.
  const above = level > 1 ? teamOf(db, member, level - 1) : [member]
  return db.members.filter(({ inviter_id }) => above.some(({ id }) => id === inviter_id))
}

export const promotersModule: Module = ({ db, get, post }) => {
  get(api.distributionMemberIndex, (call) => {
    const member = call.me()
    return {
      ...customerRow(member),
      promo_code: member.promo_code,
      promoter: promoterRecord(db, member),
      promoterLevel: member.promoter && levelNamed(member.promoter.level_id),
      display_config: db.display,
    }
  })

  get(api.distributionMemberChild, (call) => {
    if (!call.me().promoter) refuse('您还不是推广员', 403)
    // A missing or non-numeric level becomes 1, and anything above 3 becomes 3, the same depth to
    // which commissions are paid.
    const team = teamOf(db, call.me(), Math.min(Number(call.query.level) || 1, 3))
    return { list: call.page(team.reverse()).map(customerRow), total: team.length }
  })

  // `reverse` changes the array it is given, so callers must pass a fresh one, as the results of
  // `filter` are, and never the table itself.
  const rows = (call: Call, records: Commission[]) =>
    call.page(records.reverse()).map((each) => commissionRow(db, each))

  get(api.promoterRecordIndex, (call) => {
    const { type, state } = call.query
    // A filter left out matches every record. The state is compared as text, and since '0' is a
    // non-empty string, asking for pending records still filters.
    const fits = (each: Commission) =>
      (!type || each.record_type === type) && (!state || String(each.state) === state)
    return rows(call, call.mine(db.commissions).filter(fits))
  })

  for (const [list, stat, isTeam] of [
    [api.promoterRecordSelf, api.promoterRecordSelfStat, false],
    [api.promoterRecordTeam, api.promoterRecordTeamStat, true],
  ] as const) {
    // Depth 0 covers the member's own customers and also regional commissions, which are stored
    // with depth 0. Depths 1 and 2 belong to the team.
    const own = (call: Call) =>
      call.mine(db.commissions).filter(({ depth }) => depth > 0 === isTeam)
    get(list, (call) => rows(call, own(call)))
    get(stat, (call) => {
      const since = (time: number) => {
        const some = own(call).filter((each) => each.state >= 0 && each.created_at >= time)
        // Orders are counted by distinct `map_sn`, because a member who is both the buyer's
        // promoter and the region's agent has two commissions on one order. Void records are left
        // out of the count and the sums.
        return { count: new Set(some.map((each) => each.map_sn)).size, ...sumsOf(some) }
      }
      return { all: since(0), today: since(dayjs().startOf('day').unix()) }
    })
  }

  get(api.promoterLevelIndex, () =>
    promoterLevels.map(({ rates: [level_zero, level_one, level_two], ...level }) => ({
      ...level,
      level_zero,
      level_one,
      level_two,
    })),
  )
  const applications = (call: Call) =>
    call.mine(db.promoterApplications).reverse().map(applicationRow)
  get(api.promoterApplyIndex, applications)
  // The list is already reversed, so its first entry is the last one added. A member without
  // applications gets an empty array.
  get(api.promoterApplySchedule, (call) => applications(call)[0] ?? [])
  post(api.promoterApplyCreate, (call) => applyAsPromoter(db, call))

  // Flattens the levels into one object with keys such as `province_money` and `province_award`.
  get(api.regionalLevelConfig, () =>
    Object.fromEntries(
      Object.values(agentLevels).flatMap(({ key, money, award }) => [
        [`${key}_money`, yuanText(money)],
        [`${key}_award`, award],
      ]),
    ),
  )
  const agentApplications = (call: Call) =>
    call.mine(db.agentApplications).reverse().map(agentApplicationRow)
  get(api.regionalAgentApplySchedule, agentApplications)
  get(api.regionalAgentApplyHistory, (call) => ({
    regionalAgent: agentApplications(call).map(({ id, address_name, ...row }) => row)[0] ?? [],
  }))
  post(api.regionalApplyCreate, (call) => applyAsAgent(db, call))
}
