/*
 * Carries a verification from submission to decision. handIn checks the body against its category
 * and stores it in state 0; reviewProof then moves it to 1 or -1. A rejected row is overwritten on
 * resubmission instead of joined by a second one, so proofOf can take the first match for a member
 * and category.
 */
import { add, type Call, findOrRefuse, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import { notify } from '../members/rules'
import type { Member } from '../members/samples'
import { address, regionIn } from '../regions/rules'
import { type Category, categories, identity, type Verification } from './samples'

export const proofOf = (db: Db, member: Member, mode: string) =>
  db.verifications.find((each) => each.member_id === member.id && each.mode === mode)

export const isVerified = (db: Db, member: Member) => proofOf(db, member, identity)?.state === 1

/** Reads only the fields that belong to the category. */
function readValues({ column }: Category, body: Call['body']): Verification['values'] {
  const { province, city, area, ...ids } = address(regionIn(body.options?.address ?? {}))
  const detail = [province, city, area].filter(Boolean).join(', ')
  // The form sends sex and the address inside options. They are lifted to the top level here so
  // that the loop below can check them like the other columns.
  const sent: Record<string, unknown> = { ...body, sex: body.options?.sex, area: detail }
  const given = Object.entries(column).map(([key, { label, required }]) => [
    key,
    text(sent[key]) || (required ? refuse(`${label}不能为空！`) : ''),
  ])
  // Both are taken out again, because they are stored under options.
  const { sex, area: _, ...values } = Object.fromEntries(given)
  return { ...values, options: { sex, address: { ...ids, detail }, agree: body.options?.agree } }
}

export function handIn(db: Db, member: Member, mode: string, body: Call['body']) {
  const values = readValues(categories.get(mode) ?? refuse('认证类目不存在', 404), body)
  if (mode === identity && !/^\d{17}[\dX]$/i.test(values.value ?? '')) refuse('身份证号格式不正确')
  const before = proofOf(db, member, mode)
  // Only a rejected entry may be replaced; one in review or accepted is refused.
  if (before && before.state >= 0)
    refuse(before.state ? '已通过认证' : '正在审核中，请勿重复提交', 409)
  const proof = {
    member_id: member.id,
    mode,
    state: 0 as const,
    reason: '',
    values,
    created_at: now(),
  }
  // The new data has no id, so a resubmitted row keeps its old one while its state, reason and
  // time start afresh.
  if (before) Object.assign(before, proof)
  else add(db.verifications, proof)
}

/** Accepts a verification, or rejects it if a reason is given. */
export function reviewProof(db: Db, id: unknown, reason = '') {
  const proof = findOrRefuse(db.verifications, id, '认证不存在')
  // A decision is final: a second one would notify the member again.
  if (proof.state !== 0) refuse('该认证已处理', 409)
  proof.reason = text(reason)
  proof.state = proof.reason ? -1 : 1
  const title = `${categories.get(proof.mode)?.title}${proof.reason ? '未通过' : '已通过'}`
  notify(db, proof.member_id, { title, content: proof.reason || '感谢您的配合。' })
  // Only an accepted identity goes on to mark profiles, and a member may have one in either table.
  if (proof.mode !== identity || proof.reason) return
  for (const profile of [...db.persons, ...db.matchmakers])
    if (profile.member_id === proof.member_id) profile.name_certified = 1
}
