import dayjs from 'dayjs'
import { merchants } from '../shops/samples'

/** Where a shop's staff clock in: within `distance` metres of the point. */
export interface ClockArea {
  merchant_id: number
  name: string
  latitude: number
  longitude: number
  distance: number
}

export interface Stamp {
  time: number
  /** the nearest area, and the distance to its centre in metres */
  area: string
  distance: number
  /** only for a clock-in outside the areas */
  reason?: string
}

/** One day of one member at one shop. */
export interface WorkDay {
  id: number
  member_id: number
  merchant_id: number
  /** Unix seconds of the day's start */
  day: number
  rest: 'none' | 'half' | 'whole'
  stamps: Stamp[]
}

export const clockAreas = (): ClockArea[] =>
  merchants().map(({ id, latitude, longitude }) => ({
    merchant_id: id,
    name: id === 1 ? '酒店前厅' : '门店',
    latitude,
    longitude,
    distance: 200,
  }))

const restDays: Record<number, WorkDay['rest']> = { 1: 'whole', 2: 'half' }

/**
 * Nine weeks of the hotel's employee: Mondays off, half days on Tuesdays, at a customer's on
 * Thursdays.
 */
export const workDays = (): WorkDay[] =>
  Array.from({ length: 63 }, (_, at) => {
    const day = dayjs()
      .startOf('day')
      .subtract(63 - at, 'day')
    const rest = restDays[day.day()] ?? 'none'
    const hours = { whole: [], half: [13.8, 18], none: [8.8, 12, 13.3, 18] }[rest]
    const stamps = hours.map((hour, nth) => ({
      time: day.unix() + Math.round(hour * 3600) + (((at + nth) * 137) % 600),
      area: '酒店前厅',
      distance: 12 + (((at + nth) * 29) % 90),
      ...(day.day() === 4 &&
        nth === 2 && { distance: 4260, reason: '外勤原因为上门与新人确认菜单' }),
    }))
    return { id: at + 1, member_id: 4, merchant_id: 1, day: day.unix(), rest, stamps }
  })
