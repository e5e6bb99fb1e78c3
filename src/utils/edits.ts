import { asList, asRecord, copyOf, isEmptyRecord } from './values'

/** A field that was changed in the form and by somebody else. */
export interface Clash {
  /** The field's name. A nested one has its parents' names before it, joined by dots. */
  field: string
  /** The nested record or line that the field belongs to. */
  within?: unknown
  mine: unknown
  theirs: unknown
}

/** Returns the value that a field gets which both sides have changed. */
export type Settle = (clash: Clash) => unknown
const keepMine: Settle = ({ mine }) => mine

type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields =>
  !!value && typeof value === 'object' && !Array.isArray(value)

const isText = (value: unknown) => !value || typeof value !== 'object'

/**
 * A text field turns a number into a string and null into '' when it mounts, and a form splits a list
 * that the server sends as "0,2". That is not an edit.
 */
function asTyped(value: unknown) {
  if (Array.isArray(value) && value.every(isText)) return value.join()
  return isText(value) ? String(value ?? '') : JSON.stringify(value)
}
const isSame = (one: unknown, other: unknown) => asTyped(one) === asTyped(other)

/** The server may return "5000" as "5000.00". Nobody has changed that. */
const withoutZeros = (value: unknown) =>
  asTyped(value).replace(/^(-?\d+)(?:\.0*|(\.\d*[1-9])0*)$/, '$1$2')
const isEqual = (one: unknown, other: unknown) => withoutZeros(one) === withoutZeros(other)

const idOf = (line: unknown) => asTyped(asRecord(line).id)
const haveIds = (lines: unknown[]) => lines.every((line) => isRecord(line) && idOf(line))

/** Removes one occurrence of each of `some` from a copy of `all`. */
function without(all: unknown[], some: unknown[]) {
  const left = [...all]
  for (const one of some) {
    const at = left.findIndex((each) => isSame(each, one))
    if (at >= 0) left.splice(at, 1)
  }
  return left
}

/**
 * For records without ids, such as a hall's tables: returns the edited version of one that was changed
 * in its place. It must stay there, because bookings name their tables by position.
 */
function changedIn(opened: unknown[], edited: unknown[]) {
  const has = (all: unknown[], one: unknown) => all.some((each) => isSame(each, one))
  return (record: unknown) => {
    const next = edited[opened.findIndex((each) => isSame(each, record))]
    const isChanged = isRecord(record) && next && !has(edited, record) && !has(opened, next)
    return isChanged ? next : record
  }
}

/** Pictures, tables: what was added and removed in the form is added and removed in the stored list. */
function mergeElements(came: unknown[], before: unknown[], edited: unknown[]) {
  const [stored, opened] = [came, before].map((list) => list.map(changedIn(before, edited)))
  const added = without(edited, opened)
  const removed = without(opened, edited)
  const isReordered = !added.length && !removed.length
  const theirs = without(stored, opened)
  if (isReordered) return [...without(edited, without(opened, stored)), ...theirs]
  return [...without(stored, removed), ...without(added, theirs)]
}

/** Lines with ids are merged one by one. New lines have no id yet. */
function mergeLines(
  stored: unknown[],
  opened: unknown[],
  edited: unknown[],
  settle: Settle,
  field: string,
) {
  const lineIn = (lines: unknown[], line: unknown) =>
    idOf(line) ? lines.find((each) => idOf(each) === idOf(line)) : undefined
  const merged = edited.map((line) => {
    const before = lineIn(opened, line)
    const now = lineIn(stored, line)
    const name = `${field}.${idOf(line)}`
    if (now) return mergeValue(now, before, line, settle, name)
    // Either the line is new, or somebody else has deleted it.
    if (!before) return line
    return isSame(before, line) ? undefined : settle({ field: name, mine: line, theirs: undefined })
  })
  const left = stored.map((line) => {
    if (lineIn(edited, line)) return undefined
    const before = lineIn(opened, line)
    if (!before) return line
    const name = `${field}.${idOf(line)}`
    return isSame(before, line) ? undefined : settle({ field: name, mine: undefined, theirs: line })
  })
  return [...merged, ...left].filter((line) => line !== undefined)
}

