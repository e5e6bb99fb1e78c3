import dayjs from 'dayjs'
import { dayOf } from './core'

// The app names a day by its local midnight, and shows the local day of a time that it receives.
// The real server shares its users' time zone. This one may run in a container in UTC, and requests
// do not name the browser's zone, so days are converted wherever they are sent as Unix seconds.

/**
 * A time that falls on the same calendar day as `seconds` does here, in every zone from Hawaii to
 * New Zealand: 10:30 UTC. A server in a zone beyond those keeps it within its own day.
 */
export function onDayEverywhere(seconds: number): number {
  const time = new Date(seconds * 1000)
  const [year, month, date] = [time.getFullYear(), time.getMonth(), time.getDate()]
  const first = new Date(year, month, date).getTime()
  const last = new Date(year, month, date + 1).getTime() - 1000
  return Math.min(Math.max(Date.UTC(year, month, date, 10, 30), first), last) / 1000
}

/** The day ("2025-06-18") that the app means: by its midnight, or by a time from `onDayEverywhere`. */
export const sentDay = (seconds: number) =>
  seconds <= onDayEverywhere(seconds)
    ? dayOf(seconds)
    : dayjs.unix(seconds).add(1, 'day').format('YYYY-MM-DD')

/** The seconds by which the browser's clock is ahead of this one, known from a midnight it sent. */
export const zoneLead = (midnight: number) =>
  midnight ? dayjs(sentDay(midnight)).unix() - midnight : 0
