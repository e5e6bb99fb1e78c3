import { serverTime } from './clock'

export const pad = (number: number | string) => String(number).padStart(2, '0')

/** Pads "2025-6-8" to "2025-06-08", so that days compare as strings. The default is today. */
export function fullDay(day?: string): string {
  if (day) return day.slice(0, 10).split('-').map(pad).join('-')
  const now = new Date()
  return [now.getFullYear(), now.getMonth() + 1, now.getDate()].map(pad).join('-')
}

/** Local midnight of a day. `new Date("2025-06-08")` would give midnight in UTC. */
export function dateOf(day: string): Date {
  const [year, month, date] = day.split('-').map(Number)
  return new Date(year, month - 1, date)
}

/**
 * The first and last second of a local day as Unix times, the form in which requests send a day.
 * our choice: the phone is in the server's time zone.
 */
export function dayBounds(day: string | Date) {
  // With slashes the browser parses the day in local time; with hyphens it would use UTC.
  const date = typeof day === 'string' ? new Date(day.replace(/-/g, '/')) : new Date(day)
  return {
    start_time: Math.floor(date.setHours(0, 0, 0, 0) / 1000),
    end_time: Math.floor(date.setHours(23, 59, 59, 0) / 1000),
  }
}

/**
 * Whole seconds from now to a Unix time that the server has set. The result is negative once the time
 * has passed.
 */
export const secondsUntil = (time: unknown) => Math.floor(Number(time) - serverTime())
