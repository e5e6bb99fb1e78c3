import { storage } from '@/kit'
import { fullDay } from '@/utils'

const KEY = 'activeDate'

/** The day for which the shopper looks at offers: today, unless a later day was chosen. */
export function activeDate(): string {
  const stored = storage.get<string>(KEY) ?? ''
  const isPast = stored < fullDay()
  return isPast ? fullDay() : stored
}
export const keepActiveDate = (day: string) => storage.set(KEY, day)
