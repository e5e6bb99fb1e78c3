import { asList, asRecord, copyOf } from './values'

/** A field that was changed in the form and by somebody else. */
export interface Clash {
  /** The field's name, after those of the records and lists that it lies in: `lines.*.price`. */
  field: string
  /** The nested record or line that the field belongs to. */
  within?: unknown
  mine: unknown
  theirs: unknown
}

/** Returns the value that a field gets which both sides have changed. */
export type Settle = (clash: Clash) => unknown
export const keepMine: Settle = ({ mine }) => mine
export const takeTheirs: Settle = ({ theirs }) => theirs

interface Rules {
  settle: Settle
  unit: UnitOf
  /** Names the field that tells the elements of a list apart before they have an id. */
  key?: string
}

type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields =>
  !!value && typeof value === 'object' && !Array.isArray(value)

/**
 * A value as a text, to compare it. A text field turns a number into a string, and a form splits a list
 * that the server sends as "0,2". That is not an edit. An empty record or list may come as null, `[]`
 * or not at all.
 */
function asText(value: unknown, write: (value: unknown) => string = String): string {
  if (Array.isArray(value)) {
    const isPlain = value.every((each) => !each || typeof each !== 'object')
    return isPlain ? value.map((each) => asText(each, write)).join() : nestedText(value, write)
  }
  return isRecord(value) ? nestedText(value, write) : write(value ?? '')
}

function nestedText(value: object, write: (value: unknown) => string) {
  const fields = Object.entries(value).map(([name, field]) => [name, asText(field, write)])
  const filled = fields.filter(([, text]) => text)
  return filled.length ? JSON.stringify(filled.sort(([a], [b]) => (a < b ? -1 : 1))) : ''
}

const isEmpty = (value: unknown) => !asText(value)

/**
 * Whether two values read the same, such as 5 and "5". What was typed is compared so: whoever corrects
 * "1.10" to "1.1" has changed it.
 */
const isSameText = (one: unknown, other: unknown) => asText(one) === asText(other)

const withoutZeros = (value: unknown) =>
  String(value).replace(/^(-?\d+)(?:\.0*|(\.\d*[1-9])0*)$/, '$1$2')
/**
 * Whether two values also count as the same if the server has only written a number in its own way,
 * such as "5000.00" for 5000. What others have changed is compared so.
 */
export const isSameValue = (one: unknown, other: unknown) =>
  asText(one, withoutZeros) === asText(other, withoutZeros)

/** The value of an element's `id`, or of another field that tells it apart. 0 is none. */
const idOf = (element: unknown, field = 'id') => asText(asRecord(element)[field] || '')

/** Whether `whole` says all that `part` does. The server adds fields to what it stores, such as an id. */
const covers = (whole: unknown, part: unknown) =>
  isRecord(whole) && isRecord(part)
    ? Object.keys(part).every(
        (field) => isEmpty(part[field]) || isSameValue(whole[field], part[field]),
      )
    : isSameValue(whole, part)

/** An element of a list as each version holds it. A version without it has no field here. */
interface Matched {
  before?: unknown
  theirs?: unknown
  mine?: unknown
}

const knownAs = (one: Matched) => ('before' in one ? one.before : one.theirs)

/**
 * Returns the elements of one side's `list` in its order, and adds the new ones to `all`. An element is
 * known by its id or key, else by its content. A record without an id that was changed is known by its
 * place: bookings name a hall's tables by position.
 */
function match(all: Matched[], list: unknown[], side: 'theirs' | 'mine', key?: string) {
  const known = [...all]
  const found: Matched[] = []
  const signs: ((one: Matched, now: unknown, isInPlace: boolean) => boolean)[] = [
    (one, now) => !!idOf(now) && idOf(now) === idOf(knownAs(one)),
    (one, now) => !!key && !!idOf(now, key) && idOf(now, key) === idOf(knownAs(one), key),
    // A form keeps the ids that came. Its element without one is new, even if it equals a deleted one.
    (one, now) =>
      (!idOf(one.before) || !!idOf(now)) &&
      (covers(now, knownAs(one)) || covers(knownAs(one), now)),
    ({ before }, now, isInPlace) =>
      isInPlace && [before, now].every((each) => isRecord(each) && !idOf(each)),
  ]
  for (const isMatch of signs)
    for (const [at, now] of list.entries()) {
      if (found[at]) continue
      // Of several equal elements, each is the one in its own place.
      const one = [...known.slice(at, at + 1), ...known].find(
        (each) => !(side in each) && isMatch(each, now, each === known[at]),
      )
      if (one) found[at] = Object.assign(one, { [side]: now })
    }
  return list.map((now, at) => {
    const one = found[at] ?? { [side]: now }
    if (!found[at]) all.push(one)
    return one
  })
}

/** What becomes of an element. Undefined removes it from the list. */
function mergeElement({ before, theirs, mine }: Matched, rules: Rules, field: string) {
  if (theirs !== undefined && mine !== undefined)
    return mergeValue(theirs, before, mine, rules, field)
  const left = theirs ?? mine
  if (before === undefined) return left
  // The server has completed an element that was sent without an id. Nobody has changed that.
  const isCompleted = !idOf(before) && covers(theirs, before)
  return isCompleted || isSameValue(left, before)
    ? undefined
    : rules.settle({ field, mine, theirs })
}

