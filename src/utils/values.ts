/**
 * The server is loose with types: a number may arrive as a string, and an empty record as `[]`.
 * These helpers read such values. Ids are compared as strings and prices as numbers.
 */

export type Id = number | string
/** An amount, a count or a code. */
export type Num = number | string

/** Parses the leading integer of a value, or returns 0 if there is none. */
export const int = (value: unknown) => Number.parseInt(String(value), 10) || 0

/** Whether a flag is on, which the server sends as 1 or "1". */
export const isOne = (value: unknown) => int(value) === 1

/** Normalises a flag to the 1 or 0 that the server stores. */
export const toFlag = (value: unknown) => (isOne(value) ? 1 : 0)

/** Returns a copy in which these fields, where present, are normalised to 1 or 0. */
export const withFlags = <T extends object>(record: T, flags: readonly (keyof T)[]): T => ({
  ...record,
  ...Object.fromEntries(
    flags.filter((flag) => flag in record).map((flag) => [flag, toFlag(record[flag])]),
  ),
})

/**
 * A stored record's form starts from this instead of a new record's defaults: a field that the server
 * did not send is unknown, not "public" or "in use".
 */
export const withoutDefaults = <T extends object>(blank: T): T =>
  Object.fromEntries(
    Object.entries(blank).map(([field, value]) => {
      if (Array.isArray(value)) return [field, []]
      return [field, value && typeof value === 'object' ? withoutDefaults(value) : '']
    }),
  ) as T

/** Leaves out the fields that the server sent as null. */
export const withoutNulls = <T extends object>(record: T) =>
  Object.fromEntries(
    Object.entries(record).filter(([, value]) => value !== null && value !== undefined),
  ) as T

export const sameId = (a: unknown, b: unknown) => String(a ?? '') === String(b ?? '')

export const hasId = (ids: readonly unknown[] | undefined, id: unknown) =>
  !!ids?.some((each) => sameId(each, id))

/** Returns a copy of `chosen` with `one` added, or removed if it was already there. */
export const toggledIn = <T>(chosen: readonly T[], one: T): T[] =>
  hasId(chosen, one) ? chosen.filter((each) => !sameId(each, one)) : [...chosen, one]

/** Returns the value if it is an object other than an array, and `{}` otherwise. */
export function asRecord<T = Record<string, unknown>>(value: unknown): T {
  return (value && typeof value === 'object' && !Array.isArray(value) ? value : {}) as T
}

export function asList<T>(value: unknown): T[] {
  return Array.isArray(value) ? value : []
}

/** The rows of a list's response: its `data` itself, or what that holds under one of these names. */
export function rowsOf<T>(data: unknown): T[] {
  const { plans, models, list, data: rows } = asRecord(data)
  return [data, plans, models, list, rows].find(Array.isArray) ?? []
}

/** Makes a deep copy of JSON data. */
export const copyOf = <T>(value: T): T => JSON.parse(JSON.stringify(value ?? null))

/** Whether the server sent no record: `null`, `[]` and `{}` all mean that. */
export const isEmptyRecord = (value: unknown) => !Object.keys(asRecord(value)).length

/** Parses JSON text, or returns `otherwise` if it is invalid or missing. Parsed values pass through. */
export function readJson<T>(text: unknown, otherwise: T): T {
  if (typeof text !== 'string') return (text as T) ?? otherwise
  try {
    return (JSON.parse(text) as T) ?? otherwise
  } catch {
    return otherwise
  }
}

/**
 * Whether a feature is visible. The server's switches hide: 1 means hidden. Pages differ in what a
 * missing switch means, so the caller says.
 */
export function featureShown(switches: unknown, key: string, missing: 'show' | 'hide' = 'show') {
  const value = asRecord(switches)[key]
  if (value === undefined || value === null || value === '') return missing === 'show'
  return int(value) === 0
}

/** Whether the input is a non-negative amount with at most two decimals. */
export const isAmount = (typed: unknown) => /^\d+(\.\d{0,2})?$/.test(String(typed).trim())

/**
 * Removes the error that calculating with fractions leaves, so that 0.1 + 0.2 is 0.3. Call it before
 * rounding and before a result is shown or sent.
 */
export const withoutFloatError = (result: unknown) => Number((Number(result) || 0).toFixed(6))

/** Converts yuan to cents, in which amounts are added. Half a cent is rounded up. */
export const toCents = (amount: unknown) =>
  Math.round(withoutFloatError((Number(amount) || 0) * 100))
export const fromCents = (cents: number) => (cents / 100).toFixed(2)
