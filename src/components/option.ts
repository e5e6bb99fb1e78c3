/** One of several things to choose from. */
export interface Option<T = string | number> {
  label: string
  value: T
}

/** The options that a record of labels by their values stands for. */
export const optionsOf = (labels: Record<string, string> | string[]): Option<string>[] =>
  Object.entries(labels).map(([value, label]) => ({ value, label }))
