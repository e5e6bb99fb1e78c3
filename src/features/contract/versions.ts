import type { Merge } from '@/composables'
import { copyOf, withEdits } from '@/utils'
import type { Settle } from '@/utils/edits'
import {
  type Contract,
  differ,
  isOtherDeal,
  PARTIES,
  type Party,
  partyFields,
  type SignEntry,
  TEXTS,
} from './contract'
import { flagsOf, isOpen } from './rules'

// What becomes of a page's edits and signatures when the contract is changed by another party, and of
// the stored signatures when the page changes what they stand for.

export const LABELS = {
  date: '服务日期',
  ampms: '服务时段',
  money: '总款',
  money_text: '大写',
  location_name: '服务地点',
  floor: '楼层',
  table: '桌数',
  remark: '附加信息',
  content: '合同内容',
  name_a: '甲方',
  name_a_agent: '甲方代表',
  name_a_phone: '甲方电话',
  name_a_address: '甲方地址',
  name_b: '乙方',
  name_b_agent: '乙方代表',
  name_b_phone: '乙方电话',
  name_b_address: '乙方地址',
}

const CHANGED = '合同内容已更新，请重新阅读后再签字提交'
const COMPLETED = '对方已更新合同信息，请核对后再提交'

/**
 * our choice: an unchanged contract always has the same content. Versions are compared by content,
 * because two changes within one second have the same `updated_at`.
 */
const isSameContract = (one: Contract, other: Contract) =>
  !differ(one, other, TEXTS) &&
  JSON.stringify([flagsOf(one), one.data]) === JSON.stringify([flagsOf(other), other.data])

/** The contract form sends no signing dates, so the stored ones may differ from the page's. */
const undated = (contract: Contract) => ({ ...contract, sign_a_date: '', sign_b_date: '' })

/** A save whose response was lost may have been stored. That is no change by the other side. */
export const isOwnSave = (fresh: Contract, sent: Contract) =>
  isSameContract(undated(fresh), undated(sent))

/** The page's version after its own save, made from `saved`, turned out to be stored. */
export function afterOwnSave(fresh: Contract, saved: Contract, typed: Contract): Contract {
  const next = { ...withEdits(copyOf(fresh), saved, typed), sign_a_i: typed.sign_a_i }
  // Signing again on the same day does not change the date, but the save may have cleared it.
  for (const party of PARTIES)
    if (next[`sign_${party}`]) next[`sign_${party}_date`] ||= typed[`sign_${party}_date`]
  return next
}

/**
 * The parties whose stored signature becomes invalid when `typed` is saved, because the terms or
 * the other party have changed, or somebody else has edited this party's details.
 */
export const endedSignatures = (stored: Contract, typed: Contract, writers: readonly Party[]) =>
  PARTIES.filter((party) => {
    const signature = stored[`sign_${party}`]
    if (!signature || signature !== typed[`sign_${party}`]) return false
    const isRewritten = !writers.includes(party) && differ(stored, typed, partyFields(party))
    return isRewritten || isOtherDeal(stored, typed, party)
  })

/** Whether this party's signature on the version `signed` is still valid for `other`. */
const standsFor = (signed: Contract, other: Contract, party: Party) =>
  isOpen(other, party) &&
  !isOtherDeal(signed, other, party) &&
  !differ(signed, other, partyFields(party))

/** The form's lines as the other side has left them, with what was typed into them here. */
function linesOver(typed: Contract, base: Contract, fresh: Contract): Contract['data'] {
  const valueIn = ({ data }: Contract, { user, name, label }: SignEntry) =>
    data?.sign?.find((each) => each.user === user && each.name === name && each.label === label)
      ?.value
  const sign = fresh.data?.sign?.map((line) => {
    const value = valueIn(typed, line)
    return value === valueIn(base, line) ? line : { ...line, value }
  })
  return fresh.data && copyOf({ ...fresh.data, ...(sign && { sign }) })
}

/**
 * Applies the edits made since `base` to the version that somebody else has saved. A signature that
 * has not been sent yet is kept only if what it refers to is unchanged.
 */
function carryOver(typed: Contract, base: Contract, fresh: Contract): Contract {
  const lapsed = PARTIES.filter(
    (party) => !standsFor(base, fresh, party) || fresh[`sign_${party}`] !== base[`sign_${party}`],
  )
  const changes = Object.entries(typed).filter(
    ([name, value]) =>
      name !== 'data' &&
      !lapsed.some((party) => name.startsWith(`sign_${party}`)) &&
      JSON.stringify(value) !== JSON.stringify(base[name as keyof Contract]),
  )
  const data = linesOver(typed, base, fresh)
  return { ...copyOf(fresh), ...Object.fromEntries(changes), ...(data && { data }) }
}

/** Settles what both sides have written. Signatures are no such clash: one of them has lapsed. */
function settled(fresh: Contract, opened: Contract, typed: Contract, settle: Settle) {
  const fields: Record<string, unknown> = {}
  withEdits(fresh, opened, typed, (clash) => {
    if (clash.field in LABELS) fields[clash.field] = settle(clash)
    return clash.mine
  })
  return fields
}

/** Shows another party's version with the page's edits, and says what has to be read again. */
export const takeVersion: Merge<Contract> = (fresh, opened, typed, settle) => {
  if (isSameContract(opened, fresh)) return { form: { ...typed, updated_at: fresh.updated_at } }
  const next = carryOver(typed, opened, fresh)
  const needsReading = (party: Party) =>
    isOtherDeal(opened, fresh, party) || (typed[`sign_${party}`] && !next[`sign_${party}`])
  const refusal = PARTIES.some(needsReading) ? CHANGED : COMPLETED
  return { form: { ...next, ...settled(fresh, opened, typed, settle) }, refusal }
}

/**
 * The fields that clear the signatures which these parties lose by the page's edits.
 * our choice: sending an empty signature and date clears the stored ones.
 */
export function withdrawals(ended: Party[], opened: Contract, typed: Contract, unlocks: boolean) {
  const fields: Partial<Contract> = {}
  for (const party of ended) {
    fields[`sign_${party}`] = ''
    fields[`sign_${party}_date`] = ''
    // Unlock the part of that party, so that it can sign again, unless the viewer has just locked it.
    if (unlocks && isOpen(typed, party) === isOpen(opened, party)) fields[`status_${party}`] = 1
  }
  return fields
}
