/** An option in a picker. Its key is always a string. */
export interface Choice {
  key: string
  label: string
  /** shown before the label */
  tag?: string
}

/** Options as sent by the server: labels by key, or a list, in which the indexes are the keys. */
export type Offered = Record<string, string | number> | (string | number)[]

/**
 * Converts options. Those in an object are sorted by key, because JavaScript sorts integer keys.
 */
export const choicesOf = (offered?: Offered | null): Choice[] =>
  Object.entries(offered ?? {}).map(([key, label]) => ({ key, label: String(label) }))

/** Options whose keys are minutes. Each one also shows its minutes. */
export const minuteChoices = (offered?: Offered | null): Choice[] =>
  choicesOf(offered).map((choice) => ({ ...choice, tag: `${choice.key}分钟` }))