/**
 * Merges lists element by element, in the order of whoever has changed it. What both sides have added
 * stays, but equal elements count once: an earlier save may have been stored although its response
 * was lost.
 */
function mergeList(
  stored: unknown[],
  opened: unknown[],
  edited: unknown[],
  rules: Rules,
  field: string,
) {
  const known = opened.map((before): Matched => ({ before }))
  const all = [...known]
  const theirs = match(all, stored, 'theirs', rules.key)
  const mine = match(all, edited, 'mine', rules.key)
  /** Whether the elements that both lists hold stand in the same order. */
  const isInOrder = (list: Matched[], other: Matched[]) => {
    const common = other.filter((one) => list.includes(one))
    return list.filter((one) => other.includes(one)).every((one, at) => one === common[at])
  }
  const followsThem = isInOrder(mine, known) && !isInOrder(mine, theirs)
  const order = followsThem ? [...theirs, ...mine.filter((one) => !theirs.includes(one))] : mine

  const merged = order.map((one) => mergeElement(one, rules, field))
  const result = merged.filter((element) => element !== undefined)
  for (const [at, one] of theirs.entries()) {
    const left = order.includes(one) ? undefined : mergeElement(one, rules, field)
    // Others may already refer to a new table by its position.
    if (left !== undefined) result.splice(at, 0, left)
  }
  return result
}

/**
 * Whether a value is merged field by field. A record that somebody else has deleted is not, because its
 * edited fields alone would be half a record. Nor is one that was picked in place of another.
 */
const isNested = (stored: unknown, opened: unknown, edited: unknown) =>
  isRecord(edited) &&
  idOf(edited) === idOf(opened) &&
  [stored, opened].every((one) => isRecord(one) || isEmpty(one)) &&
  (isEmpty(opened) || !isEmpty(stored))

function mergeValue(
  stored: unknown,
  opened: unknown,
  edited: unknown,
  rules: Rules,
  field: string,
): unknown {
  if (isNested(stored, opened, edited)) {
    const settle: Settle = (clash) => rules.settle({ within: edited, ...clash })
    const inside = { ...rules, settle }
    return merge(asRecord(stored), asRecord(opened), asRecord(edited), inside, `${field}.`)
  }
  if (Array.isArray(edited) && [stored, opened].every((one) => Array.isArray(one) || isEmpty(one)))
    return mergeList(asList(stored), asList(opened), edited, rules, `${field}.*`)
  if (isSameValue(stored, opened) || isSameValue(stored, edited)) return edited
  return rules.settle({ field, mine: edited, theirs: stored })
}

/** The region picker writes this text into the form as soon as it has loaded. That is not an edit. */
const REGION_TEXT = 'pca_string'

/**
 * Names the unit that a field belongs to, given its name as in a `Clash`. Fields of one unit are never
 * mixed from two versions of a record.
 */
export type UnitOf = (field: string) => string

/** A region's ids belong together, as do a value, its upper limit and its text. */
export const unitOf: UnitOf = (field) =>
  field.replace(/(province|city|area)_id$|\bpca_string$/, 'region').replace(/_(max|text)$/, '')

function merge(stored: Fields, opened: Fields, edited: Fields, rules: Rules, parents = '') {
  const merged = { ...stored }
  const isEdited = (field: string) => !isSameText(edited[field], opened[field])
  const isOutdated = (field: string) =>
    field in stored && !isSameValue(stored[field], opened[field])
  const isClash = (field: string) => isOutdated(field) && !isSameValue(stored[field], edited[field])
  const units = new Map<string, string[]>()
  for (const field of Object.keys({ ...opened, ...edited })) {
    const unit = rules.unit(parents + field)
    if (isEdited(field) || isOutdated(field)) units.set(unit, [...(units.get(unit) ?? []), field])
  }
  for (const fields of units.values()) {
    if (!fields.some((field) => field !== REGION_TEXT && isEdited(field))) continue
    const isWhole = fields.length > 1 && fields.some(isClash)
    for (const field of fields) {
      const [theirs, before, mine] = [stored[field], opened[field], edited[field]]
      const name = parents + field
      if (!isWhole) merged[field] = mergeValue(theirs, before, mine, rules, name)
      else if (!isSameValue(theirs, mine))
        merged[field] = rules.settle({ field: name, mine, theirs })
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
  key?: string,
): Stored & Partial<Form> {
  const rules = { settle, unit, key }
  return merge(stored as Fields, opened as Fields, edited as Fields, rules) as Stored &
    Partial<Form>
}

/**
 * The version of a form from which its edits count: the one it `sent` last, if that was stored although
 * the response was lost, else the one it was `opened` with.
 */
export const baseOf = <T extends object>(fresh: object, opened: T, sent?: T) =>
  sent && isSameValue(withEdits(fresh, opened, sent), fresh) ? sent : opened

/** Changes the form in place where `next` differs, so that its fields keep their state. */
export function follow<T extends object>(form: T, next: T) {
  const [to, from] = [form as Fields, next as Fields]
  for (const field of Object.keys({ ...to, ...from }))
    if (!isSameText(to[field], from[field])) to[field] = copyOf(from[field])
}
