/** One row of a picker. Its key is held and sent as a text. */
export interface Choice {
  key: string
  label: string
  /** stands before the label */
  tag?: string
}

/** What the server offers: labels by their keys, or a list, whose keys are the positions. */
export type Offered = Record<string, string | number> | (string | number)[]

/** A list keeps its order; a record gives whole-number keys in rising order by itself. */
export const choicesOf = (offered?: Offered | null): Choice[] =>
  Object.entries(offered ?? {}).map(([key, label]) => ({ key, label: String(label) }))

/** Choices whose keys are minutes, each with its minutes as a tag. */
export const minuteChoices = (offered?: Offered | null): Choice[] =>
  choicesOf(offered).map((choice) => ({ ...choice, tag: `${choice.key}分钟` }))
