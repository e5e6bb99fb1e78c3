import { storage } from '@/kit/storage'

/** A sign-out removes this key. */
const SENT_MARKS = 'sentMarks'
/** Milliseconds for which a mark counts. Whoever orders the same next week means it. */
const LIFE = 24 * 3600 * 1000

/** When each thing was sent whose outcome the member does not know yet. */
function marks() {
  const all = Object.entries(storage.get<Record<string, number>>(SENT_MARKS) ?? {})
  return Object.fromEntries(all.filter(([, sentAt]) => Date.now() - sentAt < LIFE))
}

/** Whether a thing was sent, later than at `since`, and the member does not know the outcome. */
export const isInDoubt = (thing: string, since = 0) => marks()[thing] > since

/**
 * Marks things as sent, such as an order or a card. Their details don't belong into the name, because
 * the member may change them before they send it again. The mark is stored, because the page may be
 * left or reloaded. Call the returned function when the member knows the outcome. Whoever was asked and
 * sends it again has decided, so the new mark replaces the old one.
 */
export function markSent(...things: string[]) {
  const sentAt = Date.now()
  const sent = Object.fromEntries(things.map((thing) => [thing, sentAt]))
  storage.set(SENT_MARKS, { ...marks(), ...sent })
  return () => {
    // They may have been sent again since, or another member may have signed in.
    const others = Object.entries(marks()).filter(([thing, last]) => last !== sent[thing])
    storage.set(SENT_MARKS, Object.fromEntries(others))
  }
}
