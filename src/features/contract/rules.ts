import type { Status } from '@/components/status-tag/status'
import { copyOf, int, isOne, type Num, toFlag } from '@/utils'
import {
  blankContract,
  type Contract,
  differ,
  isOtherDeal,
  PARTIES,
  type Party,
  partyFields,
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

/** A copy whose flags are 1 or 0, however the server wrote them. */
export function readContract(sent: Partial<Contract>): Contract {
  const contract = { ...blankContract(), ...copyOf(sent) }
  for (const flag of ['status', 'status_a', 'status_b'] as const)
    contract[flag] = toFlag(contract[flag])
  return contract
}

export const maySign = (contract: Contract, viewer: Viewer, party: Party) =>
  isOpen(contract, party) && viewer[`member_${party}_id`] === 1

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

/** Whether a signature that this party gave to the one state also stands for the other. */
const standsFor = (signed: Contract, other: Contract, party: Party) =>
  isOpen(other, party) &&
  !isOtherDeal(signed, other, party) &&
  !differ(signed, other, partyFields(party))

/**
 * The contract as somebody else has changed it, with what was typed here since `base` laid over it.
 * A signature comes along only where what it was given to still stands, as when the other side has
 * merely signed, too.
 */
export function carryOver(typed: Contract, base: Contract, fresh: Contract): Contract {
  const lapsed = PARTIES.filter(
    (party) => !standsFor(base, fresh, party) || fresh[`sign_${party}`] !== base[`sign_${party}`],
  )
  const changes = Object.entries(typed).filter(
    ([name, value]) =>
      !lapsed.some((party) => name.startsWith(`sign_${party}`)) &&
      JSON.stringify(value) !== JSON.stringify(base[name as keyof Contract]),
  )
  return { ...copyOf(fresh), ...Object.fromEntries(changes) }
}

export function templateStatus({ status, merchant_id }: Contract): Status {
  if (!isOne(status)) return { text: '已禁用', tone: 'off' }
  return { text: int(merchant_id) > 0 ? '使用中' : '系统模板', tone: 'active' }
}
