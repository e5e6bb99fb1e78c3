/*
 * Takes a job application from the invitation link to the shop's decision. An applicant opens the
 * link, which invitingShop resolves, and submits a form that is stored in db.staff with status 3.
 * A reviewer with the MANAGE right then lists the posts and sets type, status and rights. A post
 * set to status 2 can be sent in again, which returns it to 3. Status 1 means hired, and a change
 * to 0 emits staffLeft so that other areas can react.
 */
import { randomBytes } from 'node:crypto'
import * as api from '../../../src/api/merchants'
import { emit } from '../../area'
import { add, type Call, findOrRefuse, type Module, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import { readFlag, readList, readMobile, readName } from '../../fields'
import type { Member } from '../members/samples'
import type { Merchant } from '../shops/samples'
import { expiredLink } from './applying'
import { employersOf, rightGroups, worksFor } from './rules'
import { blankPost, type Staff, startingRights } from './samples'

declare module '../../area' {
  interface Events {
    /** The job has ended, so everything that the shop granted to this employee must end too. */
    staffLeft: [post: Staff]
  }
}

export const MANAGE = 'staff.manage'
export const OPERATION = 'pom_'

/** The code in a shop's invitation link, created when it is first needed. */
export function invitationCode(db: Db, merchant_id: number) {
  // There is one code per shop, and later calls return the stored one. Six random bytes give 12
  // hexadecimal characters.
  const held = db.invitations.find((each) => each.merchant_id === merchant_id)
  return (held ?? add(db.invitations, { merchant_id, code: randomBytes(6).toString('hex') })).code
}

/** The shop that a link refers to, by its invitation code or by its id and time of creation. */
function invitingShop(db: Db, { id, ct }: Call['query']) {
  // The invitation code is tried first. Without a match, id and ct must both equal the shop's
  // values, so a caller that passes no ct can succeed only with a code.
  const invitation = db.invitations.find(({ code }) => code === id)
  return db.merchants.find((shop) =>
    invitation
      ? shop.id === invitation.merchant_id
      : `${shop.id}` === id && `${shop.create_at}` === ct,
  )
}

const entryOf = (db: Db, shop: Merchant, member: Member | null) =>
  db.staff.find((post) => post.merchant_id === shop.id && post.member_id === member?.id)

/** The response for an applicant, without the shop's remark and the rights. */
function applicationAnswer(db: Db, shop: Merchant | undefined, member: Member | null) {
  if (!shop) return { merchant: [] }
  const { remark: _, auth: __, ...model } = entryOf(db, shop, member) ?? blankPost()
  const footer = '提交后由商家审核，审核结果可再次扫码查看'
  return { merchant: { id: shop.id, title: shop.title, subtitle: '诚邀您加入我们', footer }, model }
}

const readPerson = (model: Call['body']) => ({
  name: readName(model.name),
  phone: readMobile(model.phone),
  id_number: text(model.id_number),
  work_phone: text(model.work_phone),
})

/**
 * Returns the number from the list, not the sent value. The ?? matters because 0 is a valid
 * status, which || would refuse.
 */
const oneOf = <T extends number>(sent: unknown, values: T[]) =>
  values.find((value) => `${value}` === text(sent)) ?? refuse('请选择员工类型和审核状态')

/** Reads the rights in a request. Nobody can grant or revoke a right that they do not have. */
function readRights(db: Db, reviewer: Member, post: Staff, { auth: sent, status }: Call['body']) {
  // Hiring somebody grants all the rights in their record, so all of them are checked.
  const before = post.status !== 1 && Number(status) === 1 ? {} : post.auth
  // Only codes listed in rightGroups are kept, so unknown groups and codes in the request are
  // dropped.
  const chosen = Object.entries(rightGroups(db)).map(([group, { list }]) => {
    const wanted = readList(sent?.[group]).map(String)
    const codes = Object.keys(list).filter((code) => {
      const isWanted = wanted.includes(code)
      const isChanged = isWanted !== !!before[group]?.includes(code)
      // Only a difference needs the reviewer's own right. If an employee already holds a right
      // that the reviewer lacks, sending it again passes, but removing it is refused. When hiring,
      // nothing counts as held before, so each wanted right is checked.
      if (isChanged && !worksFor(db, reviewer, post.merchant_id, `${group}.${code}`))
        refuse(`您没有“${list[code]}”的权限，不能分配`, 403)
      return isWanted
    })
    return [group, codes] as const
  })
  return Object.fromEntries(chosen)
}

export const hiringModule: Module = ({ db, get, put, form }) => {
  get(api.staffAuths, (call) => {
    const member = call.me()
    const { id, statusType } = call.query
    // The shop named in the query comes first, then the member's own shop, then the first employer
    // that granted them MANAGE.
    const shopId = Number(id) || member.merchant_id || employersOf(db, member, MANAGE)[0]
    if (!worksFor(db, member, shopId, MANAGE)) return { plans: [] }
    const shop = findOrRefuse(db.merchants, shopId)
    const posts = db.staff.filter(
      (post) => post.merchant_id === shop.id && (!statusType || `${post.status}` === statusType),
    )
    // The filter above made a new array, so reversing it leaves the order of db.staff alone.
    return {
      plans: call.page(posts.reverse()),
      merchant: { id: shop.id, title: shop.title, created_at: shop.create_at },
      authList: rightGroups(db),
      config: { code: invitationCode(db, shop.id) },
    }
  })

  put(api.adminStaffAuthsEdit, (call) => {
    const post = findOrRefuse(db.staff, call.query.id)
    const reviewer = call.worksFor(post.merchant_id, MANAGE)
    // Someone may edit their own post only in the shop that they own; an employee with MANAGE
    // cannot change their own rights or status.
    if (post.member_id === reviewer.id && reviewer.merchant_id !== post.merchant_id)
      refuse('不能审核自己，请联系店主', 403)
    const { model = {} } = call.body
    // Must be read before the assignment below, which overwrites the status. Otherwise, saving a
    // post that had already ended could not be told from ending it now.
    const hadLeft = post.status === 0
    // The whole argument is evaluated first, so readRights still compares with the old status and
    // rights, and a refusal changes nothing.
    Object.assign(post, {
      ...readPerson(model),
      remark: text(model.remark),
      reject_text: text(model.reject_text),
      type: oneOf(model.type, [1, 2, 3]),
      status: oneOf(model.status, [0, 1, 2, 3]),
      is_sign: readFlag(model.is_sign),
      auth: readRights(db, reviewer, post, model),
    })
    if (post.status === 0 && !hadLeft) emit(db, 'staffLeft', post)
  })

  form(api.staffAuthsEdit, {
    get: ({ query, viewer }) => applicationAnswer(db, invitingShop(db, query), viewer),
    post(call) {
      const member = call.me()
      const shop = invitingShop(db, call.query) ?? expiredLink()
      const held = entryOf(db, shop, member)
      // An existing application can be edited only in status 2, so a hired or waiting person
      // cannot overwrite their entry through the link.
      if (held && held.status !== 2) refuse('当前状态下无法编辑，请联系对方', 409)
      const { model = {} } = call.body
      // A signature is required only after the shop has set is_sign on an existing entry, so a
      // first application has none.
      const sign = held?.is_sign ? text(model.sign) || refuse('请先签名') : ''
      const sent = { ...readPerson(model), sign, reject_text: '', status: 3 as const }
      const place = { member_id: member.id, merchant_id: shop.id, create_at: now() }
      // Resubmitting keeps the rights, remark and create_at of the entry; only a new one gets the
      // starting rights.
      if (held) Object.assign(held, sent)
      else add(db.staff, { ...blankPost(), ...place, ...sent, auth: startingRights() })
      return applicationAnswer(db, shop, member)
    },
  })

  get(api.checkOperation, (call) => {
    const member = call.me()
    const code = text(call.query.code)
    const shop = code.startsWith(OPERATION)
      ? invitingShop(db, { id: code.slice(OPERATION.length) })
      : undefined
    // The shop is passed on only if the member has an entry there. Anyone else gets the same empty
    // answer as for an unknown code.
    return applicationAnswer(db, shop && entryOf(db, shop, member) && shop, member)
  })
}
