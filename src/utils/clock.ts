import { ref } from 'vue'

/** Milliseconds. Smaller differences are ignored, or countdowns would jump with each response. */
const TOLERANCE = 5000
/** How many milliseconds this phone's clock is ahead of the server's. */
const lead = ref(0)

/** Compares the clocks by the `Date` header of a response. */
export function compareClocks(date: string | null | undefined, sentAt: number) {
  const now = Date.now()
  const found = (sentAt + now) / 2 - Date.parse(`${date}`)
  // After a slow response it is unknown when the server sent it. The phone may have slept.
  const isQuick = Math.abs(now - sentAt) < TOLERANCE
  if (isQuick && Math.abs(found - lead.value) > TOLERANCE) lead.value = found
}

/** The Unix time on the server's clock, now or when this phone's clock showed `time`. */
export const serverTime = (time = Date.now()) => (time - lead.value) / 1000
/** What this phone's clock shows at a Unix time on the server's clock. */
export const phoneTime = (time: number) => time + lead.value / 1000
