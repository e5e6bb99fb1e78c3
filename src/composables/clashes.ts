import { choose } from '@/kit'
import { type Clash, type Settle, type UnitOf, withEdits } from '@/utils/edits'
import { HttpError } from '@/utils/http'
import { asRecord } from '@/utils/values'

// What the user is asked when somebody else has changed the same fields of a record.

/**
 * The labels of a record's fields. The question shows both values. A value that needs another form,
 * such as a time, comes with a function that formats it. Where only a code is known, write
 * `['分类']`, which names the field alone. `lines.*.num` labels the `num` of every line, and `lines.*`
 * a whole line; both show its `name`.
 */
export type Labels = Record<string, string | [label: string, format?: (value: never) => string]>

/** Two values as short texts without markup. Long ones start shortly before their first difference. */
function excerpts(values: unknown[]) {
  const texts = values.map((value) => String(value ?? '').replace(/<[^>]*>/g, ''))
  const [one, other] = texts
  const difference = [...one].findIndex((letter, at) => letter !== other[at])
  const from = difference > 20 ? difference - 10 : 0
  return texts.map((text) => (from ? '…' : '') + text.slice(from, from + 40) || '（空）')
}

/** The name under which a clash's field is labelled: `lines.*.num` stands for every line's `num`. */
function labelledAs(field: string, labels: Labels) {
  const [list, ...rest] = field.split('.')
  return [field, `${list}.*.${rest.pop()}`, `${list}.*`].find((name) => name in labels)
}

const isObject = (value: unknown) => !!value && typeof value === 'object'

function tellClash({ field, within, mine, theirs }: Clash, labels: Labels) {
  const name = labelledAs(field, labels)
  if (!name) return ''
  const told = labels[name]
  const [label, format] = [told].flat() as [string, ((value: unknown) => string)?]
  const line = name.includes('*') && asRecord([mine, theirs].find(isObject) ?? within).name
  const title = [line, label].filter(Boolean).join(' ')
  if (!format && (isObject(mine) || isObject(theirs))) {
    const deletedBy = (!mine && '您') || (!theirs && '对方')
    return deletedBy ? `${title}\n${deletedBy}：已删除` : title
  }
  if (!format && typeof told !== 'string') return title
  const [yours, other] = excerpts(format ? [mine, theirs].map(format) : [mine, theirs])
  return `${title}\n您：${yours}\n对方：${other}`
}

/** Names the fields that both sides have changed, as far as they have a label. */
function tellClashes(clashes: Clash[], labels: Labels) {
  const fields = clashes.map((clash) => tellClash(clash, labels)).filter(Boolean)
  return ['有人刚刚也修改了您改过的内容。', ...new Set(fields)].join('\n\n')
}

/**
 * Asks whether to save the user's values in fields that somebody else has changed, too. Without an
 * answer the save stops, and the form keeps what was typed.
 */
export async function keepsMine(clashes: Clash[], labels: Labels) {
  if (!clashes.length) return true
  const answer = await choose(tellClashes(clashes, labels), { ok: '保存我的', no: '采用对方的' })
  if (answer === undefined) throw new HttpError('没有选择')
  return answer
}

/**
 * For records that are saved without a form: if somebody else has changed the same fields, asks
 * whose values to save, and returns the answer for `withEdits`.
 */
export async function askWhose<T extends object>(
  stored: T,
  opened: T,
  edited: T,
  labels: Labels,
): Promise<Settle> {
  const { clashes } = merged(stored, { opened }, edited)
  const isMine = await keepsMine(clashes, labels)
  return ({ mine, theirs }) => (isMine ? mine : theirs)
}

/** Applies the edits to a newer version. Also returns the fields that somebody else changed, too. */
export function merged<T extends object>(
  fresh: T,
  { opened }: { opened: T },
  form: T,
  unit?: UnitOf,
) {
  const clashes: Clash[] = []
  const keep: Settle = (clash) => {
    clashes.push(clash)
    return clash.mine
  }
  const next = withEdits(fresh, opened, form, keep, unit)
  return { next, clashes }
}
