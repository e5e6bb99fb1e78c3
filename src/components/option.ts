/** One of several things to choose from. */
export interface Option<T = string | number> {
  label: string
  value: T
  /** as `<qv-icon>` names it; chips draw it */
  icon?: string
}

/** The options that a record of labels by their values stands for. */
export const optionsOf = (labels: Record<string, string> | string[]): Option<string>[] =>
  Object.entries(labels).map(([value, label]) => ({ value, label }))

/** One of the server's choices; its value comes as a number or as a text. */
export interface Choice {
  name: string
  value: string | number
  icon?: string
}

export const choiceOptions = (choices: readonly Choice[] = []): Option<string>[] =>
  choices.map(({ name, value, icon }) => ({ label: name, value: String(value), icon }))
