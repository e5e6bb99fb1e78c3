import type { Point } from '@/kit/device/geocoder'
import type { Id, Num } from '@/utils'

/** Where one may clock in: a point, and the metres around it. */
export interface ClockArea {
  name?: string
  longitude: Num
  latitude: Num
  distance: Num
}

/** Where the phone is, and how many metres from an area's middle. */
export interface PositionReport {
  /** our choice: `latitude` and `longitude`, and the area as the server sent it */
  location: Point
  areaLocation: ClockArea
  distance: number
}

/** The `type` of a clock-in outside the areas. */
export const IN_THE_FIELD = 3

export interface ClockEvent {
  clock?: string
  time?: string
  info?: { type?: Num; areaLocation?: { name?: string }; distance?: Num; remark?: string }
}

/** One day of one member of staff. */
export interface Attendance {
  id: Id
  merchant_id?: Id
  date: string
  /** 1: a day of rest */
  vacation: Num
  half_vacation?: Num
  time1?: string
  time2?: string
  time3?: string
  time4?: string
  filter_css?: string
  data?: { location?: ClockEvent[] }
}

/** What the clock-in page is told about one employer. */
export interface ClockDesk {
  model?: { options?: { location?: ClockArea[] } }
  merchants?: { text: string; value: Id }[]
  options?: {
    params?: { merchant_id?: Id }
    refreshTimeout?: Num
    remark?: string
    /** 1: one may clock in outside the areas */
    isFree?: Num
    history?: Attendance
  }
}

export const clockTimes = ({ time1, time2, time3, time4 }: Attendance) =>
  [time1, time2, time3, time4].flatMap((time, at) =>
    time ? [{ label: at % 2 ? '下班' : '上班', time }] : [],
  )
