/** Somebody has to act, it is under way, it ended well, it ended badly, it no longer counts. */
export type Tone = 'waiting' | 'active' | 'done' | 'failed' | 'off'

/** A record's state as it is shown: an area keeps a table of these by the server's code. */
export interface Status {
  text: string
  tone: Tone
}

/** A tab for each state of such a table. */
export const statusOptions = (states: Record<string, Status>) =>
  Object.entries(states).map(([value, { text }]) => ({ label: text, value }))
