/** Something that can be done with a record. */
export interface Action<Code = string> {
  code: Code
  text: string
  /** Highlights the button, for an action that somebody is waiting for. */
  primary?: boolean
}
