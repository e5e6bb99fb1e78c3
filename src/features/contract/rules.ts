import type { Status } from '@/components/status-tag/status'
import { copyOf, int, isOne, type Num, toFlag, withEdits } from '@/utils'
import {
  blankContract,
  type Contract,
  differ,
  isOtherDeal,
  PARTIES,
  type Party,
  partyFields,
  type SignEntry,
  TEXTS,
} from './contract'

/** What the reader of a sheet may do on it; what is left out, they may not. */
export interface SheetRights {
  /** change the amounts and what is to be done */
  service?: boolean
  /** write the contract's text */
  terms?: boolean
  /** fill a party's rows */
  fill?: Partial<Record<Party, boolean>>
  /** whose panels invite a tap */
  sign?: Party[]
  /** open and close the parties' sides */
  switches?: boolean
}

/** Who the viewer of a member's contract is: each 1 for its owner, party A and party B. */
export interface Viewer {
  /** why the viewer sees nothing */
  error?: string
  /** heads the refusal of a signature */
  text?: string
  member_id?: Num
  member_a_id?: Num
  member_b_id?: Num
}

export const isOpen = (contract: Contract, party: Party) => isOne(contract[`status_${party}`])

export const FLAGS = ['status', 'status_a', 'status_b'] as const

/** The three flags as 1 or 0, however the server wrote them. */
export const flagsOf = ({ status, status_a, status_b }: Partial<Contract>) => ({
  status: toFlag(status),
  status_a: toFlag(status_a),
  status_b: toFlag(status_b),
})

/** A copy for the page, in which every text field exists. */
export const readContract = (sent: Partial<Contract>): Contract => ({
  ...blankContract(),
  ...copyOf(sent),
  ...flagsOf(sent),
})

/**
 * our choice: an unchanged contract always reads the same. Its content is compared, since two changes
 * within one second have the same `updated_at`.
 */
export const isSameContract = (one: Contract, other: Contract) =>
  !differ(one, other, TEXTS) &&
  JSON.stringify([flagsOf(one), one.data]) === JSON.stringify([flagsOf(other), other.data])

/** The contract form sends no signing dates, so the stored ones may differ from the page's. */
const undated = (contract: Contract) => ({ ...contract, sign_a_date: '', sign_b_date: '' })

/** A save whose response was lost may have been stored. That is no change by the other side. */
export const isOwnSave = (fresh: Contract, sent: Contract) =>
  isSameContract(undated(fresh), undated(sent))

/** What the page holds once its own save, made from `saved`, has been found stored. */
export function afterOwnSave(fresh: Contract, saved: Contract, typed: Contract): Contract {
  const next = { ...withEdits(copyOf(fresh), saved, typed), sign_a_i: typed.sign_a_i }
  // Signing again on the same day does not edit the date, which the save may have cleared.
  for (const party of PARTIES)
    if (next[`sign_${party}`]) next[`sign_${party}_date`] ||= typed[`sign_${party}_date`]
  return next
}

/**
 * The parties whose stored signature no longer counts once `typed` is saved: the terms or their
 * partner have changed, or somebody else has rewritten their details.
 */
export const endedSignatures = (stored: Contract, typed: Contract, writers: readonly Party[]) =>
  PARTIES.filter((party) => {
    const signature = stored[`sign_${party}`]
    if (!signature || signature !== typed[`sign_${party}`]) return false
    const isRewritten = !writers.includes(party) && differ(stored, typed, partyFields(party))
    return isRewritten || isOtherDeal(stored, typed, party)
  })

export const partiesOf = (viewer: Viewer) =>
  PARTIES.filter((party) => viewer[`member_${party}_id`] === 1)

export const maySign = (contract: Contract, viewer: Viewer, party: Party) =>
  isOpen(contract, party) && partiesOf(viewer).includes(party)

export function memberRights(contract: Contract, viewer: Viewer): SheetRights {
  const isOwner = viewer.member_id === 1
  const fills = (party: Party) =>
    maySign(contract, viewer, party) || (isOwner && isOpen(contract, party))
  const rules = isOwner && isOne(contract.status)
  return {
    service: fills('b'),
    terms: rules,
    switches: rules,
    fill: { a: fills('a'), b: fills('b') },
    sign: ['a', 'b'],
  }
}

export const maySubmit = ({ status, status_a, status_b }: Contract, viewer: Viewer) =>
  Number(viewer.member_id) + Number(viewer.member_a_id) + Number(viewer.member_b_id) > 0 &&
  [status, status_a, status_b].some(isOne)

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
 * Lays what was typed here since `base` over the version that somebody else has saved. A signature
 * that is not sent yet is kept only if what it was given for is unchanged.
 */
export function carryOver(typed: Contract, base: Contract, fresh: Contract): Contract {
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

export function templateStatus({ status, merchant_id }: Contract): Status {
  if (!isOne(status)) return { text: '已禁用', tone: 'off' }
  return { text: int(merchant_id) > 0 ? '使用中' : '系统模板', tone: 'active' }
}
