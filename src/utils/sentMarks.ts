import { storage } from '@/kit/storage'
import { $mStore } from './store'

/** A sign-out removes this key. */
const SENT_MARKS = 'sentMarks'

const marks = () => storage.get<string[]>(SENT_MARKS) ?? []

/** Whether a write was sent and never clearly answered, so that the server may have stored it. */
export const isMarkedSent = (write: string) => marks().includes(write)

/**
 * Marks a write as sent, before the request goes out. The mark is stored, because the page may be
 * left or reloaded before the response comes. Call the returned function when the response is clear.
 */
export function markSent(write: string) {
  const token = $mStore.accessToken
  const others = () => marks().filter((each) => each !== write)
  storage.set(SENT_MARKS, [...others(), write])
  return () => {
    // The marks of a member who has signed in meanwhile are not this one's.
    if (token !== $mStore.accessToken) return
    if (others().length) storage.set(SENT_MARKS, others())
    else storage.remove(SENT_MARKS)
  }
}
