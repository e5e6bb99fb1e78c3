import { formatMoney } from '@/utils'

/** A line of a record's data. */
export interface Fact {
  label: string
  value: string | number | null | undefined
  /** one letter in place of an icon */
  mark?: string
  /** in the theme's colour */
  accent?: boolean
  /** Uses large text, for a value that another person reads from this screen. */
  large?: boolean
  /** a tap calls this number */
  phone?: string
  /** offers to copy the value */
  copy?: boolean
}

/** A list of facts. Falsy entries are skipped, so `isPaid && { label, value }` works. */
export type Facts = readonly (Fact | false | null | undefined)[]

/** Drops the falsy entries. */
export const kept = (rows: Facts) => rows.filter((row): row is Fact => !!row)

/** Turns a map of labels to values into facts, and skips empty values. */
export const filledFacts = (values: Record<string, string | false | undefined>): Facts =>
  Object.entries(values).map(([label, value]) => !!value && { label, value })

export const money = (label: string, amount: unknown): Fact => ({
  label,
  value: formatMoney(amount),
})
