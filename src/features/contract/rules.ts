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

/** What the viewer may do with a contract. Missing rights are not granted. */
export interface SheetRights {
  /** edit the amounts and the service */
  service?: boolean
  /** edit the contract's text */
  terms?: boolean
  /** edit the details of these parties */
  fill?: Partial<Record<Party, boolean>>
  /** the parties whose signature panels can be tapped */
  sign?: Party[]
  /** allow or stop editing by each party */
  switches?: boolean
}

/** The viewer's roles in a member's contract. They are 1 for the owner, party A and party B. */
export interface Viewer {
  /** the reason why the viewer cannot see the contract */
  error?: string
  /** the title of the message when a signature is refused */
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

/** A copy for the page, with all text fields filled in. */
export const readContract = (sent: Partial<Contract>): Contract => ({
  ...blankContract(),
  ...copyOf(sent),
  ...flagsOf(sent),
})

/**
 * our choice: an unchanged contract always has the same content. Versions are compared by content,
 * because two changes within one second have the same `updated_at`.
 */
export const isSameContract = (one: Contract, other: Contract) =>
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
 * Applies the edits made since `base` to the version that somebody else has saved. A signature that
 * has not been sent yet is kept only if what it refers to is unchanged.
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
