import dayjs from 'dayjs'

/** Tests count their days from today, so that they pass on any date. */
export const inDays = (days: number, from = dayjs().format('YYYY-MM-DD')) =>
  dayjs(from).add(days, 'day').format('YYYY-MM-DD')

/** A Thursday beyond all sample bookings: every venue is open and free on it, and on the next day. */
export const FREE_DAY = dayjs().add(2, 'year').date(10).day(4).format('YYYY-MM-DD')

export const NEXT_FREE_DAY = inDays(1, FREE_DAY)
