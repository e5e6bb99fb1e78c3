import type { RegionValue } from '@/components/qv-pick-regions/useRegion'
import type { Tone } from '@/components/status-tag/status'
import type { Id, Num } from '@/utils'

/** The fields that a form can contain, in the order in which they are shown and validated. */
const FIELDS = [
  'name',
  'value',
  'pic',
  'pic2',
  'pic3',
  'sex',
  'area',
  'info',
  'remark',
  'tel',
] as const
export type Field = (typeof FIELDS)[number]

export interface Column {
  label: string
  /** the number 1, not a string: the field is required */
  required?: Num
  /** the options to choose from */
  items?: string[]
  /** "radio": only the listed options are valid */
  type?: string
}
export type Columns = Partial<Record<Field, Column>>

/** The values that a member submits for one entry. */
export type VerifyModel = Partial<Record<Exclude<Field, 'sex' | 'area'>, string>> & {
  id?: Id
  mode?: Num
  tag?: string
  warning?: string
  options: {
    sex?: string
    address?: RegionValue & { detail?: string }
    /** the identity entry also contains the member's consent to a card's agreement */
    agree?: { code: string; val: number }
  }
}

/** A verification. The server defines its row and its form. */
export interface VerifyEntry {
  id?: Id
  title?: string
  desc?: string
  icon?: string
  status?: string
  statusClass?: string
  safe?: string
  warn?: string
  /** 1: it can be edited and submitted */
  edit?: Num
  column?: Columns
  model?: VerifyModel
}

export interface VerifyOptions {
  group?: {
    title?: string
    safe?: string
    warn?: string
    payInfo?: {
      /** 1: poll again after `listenTime` milliseconds */
      listen?: Num
      listenTime?: Num
      payable?: Num
      /** 1: the agreement was accepted and can no longer be declined */
      agreeDisabled?: Num
      /** the route of a page that replaces this one */
      back?: string
    }
  }
  /** the entries by key; for a list, the keys are the indexes */
  list?: Record<string, VerifyEntry>
}

export const fieldsOf = (columns: Columns = {}) =>
  FIELDS.flatMap((field) => {
    const column = columns[field]
    return column ? { field, ...column } : []
  })

export function enteredIn(model: VerifyModel, field: Field): string {
  if (field === 'area') return model.options.address?.detail ?? ''
  return (field === 'sex' ? model.options.sex : model[field]) || ''
}

/** The message for the first required field that is empty. */
export function firstMissing(columns: Columns | undefined, model: VerifyModel) {
  const missing = fieldsOf(columns).find(
    ({ field, required }) => required === 1 && !String(enteredIn(model, field)).trim(),
  )
  return missing && `${missing.label}不能为空！`
}

const TONES: [RegExp, Tone][] = [
  [/green|success/, 'done'],
  [/red|danger|error/, 'failed'],
  [/orange|yellow|warn/, 'waiting'],
  [/gr[ae]y/, 'off'],
]

/** our choice: `statusClass` contains a colour's name, which tells what the state means. */
export const statusOf = ({ status = '', statusClass = '' }: VerifyEntry) => ({
  text: status,
  tone: TONES.find(([colour]) => colour.test(statusClass))?.[1] ?? 'active',
})
