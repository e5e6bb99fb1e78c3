import type { Point } from '@/kit/device/geocoder'
import type { Id, Num } from '@/utils'

/** An area in which staff can clock in: a point and a radius in metres. */
export interface ClockArea {
  name?: string
  longitude: Num
  latitude: Num
  distance: Num
}

/** The phone's position and its distance in metres from the centre of the nearest area. */
export interface PositionReport {
  /** our choice: `latitude` and `longitude`, and the area as the server sent it */
  location: Point
  areaLocation: ClockArea
  distance: number
}

export const NO_AREAS = '该单位还没有设置打卡地点'

/** The `type` of a clock-in outside the areas. */
export const IN_THE_FIELD = 3

export interface ClockEvent {
  clock?: string
  time?: string
  info?: { type?: Num; areaLocation?: { name?: string }; distance?: Num; remark?: string }
}

/** A day of attendance of one employee. */
export interface Attendance {
  id: Id
  merchant_id?: Id
  date: string
  /** 1: a day off */
  vacation: Num
  half_vacation?: Num
  time1?: string
  time2?: string
  time3?: string
  time4?: string
  filter_css?: string
  data?: { location?: ClockEvent[] }
}

/** The clock-in page's data for one employer. */
export interface ClockDesk {
  model?: { options?: { location?: ClockArea[] } }
  merchants?: { text: string; value: Id }[]
  options?: {
    params?: { merchant_id?: Id }
    refreshTimeout?: Num
    remark?: string
    /** 1: clocking in outside the areas is allowed */
    isFree?: Num
    history?: Attendance
  }
}

export const clockTimes = ({ time1, time2, time3, time4 }: Attendance) =>
  [time1, time2, time3, time4].flatMap((time, at) =>
    time ? [{ label: at % 2 ? '下班' : '上班', time }] : [],
  )