/** Whether a value is merged field by field. The server sends an empty record as `[]` or null. */
function isNested(stored: unknown, opened: unknown, edited: unknown) {
  if (!isRecord(edited)) return false
  // Without an opened record, both sides have added one.
  if (isRecord(stored)) return isRecord(opened) || opened === undefined
  const isDeleted = !isEmptyRecord(opened) && (stored ?? null) === null
  return isRecord(opened) && !isDeleted && !asList(stored).length
}

function mergeValue(
  stored: unknown,
  opened: unknown,
  edited: unknown,
  settle: Settle,
  field: string,
): unknown {
  if (isNested(stored, opened, edited)) {
    const settleIn: Settle = (clash) => settle({ within: edited, ...clash })
    return merge(asRecord(stored), asRecord(opened), asRecord(edited), settleIn, `${field}.`)
  }
  if (isSame(stored, opened)) return edited
  if (Array.isArray(stored) && Array.isArray(opened) && Array.isArray(edited)) {
    const haveLines = [...stored, ...opened].length && haveIds([...stored, ...opened])
    if (haveLines) return mergeLines(stored, opened, edited, settle, field)
    return mergeElements(stored, opened, edited)
  }
  if (isEqual(stored, opened) || isEqual(stored, edited)) return edited
  return settle({ field, mine: edited, theirs: stored })
}

/** The region picker writes this text into the form as soon as it has loaded. That is not an edit. */
const REGION_TEXT = 'pca_string'

/**
 * Names the unit that a field belongs to. Fields of one unit are never mixed from two versions of a
 * record.
 */
export type UnitOf = (field: string) => string

/** A region's ids belong together, as do a value, its upper limit and its text. */
export const unitOf: UnitOf = (field) =>
  field.replace(/(province|city|area)_id$|^pca_string$/, 'region').replace(/_(max|text)$/, '')

function merge(
  stored: Fields,
  opened: Fields,
  edited: Fields,
  settle: Settle,
  parents = '',
  unit = unitOf,
) {
  const merged = { ...stored }
  const isEdited = (field: string) => !isSame(edited[field], opened[field])
  const isOutdated = (field: string) => field in stored && !isSame(stored[field], opened[field])
  const isClash = (field: string) =>
    isOutdated(field) &&
    !isEqual(stored[field], opened[field]) &&
    !isEqual(stored[field], edited[field])
  const units = new Map<string, string[]>()
  for (const field of Object.keys({ ...opened, ...edited }))
    if (isEdited(field) || isOutdated(field))
      units.set(unit(field), [...(units.get(unit(field)) ?? []), field])
  for (const fields of units.values()) {
    if (!fields.some((field) => field !== REGION_TEXT && isEdited(field))) continue
    const isWhole = fields.length > 1 && fields.some(isClash)
    for (const field of fields) {
      const [theirs, before, mine] = [stored[field], opened[field], edited[field]]
      const name = parents + field
      if (!isWhole) merged[field] = mergeValue(theirs, before, mine, settle, name)
      else if (!isEqual(theirs, mine)) merged[field] = settle({ field: name, mine, theirs })
    }
  }
  return merged
}

/**
 * Merges a stored record with a form: the record as it is `stored`, plus what differs
 * between the form as it was `opened` and as it is now. Nested records are merged by field, lists by
 * line or element. `settle` decides about a field that both sides have changed; otherwise the form wins.
 *
 * The result is also the request body, because the server replaces a record with what it is sent: a
 * default that only filled a gap in the form must not reach it.
 */
export function withEdits<Stored extends object, Form extends object>(
  stored: Stored,
  opened: Form,
  edited: Form,
  settle = keepMine,
  unit = unitOf,
): Stored & Partial<Form> {
  return merge(stored as Fields, opened as Fields, edited as Fields, settle, '', unit) as Stored &
    Partial<Form>
}

/** Changes the form in place where `next` differs, so that its fields keep their state. */
export function follow<T extends object>(form: T, next: T) {
  const [to, from] = [form as Fields, next as Fields]
  for (const field of Object.keys({ ...to, ...from }))
    if (!isSame(to[field], from[field])) to[field] = copyOf(from[field])
}
