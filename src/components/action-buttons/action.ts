/** Something that can be done with a record. */
export interface Action<Code = string> {
  code: Code
  text: string
  /** stands out: somebody waits for it */
  primary?: boolean
}
