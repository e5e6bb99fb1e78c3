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
 * Marks a thing as sent, such as an order or a card. Its details don't belong into the name, because
 * the member may change them before they send it again. The mark is stored, because the page may be
 * left or reloaded. Call the returned function when the member knows the outcome. Whoever was asked and
 * sends it again has decided, so the new mark replaces the old one.
 */
export function markSent(thing: string) {
  const sentAt = Date.now()
  storage.set(SENT_MARKS, { ...marks(), [thing]: sentAt })
  return () => {
    const { [thing]: last, ...others } = marks()
    // It may have been sent again since, or another member may have signed in.
    if (last === sentAt) storage.set(SENT_MARKS, others)
  }
}
