/**
 * Values from the server arrive as texts, numbers or empty lists. Ids are compared as text,
 * prices as numbers.
 */

export type Id = number | string
/** An amount, a count or a code. */
export type Num = number | string

/** The whole number that `value` begins with; 0 for none. */
export const int = (value: unknown) => Number.parseInt(String(value), 10) || 0

/** A flag that is on for 1, as number or text. */
export const isOne = (value: unknown) => int(value) === 1

/** The same as the server keeps it. */
export const toFlag = (value: unknown) => (isOne(value) ? 1 : 0)

/** The record with those of these fields that it has as 1 or 0. */
export const withFlags = <T extends object>(record: T, flags: readonly (keyof T)[]): T => ({
  ...record,
  ...Object.fromEntries(
    flags.filter((flag) => flag in record).map((flag) => [flag, toFlag(record[flag])]),
  ),
})

export const sameId = (a: unknown, b: unknown) => String(a ?? '') === String(b ?? '')

export const hasId = (ids: readonly unknown[] | undefined, id: unknown) =>
  !!ids?.some((each) => sameId(each, id))

/** The choices with one more, or without it where it was among them. */
export const toggledIn = <T>(chosen: readonly T[], one: T): T[] =>
  hasId(chosen, one) ? chosen.filter((each) => !sameId(each, one)) : [...chosen, one]

/** The record, or an empty one for what is none. */
export function asRecord<T = Record<string, unknown>>(value: unknown): T {
  return (value && typeof value === 'object' && !Array.isArray(value) ? value : {}) as T
}

export function asList<T>(value: unknown): T[] {
  return Array.isArray(value) ? value : []
}

/** A copy of plain data that shares nothing with it. */
export const copyOf = <T>(value: T): T => JSON.parse(JSON.stringify(value ?? null))

/** Whether the server sent no record: `null`, `[]` and `{}` all mean that. */
export const isEmptyRecord = (value: unknown) => !Object.keys(asRecord(value)).length

/** A text field turns a number into a text and null into '' as soon as it is drawn. That is no edit. */
const asTyped = (value: unknown) =>
  value && typeof value === 'object' ? JSON.stringify(value) : String(value ?? '')

/**
 * The body that saves a stored record: the record as it `came`, plus the fields that differ between
 * the form as it was `opened` and as it is now. The server replaces a record with what it is sent, so
 * a default that only filled a gap in the form must not reach it.
 */
export function withEdits<Came extends object, Form extends object>(
  came: Came,
  opened: Form,
  edited: Form,
): Came & Partial<Form> {
  const fields = Object.keys({ ...opened, ...edited }) as (keyof Form)[]
  const edits = fields
    .filter((field) => asTyped(edited[field]) !== asTyped(opened[field]))
    .map((field) => [field, edited[field]])
  return { ...came, ...Object.fromEntries(edits) }
}

/** Reads JSON that may be broken or missing. */
export function readJson<T>(text: unknown, otherwise: T): T {
  if (typeof text !== 'string') return (text as T) ?? otherwise
  try {
    return (JSON.parse(text) as T) ?? otherwise
  } catch {
    return otherwise
  }
}

/**
 * Whether the server's switch for a feature lets it show: 1 hides it. What a missing switch means
 * differs from page to page.
 */
export function featureShown(switches: unknown, key: string, missing: 'show' | 'hide' = 'show') {
  const value = asRecord(switches)[key]
  if (value === undefined || value === null || value === '') return missing === 'show'
  return int(value) === 0
}

/** Whether what was typed is an amount: not negative, and with no more than two decimals. */
export const isAmount = (typed: unknown) => /^\d+(\.\d{0,2})?$/.test(String(typed).trim())

/** Amounts are added in cents, so that 0.1 three times is 0.3. */
export const toCents = (amount: unknown) => Math.round((Number(amount) || 0) * 100)
export const fromCents = (cents: number) => (cents / 100).toFixed(2)
