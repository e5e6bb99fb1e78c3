import { formatMoney } from '@/utils'

/** A line of a record's data. */
export interface Fact {
  label: string
  value: string | number | null | undefined
  /** one letter in place of an icon */
  mark?: string
  /** in the theme's colour */
  accent?: boolean
  /** large: somebody else reads it from this screen */
  large?: boolean
  /** a tap calls this number */
  phone?: string
  /** offers to copy the value */
  copy?: boolean
}

/** Lines, some of which may not apply: `isPaid && { label, value }`. */
export type Facts = readonly (Fact | false | null | undefined)[]

/** What is left of the lines that apply. */
export const kept = (rows: Facts) => rows.filter((row): row is Fact => !!row)

/** The lines that have a value, from the values by their labels. */
export const filledFacts = (values: Record<string, string | false | undefined>): Facts =>
  Object.entries(values).map(([label, value]) => !!value && { label, value })

export const money = (label: string, amount: unknown): Fact => ({
  label,
  value: formatMoney(amount),
})
