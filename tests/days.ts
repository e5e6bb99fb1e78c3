import dayjs from 'dayjs'

/** Counts days from today, so that the tests pass on any date. */
export const inDays = (days: number, from = dayjs().format('YYYY-MM-DD')) =>
  dayjs(from).add(days, 'day').format('YYYY-MM-DD')

/** A Thursday after all sample bookings. All venues are open and free on this day and the next. */
export const FREE_DAY = dayjs().add(2, 'year').date(10).day(4).format('YYYY-MM-DD')

export const NEXT_FREE_DAY = inDays(1, FREE_DAY)
