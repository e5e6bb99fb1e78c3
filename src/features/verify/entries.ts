import type { RegionValue } from '@/components/qv-pick-regions/useRegion'
import type { Tone } from '@/components/status-tag/status'
import type { Id, Num } from '@/utils'

/** The fields that a form may have, in the order in which they are shown and tested. */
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
  /** only the number 1 asks for a value */
  required?: Num
  /** texts to choose from */
  items?: string[]
  /** "radio": nothing but these can be entered */
  type?: string
}
export type Columns = Partial<Record<Field, Column>>

/** What a member hands in for one entry. */
export type VerifyModel = Partial<Record<Exclude<Field, 'sex' | 'area'>, string>> & {
  id?: Id
  mode?: Num
  tag?: string
  warning?: string
  options: {
    sex?: string
    address?: RegionValue & { detail?: string }
    /** the identity entry carries the member's answer to a card's agreement */
    agree?: { code: string; val: number }
  }
}

/** One thing that can be verified. The server describes its row and its form. */
export interface VerifyEntry {
  id?: Id
  title?: string
  desc?: string
  icon?: string
  status?: string
  statusClass?: string
  safe?: string
  warn?: string
  /** 1: it can be filled in and handed in */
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
      /** 1: ask again, after `listenTime` milliseconds */
      listen?: Num
      listenTime?: Num
      payable?: Num
      /** 1: the agreement is accepted for good */
      agreeDisabled?: Num
      /** takes the verification centre's place */
      back?: string
    }
  }
  /** by key; a list's keys are its positions */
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
