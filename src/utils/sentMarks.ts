import { useStack } from '@/kit'
import { storage } from '@/kit/storage'
import { registry } from '@/pages'
import { $mStore } from './store'

/** A sign-out removes this key. */
const SENT_MARKS = 'sentMarks'
/** Milliseconds for which a mark counts. Whoever orders the same next week means it. */
const LIFE = 24 * 3600 * 1000

/** When each write without a clear response was sent. */
function marks() {
  const all = Object.entries(storage.get<Record<string, number>>(SENT_MARKS) ?? {})
  return Object.fromEntries(all.filter(([, sentAt]) => Date.now() - sentAt < LIFE))
}

/** The last success of each write: the page that sent it, and when the response came. */
const successes = new Map<string, { page: unknown; at: number }>()
const owned = (write: string) => `${$mStore.accessToken} ${write}`

/**
 * Whether a write may have been stored without the page in view knowing: it was sent and never
 * clearly answered, or another page sent it and succeeded after this one had been opened.
 */
export function isInDoubt(write: string) {
  const page = useStack().current.value
  const last = successes.get(owned(write))
  return write in marks() || (!!page && !!last && last.page !== page && last.at > page.openedAt)
}

/** Whether the response to a write may still come. */
export const isOnItsWay = (write: string) =>
  Date.now() - (marks()[write] ?? 0) < registry.networkTimeout.request

/**
 * Marks a write as sent, before the request goes out. The mark is stored, because the page may be
 * left or reloaded before the response comes. Call the returned function when the response is clear.
 */
export function markSent(write: string) {
  const token = $mStore.accessToken
  const page = useStack().current.value
  const { [write]: earlier } = marks()
  storage.set(SENT_MARKS, { ...marks(), [write]: Date.now() })
  return (isStored: boolean) => {
    // If another member has signed in since, the stored marks are theirs.
    if (token !== $mStore.accessToken) return
    if (isStored) successes.set(owned(write), { page, at: Date.now() })
    const { [write]: _, ...others } = marks()
    // A refusal says nothing about an earlier attempt.
    if (earlier && !isStored) others[write] = earlier
    if (Object.keys(others).length) storage.set(SENT_MARKS, others)
    else storage.remove(SENT_MARKS)
  }
}
