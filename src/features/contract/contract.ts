import type { Num } from '@/utils/values'

/** A is the customer, and B the service provider. */
export const PARTIES = ['a', 'b'] as const
export type Party = (typeof PARTIES)[number]

/** The terms that both parties sign. */
export const TERMS = [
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
