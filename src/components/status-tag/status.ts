/** In order: waiting for somebody, in progress, succeeded, failed, no longer relevant. */
export type Tone = 'waiting' | 'active' | 'done' | 'failed' | 'off'

/** A status as it is displayed. Each feature maps the server's codes to these. */
export interface Status {
  text: string
  tone: Tone
}

/** Turns such a map into tab options. */
export const statusOptions = (states: Record<string, Status>) =>
  Object.entries(states).map(([value, { text }]) => ({ label: text, value }))
