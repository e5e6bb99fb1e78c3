import { choose } from '@/kit'
import { type Clash, type Settle, takeTheirs } from '@/utils/edits'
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

/** A line as a whole has one label, which also serves for those of its fields that have none. */
const labelledAs = (field: string, labels: Labels) =>
  [field, field.replace(/\*.*/, '*')].find((name) => name in labels)

const isObject = (value: unknown) => !!value && typeof value === 'object'

function tellClash({ field, within, mine, theirs }: Clash, labels: Labels) {
  const name = labelledAs(field, labels)
  if (!name) return ''
  const told = labels[name]
  const [label, format] = [told].flat() as [string, ((value: unknown) => string)?]
  const line = name.includes('*') && asRecord([mine, theirs].find(isObject) ?? within).name
  const title = [line, label].filter(Boolean).join(' ')
  if (!format && (isObject(mine) || isObject(theirs))) {
    const deletedBy = (!mine && '您') || (!theirs && '现在')
    return deletedBy ? `${title}\n${deletedBy}：已删除` : title
  }
  if (!format && typeof told !== 'string') return title
  const [yours, other] = excerpts(format ? [mine, theirs].map(format) : [mine, theirs])
  // Two times on one day read the same.
  if (format && yours === other) return ''
  return `${title}\n您：${yours}\n现在：${other}`
}

/** Names the fields that both sides have changed, as far as they have a label. */
function tellClashes(clashes: Clash[], labels: Labels) {
  const fields = clashes.map((clash) => tellClash(clash, labels)).filter(Boolean)
  return ['您改过的内容，刚刚在别处也有修改。', ...new Set(fields)].join('\n\n')
}

/**
 * Asks whether to save the user's values in fields that have also been changed elsewhere: by somebody
 * else, or by the same member on another device. Without an answer the save stops, and the form keeps
 * what was typed.
 */
export async function keepsMine(clashes: Clash[], labels: Labels) {
  if (!clashes.length) return true
  const answer = await choose(tellClashes(clashes, labels), {
    ok: '保存我的',
    no: '采用最新的',
    isOwed: true,
  })
  if (answer === undefined) throw new HttpError('没有选择')
  return answer
}

/** Runs a merge in which the user's values win. Also returns the fields that both sides have changed. */
export function withClashes<T>(merge: (settle: Settle) => T) {
  const clashes: Clash[] = []
  const result = merge((clash) => {
    clashes.push(clash)
    return clash.mine
  })
  return { result, clashes }
}

/** For records that are saved without a form: merges, and asks whose values to keep. */
export async function mergeAsking<T>(merge: (settle: Settle) => T, labels: Labels): Promise<T> {
  const { result, clashes } = withClashes(merge)
  return (await keepsMine(clashes, labels)) ? result : merge(takeTheirs)
}
