import type { Num } from '@/utils/values'

/** A is the customer, B the side that serves. */
export const PARTIES = ['a', 'b'] as const
export type Party = (typeof PARTIES)[number]

/** What both parties sign: once one of these changes, their signatures no longer count. */
const TERMS = [
  'date',
  'ampms',
  'pre_money',
  'money',
  'money_text',
  'location_name',
  'floor',
  'table',
  'remark',
  'content',
] as const

/** Who a party is. */
export const partyFields = <P extends Party>(party: P) =>
  [`name_${party}`, `name_${party}_agent`, `name_${party}_phone`, `name_${party}_address`] as const

export const TEXTS = [
  'title',
  'order_sn',
  'pre_money_text',
  ...TERMS,
  ...partyFields('a'),
  ...partyFields('b'),
  'sign_a',
  'sign_a_date',
  'sign_b',
  'sign_b_date',
] as const
export type TextField = (typeof TEXTS)[number]

/** A line of the contract's own form, or the place of a signature in it. */
export interface SignEntry {
  name: string
  user: Party
  isinput?: Num | boolean
  label?: string
  value?: string
}

/** The contract of an order, a member's own, or a template, which leaves most of it empty. */
export interface Contract extends Record<TextField, string> {
  id: number
  /** of a template: 0 for the system's */
  merchant_id?: Num
  /** 1: in force */
  status: Num
  /** 1: this party's side is open to be filled and signed */
  status_a: Num
  status_b: Num
  /** its version */
  updated_at: Num
  /** The signature of party A's representative. The server takes it, but never sends it back. */
  sign_a_i?: string
  data?: { contractItem?: { title: string }[]; sign?: SignEntry[] }
}

export const blankContract = (): Contract => ({
  ...(Object.fromEntries(TEXTS.map((name) => [name, ''])) as Record<TextField, string>),
  id: 0,
  status: 0,
  status_a: 0,
  status_b: 0,
  updated_at: 0,
})

/** A total is the same with or without its decimals. */
const meaningOf = (contract: Contract, name: TextField) =>
  (name === 'money' && Number(contract.money)) || String(contract[name] ?? '')

/** Whether two states of a contract differ in one of these fields. */
export const differ = (one: Contract, other: Contract, fields: readonly TextField[]) =>
  fields.some((name) => meaningOf(one, name) !== meaningOf(other, name))

const sectionsOf = ({ data }: Contract) => JSON.stringify(data?.contractItem ?? [])

/**
 * Whether the terms, a section or this party's partner have changed since it signed. Filling in a
 * partner's name that was blank is no change.
 */
export function isOtherDeal(signed: Contract, later: Contract, party: Party) {
  const partner = party === 'a' ? 'name_b' : 'name_a'
  return (
    sectionsOf(signed) !== sectionsOf(later) ||
    differ(signed, later, signed[partner] ? [...TERMS, partner] : TERMS)
  )
}
