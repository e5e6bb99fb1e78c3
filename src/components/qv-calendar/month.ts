import { fullDay, pad } from '@/utils/days'
import { type LunarDay, lunarDay } from './lunar'

/** our choice: a day that the server marks. `data` is emitted when the day is picked. */
export interface CalendarMark {
  date: string
  /** a short label */
  info?: string
  data?: unknown
}

export interface CalendarDay {
  /** Year, month and date are padded strings: "2025", "06", "08". */
  year: string
  month: string
  date: string
  /** "2025-06-08" */
  fullDate: string
  lunar: LunarDay
  isMarked: boolean
  /** the short text and the data of the day's mark */
  info?: string
  extraInfo?: unknown
  /** outside the days that may be chosen */
  disable: boolean
}

export interface MonthOptions {
  selected?: readonly CalendarMark[]
  startDate?: string
  endDate?: string
}

/** Adds `count` months, which may be negative, to a month such as "2025-06". */
export function addMonths(yearMonth: string, count: number): string {
  const [year, month] = yearMonth.split('-').map(Number)
  const months = year * 12 + month - 1 + count
  return `${Math.floor(months / 12)}-${pad((months % 12) + 1)}`
}

/** The days of a month ("2025-06"). */
export function makeMonth(yearMonth: string, options: MonthOptions = {}): CalendarDay[] {
  const [year, month] = yearMonth.split('-')
  const length = new Date(+year, +month, 0).getDate()
  const start = options.startDate ? fullDay(options.startDate) : ''
  const end = options.endDate ? fullDay(options.endDate) : '9999'
  const marks = new Map(options.selected?.map((mark) => [fullDay(mark.date), mark]))
  return Array.from({ length }, (_, index) => {
    const date = pad(index + 1)
    const fullDate = `${yearMonth}-${date}`
    const mark = marks.get(fullDate)
    return {
      year,
      month,
      date,
      fullDate,
      lunar: lunarDay(new Date(+year, +month - 1, index + 1)),
      isMarked: !!mark,
      info: mark?.info,
      extraInfo: mark?.data,
      disable: fullDate < start || fullDate > end,
    }
  })
}

/** A range of days. `after` is empty until the second day is tapped. */
export interface DayRange {
  before: string
  after: string
}

export function extendRange({ before, after }: DayRange, day: string): DayRange {
  if (!before || after) return { before: day, after: '' }
  return day < before ? { before: day, after: before } : { before, after: day }
}
