import { computed, type Ref, readonly, ref, shallowRef, type WatchSource } from 'vue'
import type { CalendarPick } from '@/components/qv-calendar/index.vue'
import { type PagedListSettings, usePagedList } from '@/composables'
import { followToday } from '@/composables/today'
import { usePage, useQuery } from '@/kit'
import { fullDay, isEmptyRecord, withoutNulls } from '@/utils'
import { blankSearch, type Scope, scopeQuery } from './calendarQuery'
import type { CalendarListData } from './types'

export interface CalendarRow {
  id: string | number
  /** the key of the time-of-day chip that includes it */
  filter_css?: string
}

export interface CalendarListOptions<Row, Data>
  extends Pick<PagedListSettings<Row, Data>, 'query' | 'keep' | 'size' | 'reloadOn' | 'moreOn'> {
  url: string
  /** the page's own tabs and chips, which its `query` reads */
  restartOn?: WatchSource[]
  /** selecting a day resets the time-of-day filter */
  dayResetsChip?: boolean
  /** the page's title does not change with the day or month */
  keepsTitle?: boolean
  /** "回到今天" returns to the day with which the page was opened */
  anchored?: boolean
}

const isDay = (text = '') => /^\d{4}-\d\d?-\d\d?$/.test(text)

/**
 * The rows for a day, a month or a search, with a calendar above. `<CalendarPage>` renders it. It
 * starts with the query's `actDate` or today, and reloads whenever the page is shown. Pages with
 * the search expose `model` for the dictionary picker.
 */
export function useCalendarList<
  Row extends CalendarRow,
  Data extends CalendarListData<Row> = CalendarListData<Row>,
>({ dayResetsChip, keepsTitle, anchored, ...options }: CalendarListOptions<Row, Data>) {
  const { title } = usePage()
  const { actDate } = useQuery<{ actDate: string }>()
  const firstDay = isDay(actDate) ? fullDay(actDate) : undefined

  const scope = shallowRef<Scope>({ day: fullDay(firstDay) })
  const day = computed({
    get: () => scope.value.day,
    set(next) {
      if (title.value === day.value) title.value = next
      scope.value = { ...scope.value, day: next }
    },
  })
  // The day of a link may be that of a form.
  if (!firstDay) followToday(day)
  /** The fields of the search sheet. They apply only when the search is started. */
  const model = ref(blankSearch())
  /** What the responses held besides rows. Each field stays until a later response replaces it. */
  const answer = shallowRef<Partial<Data>>({})
  const currentHourType = ref('')

  const list = usePagedList<Row, Data>({
    size: 30,
    reloadOn: 'show',
    ...options,
    query: () => ({ ...scopeQuery(scope.value), ...options.query?.() }),
    restartOn: [scope, ...(options.restartOn ?? [])],
    keep(data, page) {
      const came = withoutNulls(data)
      if (isEmptyRecord(came.book)) delete came.book
      if (page === 1) answer.value = { ...answer.value, ...came }
      if (came.book) title.value = came.book.title || '档期本详情'
      options.keep?.(data, page)
    },
  })

  function handleDateChange({ type, fulldate }: CalendarPick) {
    const day = type === 0 ? '' : fulldate
    if (!keepsTitle) title.value = day || '全部'
    if (dayResetsChip) currentHourType.value = ''
    scope.value = { day }
  }

  function handleMonthSwitch({ year, month }: { year: number; month: number }) {
    scope.value = { day: scope.value.day, month: `${year}-${month}` }
    if (!keepsTitle) title.value = `${year}-${month}`
  }

  function search() {
    scope.value = { ...scope.value, search: { ...model.value } }
  }

  return {
    list,
    /** the day of the page's link, if it has one */
    firstDay,
    /** the day to which "回到今天" returns, unless it is today */
    returnDay: anchored ? firstDay : undefined,
    scope,
    /** the selected day; empty after "查看所有", which means any day */
    day: readonly(day),
    model,
    answer,
    currentHourType,
    /** whether the selected time of day includes a row */
    isShown: (row: CalendarRow) =>
      !currentHourType.value || row.filter_css === currentHourType.value,
    handleDateChange,
    handleMonthSwitch,
    search,
  }
}

export type CalendarList<Row extends CalendarRow> = Omit<
  ReturnType<typeof useCalendarList<Row>>,
  'answer'
> & { answer: Readonly<Ref<CalendarListData<Row>>> }
