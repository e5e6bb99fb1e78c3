/**
 * Describes form fields as data and checks what was entered. `optionsOf` brings the choice lists,
 * which each kind of field keeps under its own name, into one shape, and `faultOf` runs a field's
 * rules against the form's values, keyed by field id.
 */
export type Choice = { value: string | number; text: string }
export type FieldValue = Choice['value'] | Choice['value'][]
export type FormValues = Record<string, FieldValue>

export interface FieldRule {
  required?: boolean
  format?: 'array'
  errorMessage?: string
  /** Reports a validation error by calling `fail`. */
  validateFunction?: (
    rule: FieldRule,
    value: FieldValue,
    data: FormValues,
    fail: (message: string) => void,
  ) => void
}

export type Field = {
  id: string
  label: string
  placeholder: string
  value: FieldValue
  rules: FieldRule[]
} & (
  | { type: 'text' | 'textarea' | 'datetime' }
  | { type: 'radio'; list: Choice[] }
  | { type: 'checkbox'; hobbys: Choice[] }
  | { type: 'datapicker'; cityData: Choice[] }
  | { type: 'dataselect'; skillsRange: Choice[] }
)

function choicesOf(field: Field) {
  if (field.type === 'radio') return field.list
  if (field.type === 'checkbox') return field.hobbys
  if (field.type === 'datapicker') return field.cityData
  return field.type === 'dataselect' ? field.skillsRange : []
}

export const optionsOf = (field: Field) =>
  choicesOf(field).map(({ value, text }) => ({ value, label: text }))

/** The message of the first rule that the field fails. The value 0 does not count as empty. */
export function faultOf({ id, label, rules }: Field, data: FormValues): string | undefined {
  const value = data[id]
  for (const rule of rules) {
    // `String([])` is empty, so a checkbox field with nothing ticked fails here, as does text made
    // only of spaces.
    if (rule.required && !String(value).trim()) return rule.errorMessage ?? `${label}不能为空`
    if (rule.format === 'array' && !Array.isArray(value))
      return rule.errorMessage ?? `${label}格式不正确`
    const faults: string[] = []
    // The function must call `fail` before it returns: `faults` is read right afterwards, so a
    // later call is lost.
    rule.validateFunction?.(rule, value, data, (message) => faults.push(message))
    if (faults.length) return faults[0]
  }
  return undefined
}
