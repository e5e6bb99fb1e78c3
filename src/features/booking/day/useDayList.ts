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

/** The books in a response, which may or may not be grouped by shop. */
export const venuesOf = ({ authedbooks }: CalendarListData) =>
  (authedbooks ?? []).flatMap((each) =>
    'id' in each ? (each as unknown as VenueBook) : (each.books ?? []),
  )

/** The calendar list of the pages with a day form. The title is the book's name. */
export function useDayList(url: string, query: () => object) {
  /** The day of the last response, and whether that day is closed. */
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
