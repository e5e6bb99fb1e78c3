/*
 * Takes applications to become a promoter or a regional agent and carries out the decision on
 * them. The applying functions check the member and the input, then add a row in state 0. The
 * reviewing functions move such a row to 1 or -1 and, on acceptance, change the member's promoter
 * data. A refusal does not return, so an application that fails a check is never added.
 */
import { toCents } from '../../amounts'
import { add, type Call, findOrRefuse, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import { notify } from '../members/rules'
import { address, regionIn } from '../regions/rules'
import { salesOf } from './record'
import {
  type Agency,
  type AgentApplication,
  type AgentLevel,
  agentLevels,
  type PromoterApplication,
  promoterLevels,
} from './samples'

/**
 * Only a pending application blocks a new one, so a member may apply again after a rejection.
 */
function refuseSecond(own: readonly { state: number }[]) {
  if (own.some(({ state }) => state === 0)) refuse('您的申请正在审核中，请勿重复提交', 409)
}

export function applyAsPromoter(db: Db, call: Call) {
  const member = call.me()
  const { id: level_id } = findOrRefuse(promoterLevels, call.query.level || 1, '推广等级不存在')
  // A promoter can apply for a higher level but not for the current one or a lower one: level 1
  // may ask for 2, while level 2 may ask for neither.
  if (member.promoter && member.promoter.level_id >= level_id) refuse('您已经是推广员', 409)
  refuseSecond(call.mine(db.promoterApplications))
  const required = (name: string) => text(call.body[name]) || refuse('请填写完整的申请资料')
  add(db.promoterApplications, {
    member_id: member.id,
    promoter_level_id: level_id,
    realname: required('realname'),
    mobile: required('mobile'),
    identity_card: required('identity_card'),
    state: 0,
    created_at: now(),
  })
}

function refuseTaken(db: Db, { region_id }: Agency) {
  if (db.members.some(({ promoter }) => promoter?.agency?.region_id === region_id))
    refuse('该地区已有代理', 409)
}

export function applyAsAgent(db: Db, call: Call) {
  const member = call.me()
  if (member.promoter?.agency) refuse('您已经是区域代理', 409)
  refuseSecond(call.mine(db.agentApplications))
  const level = Number(call.body.regional_agent_level) as AgentLevel
  const { money } = agentLevels[level] ?? refuse('请选择代理级别')
  if (salesOf(db, member).cents < toCents(money)) refuse('销售金额未达到申请所需金额')
  const place = address(regionIn(call.body))
  // Level 1, 2 or 3 picks the id at index 0, 1 or 2 and joins that many names. Level 2 thus stores
  // the city's id with the province and city names.
  const agency = {
    level,
    region_id:
      [place.province_id, place.city_id, place.area_id][level - 1] || refuse('请选择代理地址'),
    // A municipality is both province and city, so name it only once.
    address_name: [...new Set([place.province, place.city, place.area].slice(0, level))].join(''),
  }
  refuseTaken(db, agency)
  add(db.agentApplications, {
    member_id: member.id,
    agency,
    address_details: text(call.body.address_details) || refuse('请输入详细地址'),
    state: 0,
    created_at: now(),
  })
}

/**
 * Lets each application be decided once, since a decided row is no longer in state 0.
 */
function waiting<Row extends { id: number; state: number }>(rows: Row[], id: unknown): Row {
  const row = findOrRefuse(rows, id, '申请不存在')
  return row.state === 0 ? row : refuse('该申请已处理', 409)
}

/** Accepts an application, or rejects it if a reason is given. */
function decide(db: Db, application: PromoterApplication | AgentApplication, reason: string) {
  application.state = reason ? -1 : 1
  const role = 'agency' in application ? '区域代理' : '推广员'
  notify(db, application.member_id, {
    title: `${role}申请${reason ? '未通过' : '已通过'}`,
    content: reason || `您已成为${role}。`,
  })
  return reason ? undefined : findOrRefuse(db.members, application.member_id)
}

export function reviewPromoter(db: Db, id: unknown, reason = '') {
  const application = waiting(db.promoterApplications, id)
  const member = decide(db, application, text(reason))
  if (!member) return
  // The order of the spreads matters: a new promoter starts with no agency, a promoter who moves
  // up keeps the existing one, and the new level replaces the old.
  member.promoter = { agency: null, ...member.promoter, level_id: application.promoter_level_id }
}

export function reviewAgent(db: Db, id: unknown, reason = '') {
  const application = waiting(db.agentApplications, id)
  // Several members may have applied for one region, so it is checked again before the state
  // changes and the member is notified. A rejection skips this and stays possible when the region
  // is taken.
  if (!text(reason)) refuseTaken(db, application.agency)
  const member = decide(db, application, text(reason))
  if (member?.promoter) member.promoter.agency = application.agency
}
