import type { Status } from '@/components/status-tag/status'
import { copyOf, int, isOne, type Num, withFlags } from '@/utils'
import { blankContract, type Contract, PARTIES, type Party, TEXTS } from './contract'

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

/** A copy for the page, in which every text field holds a text. An amount may come as a number. */
export function readContract(sent: Partial<Contract>): Contract {
  const texts = Object.fromEntries(TEXTS.map((name) => [name, String(sent[name] ?? '')]))
  return withFlags({ ...blankContract(), ...copyOf(sent), ...texts }, FLAGS)
}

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

export function templateStatus({ status, merchant_id }: Contract): Status {
  if (!isOne(status)) return { text: '已禁用', tone: 'off' }
  return { text: int(merchant_id) > 0 ? '使用中' : '系统模板', tone: 'active' }
}
