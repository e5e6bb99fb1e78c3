export const pad = (number: number | string) => String(number).padStart(2, '0')

/** "2025-6-8" as "2025-06-08", so that days compare as texts; today for an empty text. */
export function fullDay(day?: string): string {
  if (day) return day.slice(0, 10).split('-').map(pad).join('-')
  const now = new Date()
  return [now.getFullYear(), now.getMonth() + 1, now.getDate()].map(pad).join('-')
}

/** Midnight of a day; a text alone would be read as midnight in Greenwich. */
export function dateOf(day: string): Date {
  const [year, month, date] = day.split('-').map(Number)
  return new Date(year, month - 1, date)
}

/** A day's bounds as requests carry them: Unix seconds of its first and last second, local time. */
export function dayBounds(day: string | Date) {
  // Texts are read as local days; the browser would take "2025-06-18" for midnight in Greenwich.
  const date = typeof day === 'string' ? new Date(day.replace(/-/g, '/')) : new Date(day)
  return {
    start_time: Math.floor(date.setHours(0, 0, 0, 0) / 1000),
    end_time: Math.floor(date.setHours(23, 59, 59, 0) / 1000),
  }
}

/** Whole seconds from now to a time in Unix seconds; below 0 once it has passed. */
export const secondsUntil = (time: unknown) => Math.floor(Number(time) - Date.now() / 1000)
