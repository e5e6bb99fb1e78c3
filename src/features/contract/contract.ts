import type { Num } from '@/utils/values'

/** A is the customer, and B the service provider. */
export const PARTIES = ['a', 'b'] as const
export type Party = (typeof PARTIES)[number]

/** The terms that both parties sign. If one of them changes, the signatures are no longer valid. */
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

/** The fields with a party's details. */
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

/** A field of the contract's own form, or the place for a signature in it. */
export interface SignEntry {
  name: string
  user: Party
  isinput?: Num | boolean
  label?: string
  value?: string
}

/**
 * The contract for an order, a member's own contract, or a template, in which most fields are
 * empty.
 */
export interface Contract extends Record<TextField, string> {
  id: number
  /** for a template: 0 means that it belongs to the platform */
  merchant_id?: Num
  /** 1: active */
  status: Num
  /** 1: this party's part can be edited and signed */
  status_a: Num
  status_b: Num
  /** the version */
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

/** A total counts as equal with or without decimals. */
const meaningOf = (contract: Contract, name: TextField) =>
  (name === 'money' && Number(contract.money)) || String(contract[name] ?? '')

/** Whether two versions of a contract differ in one of these fields. */
export const differ = (one: Contract, other: Contract, fields: readonly TextField[]) =>
  fields.some((name) => meaningOf(one, name) !== meaningOf(other, name))

const sectionsOf = ({ data }: Contract) => JSON.stringify(data?.contractItem ?? [])

/**
 * Whether the terms, a section or the other party have changed since this party signed. Filling in
 * the other party's missing name does not count as a change.
 */
export function isOtherDeal(signed: Contract, later: Contract, party: Party) {
  const partner = party === 'a' ? 'name_b' : 'name_a'
  return (
    sectionsOf(signed) !== sectionsOf(later) ||
    differ(signed, later, signed[partner] ? [...TERMS, partner] : TERMS)
  )
}
