import type { Merge } from '@/composables'
import { asRecord } from '@/utils'
import { isSameValue, withEdits } from '@/utils/edits'
import { type Contract, PARTIES, type Party, partyFields, TERMS, TEXTS } from './contract'
import { FLAGS, isOpen } from './rules'

// What becomes of a page's edits and of the signatures when a contract changes. Here `fresh` is the
// contract as it is stored now, `opened` the version that the page has read, and `edited` what the page
// shows.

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
  'data.sign.*.value': '',
}

const CHANGED = '合同内容已更新，请重新阅读后再签字提交'
const COMPLETED = '对方已更新合同信息，请核对后再提交'

const differ = (one: Contract, other: Contract, fields: readonly (keyof Contract)[]) =>
  fields.some((field) => !isSameValue(one[field], other[field]))

/**
 * our choice: two reads of an unchanged contract agree in these fields. `updated_at` does not tell,
 * because two changes within one second have the same. Signing dates do not count, because the server
 * sets those of the contract form.
 */
const CONTENT = [...TEXTS.filter((field) => !field.endsWith('_date')), ...FLAGS, 'data'] as const

/**
 * Whether this party's signature on one version is valid for another. The other party's missing name
 * may have been filled in.
 */
function standsFor(signed: Contract, other: Contract, party: Party) {
  const partner = party === 'a' ? 'name_b' : 'name_a'
  return (
    !differ(signed, other, [...TERMS, ...partyFields(party)]) &&
    (!signed[partner] || !differ(signed, other, [partner])) &&
    isSameValue(signed.data?.contractItem, other.data?.contractItem)
  )
}

/**
 * The fields that clear the signatures which the page's edits end. The `writers`, whose page it is,
 * stand by what they submit.
 * our choice: sending an empty signature and date clears the stored ones.
 */
export function withdrawals(
  opened: Contract,
  edited: Contract,
  writers: readonly Party[],
  unlocks: boolean,
) {
  const fields: Partial<Contract> = {}
  for (const party of PARTIES) {
    if (!opened[`sign_${party}`] || writers.includes(party)) continue
    if (standsFor(opened, edited, party)) continue
    fields[`sign_${party}`] = ''
    fields[`sign_${party}_date`] = ''
    // Unlock the part of that party, so that it can sign again, unless the viewer has just locked it.
    if (unlocks && isOpen(edited, party) === isOpen(opened, party)) fields[`status_${party}`] = 1
  }
  return fields
}

/** Whether the edits that were `sent` are stored, although the response was lost. */
export const hasArrived = (fresh: Contract, opened: Contract, sent: Contract) =>
  !differ(fresh, withEdits(fresh, opened, sent), CONTENT)

/**
 * Shows another party's version with the page's edits, and says what has to be read again. A signature
 * that has not been sent yet is kept only if it stands for that version.
 */
export const takeVersion: Merge<Contract> = (fresh, opened, edited, settle) => {
  const merged = withEdits(fresh, opened, edited, (clash) => {
    // Of two signatures the stored one counts, and so does the other side's deletion of a line.
    if (!(clash.field in LABELS)) return clash.theirs
    // The question calls a line by its name, which is only a code here.
    return settle({ ...clash, within: { name: asRecord(clash.within).label } })
  })
  // No response holds the representative's signature.
  const form: Contract = { ...merged, sign_a_i: edited.sign_a_i }
  for (const party of PARTIES) {
    const isClosed = isOpen(edited, party) && !isOpen(form, party)
    if (!isClosed && standsFor(edited, form, party)) continue
    form[`sign_${party}`] = fresh[`sign_${party}`]
    form[`sign_${party}_date`] = fresh[`sign_${party}_date`]
    if (party === 'a') form.sign_a_i = undefined
  }
  if (!differ(form, edited, CONTENT)) return { form }
  const hasLapsed = PARTIES.some((party) => edited[`sign_${party}`] && !form[`sign_${party}`])
  return { form, refusal: hasLapsed ? CHANGED : COMPLETED }
}
