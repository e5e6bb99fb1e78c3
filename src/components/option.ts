/** One of several things to choose from. */
export interface Option<T = string | number> {
  label: string
  value: T
  /** An icon name for `<qv-icon>`. Chips show it. */
  icon?: string
}

/** Turns a map of values to labels into options. */
export const optionsOf = (labels: Record<string, string> | string[]): Option<string>[] =>
  Object.entries(labels).map(([value, label]) => ({ value, label }))

/** A choice as the server sends it. Its value may be a number or a string. */
export interface Choice {
  name: string
  value: string | number
  icon?: string
}

export const choiceOptions = (choices?: readonly Choice[] | null): Option<string>[] =>
  (choices ?? []).map(({ name, value, icon }) => ({ label: name, value: String(value), icon }))
