export interface LunarDay {
  /** "闰六月" */
  month: string
  /** "初一" */
  day: string
  /** the text below the date in a calendar: the day or, on the first of a month, the month */
  text: string
}

/**
 * The lunar years from 1999 to 2061. The low 13 bits say which months have 30 days instead of 29,
 * and the high bits say which month is followed by a leap month. `Intl` has a lunar calendar too,
 * but it is a day off in some years, and it is slow to initialise.
 */
// biome-ignore format: a table
const YEARS = [
  0x00749, 0x00693, 0x0952b, 0x0052b, 0x00a5b, 0x0555a, 0x0056a, 0x0fb55, 0x00ba4, 0x00b49,
  0x0ba93, 0x00a95, 0x0052d, 0x08aad, 0x00ab5, 0x135aa, 0x005d2, 0x00da5, 0x0dd4a, 0x00d4a,
  0x00c95, 0x0952e, 0x00556, 0x00ab5, 0x055b2, 0x006d2, 0x0cea5, 0x00725, 0x0064b, 0x0ac97,
  0x00cab, 0x0055a, 0x06ad6, 0x00b69, 0x17752, 0x00b52, 0x00b25, 0x0da4b, 0x00a4b, 0x004ab,
  0x0a55b, 0x005ad, 0x00b6a, 0x05b52, 0x00d92, 0x0fd25, 0x00d25, 0x00a55, 0x0b4ad, 0x004b6,
  0x005b5, 0x06daa, 0x00ec9, 0x11e92, 0x00e92, 0x00d26, 0x0ca56, 0x00a57, 0x004d6, 0x086d5,
  0x00755, 0x00749, 0x06e93,
]
const FIRST_DAY = Date.UTC(1999, 1, 16)

const MONTHS = '正二三四五六七八九十冬腊'
const DIGITS = '十一二三四五六七八九'

function dayName(day: number): string {
  if (day % 10) return '初十廿'[Math.floor(day / 10)] + DIGITS[day % 10]
  return ['初十', '二十', '三十'][day / 10 - 1]
}

/** The lunar day of a date. Its strings are empty for dates outside the table. */
export function lunarDay(date: Date): LunarDay {
  const midnight = Date.UTC(date.getFullYear(), date.getMonth(), date.getDate())
  let left = (midnight - FIRST_DAY) / 86_400_000
  for (const year of left < 0 ? [] : YEARS) {
    const leap = year >> 13
    for (let at = 0; at < (leap ? 13 : 12); at++) {
      const length = 29 + ((year >> at) & 1)
      if (left < length) {
        const isTwin = leap > 0 && at === leap
        const name = MONTHS[leap && at >= leap ? at - 1 : at]
        const month = `${isTwin ? '闰' : ''}${name}月`
        const day = dayName(left + 1)
        return { month, day, text: left ? day : month }
      }
      left -= length
    }
  }
  return { month: '', day: '', text: '' }
}
