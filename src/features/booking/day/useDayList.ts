import { shallowRef } from 'vue'
import type { DayBook } from '@/features/book/types'
import type { PlanSlot } from '@/features/slots/slots'
import type { Num } from '@/utils'
import type { CalendarListData, Plan, VenueBook } from '../types'
import { useCalendarList } from '../useCalendarList'

export interface DayListData extends CalendarListData {
  book?: DayBook & VenueBook
  ampms?: { plan?: PlanSlot[] }
  /** `status` 1: the day is closed */
  dayInfo?: { status?: Num }
}

/** The books of a response, whether it groups them by their shops or not. */
export const venuesOf = ({ authedbooks }: CalendarListData) =>
  (authedbooks ?? []).flatMap((each) =>
    'id' in each ? (each as unknown as VenueBook) : (each.books ?? []),
  )

/** The calendar list over which the day form opens. It keeps its book's name as its title. */
export function useDayList(url: string, query: () => object) {
  /** The day that the last response was for, and whether it is closed. */
  const answered = shallowRef<{ day: string; status?: Num }>()
  const calendar = useCalendarList<Plan, DayListData>({
    url,
    // These lists send `searchType` only for a whole month.
    query: (): object => ({ ...query(), searchType: calendar.scope.value.month && 'month' }),
    size: 10,
    keepsTitle: true,
    keep({ dayInfo }) {
      answered.value = { day: calendar.day.value, status: dayInfo?.status }
    },
  })
  return { ...calendar, url, query, answered }
}

export type DayList = ReturnType<typeof useDayList>
