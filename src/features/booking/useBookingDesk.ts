import { computed, ref, shallowRef, watch } from 'vue'
import { useDraft } from '@/composables'
import type { PlanSlot } from '@/features/slots/slots'
import { onReachBottom, usePage, useQuery, useWideLayout } from '@/kit'
import { $http, $mRouter, newestOnly, passOver, sameId } from '@/utils'
import type { Route } from '@/utils/router'
import { bookingActs, editRoute } from './actions'
import { type Narrowing, narrowingQuery, scopeQuery, toBook, toMerchant } from './calendarQuery'
import { dayChecks, draftOf, filledIn, NEW_FULL_BOOKING, venueOf, withTables } from './draft'
import { MERGING, provideBooking } from './fields'
import { type BookingSource, type Filed, loadRow, reloadOnConflict, saveBooking } from './requests'
import type { AuthedBooks, CalendarListData, Plan, PlanDraft, VenueBook } from './types'
import { useBlink } from './useBlink'
import {
  type CalendarList,
  type CalendarListOptions,
  type CalendarRow,
  useCalendarList,
} from './useCalendarList'
import { useVenueChoice } from './useVenueChoice'

export type DeskRow = CalendarRow & Filed & Pick<Plan, 'multi_location_name' | 'book'>

export interface DeskOptions<Row, Data>
  extends Omit<CalendarListOptions<Row, Data>, 'dayResetsChip'> {
  /**
   * The page is about private rooms. It starts with them, and shows filters for banquets and rooms.
   * Several venues can be chosen, and the editor has a field for their tables.
   */
  rooms?: boolean
  /** the route of the form for a row, for windows without room for the editor */
  formRoute?: (row: Row) => Route
  /** the endpoint that returns a row's booking */
  source?: BookingSource
  /** finds the booking's ids in a row that is not a booking itself */
  planIn?: (row: Row) => Filed
  /** converts a record whose field names differ from those of a booking */
  toForm?: (record: Row) => PlanDraft
  /** called when the user filters the list by a shop or book */
  narrowed?: () => void
  save?: (draft: PlanDraft, outgoing: object) => Promise<unknown>
}

/**
 * A calendar list with the day's venues and, in a wide window, an editor. `<BookingDesk>` renders
 * it. The page exposes `exposed` for the dictionary picker.
 */
export function useBookingDesk<
  Row extends DeskRow = Plan,
  Data extends CalendarListData<Row> = CalendarListData<Row>,
>(options: DeskOptions<Row, Data>) {
  const { formRoute = (row) => editRoute(row), planIn = (row): Filed => row } = options
  const { rooms } = options
  const toForm = (options.toForm ?? draftOf) as (record: Filed) => PlanDraft
  const save: typeof options.save = options.save ?? saveBooking
  const query = useQuery<{ id: string; displayType: string }>()
  const isWide = useWideLayout()
  const displayType = ref<'plan' | 'book'>(query.displayType === 'book' ? 'book' : 'plan')
  const planType = ref(rooms ? 3 : 0)
  const current = shallowRef<Narrowing>({})
  const groups = shallowRef<AuthedBooks[]>([])

  const deskQuery = () => ({
    id: query.id,
    version: isWide.value ? 'pc' : undefined,
    planType: planType.value || undefined,
    ...narrowingQuery(current.value),
    ...options.query?.(),
  })
  const calendar = useCalendarList<Row, Data>({
    ...options,
    dayResetsChip: rooms,
    moreOn: 'call',
    restartOn: [planType, current, ...(options.restartOn ?? [])],
    query: deskQuery,
    keep(data, page) {
      options.keep?.(data, page)
      if (page === 1) showVenues(data).catch(passOver)
    },
  })

  const venueRequests = newestOnly()
  async function showVenues(data: Data) {
    const isOutdated = venueRequests.begin()
    const { day, search } = calendar.scope.value
    // A search request has no day, so the chosen day's time parts need a request of their own.
    const ofDay = () =>
      $http.quiet.get<Data>(options.url, { ...scopeQuery({ day }), ...deskQuery(), page: 1 })
    const { authedbooks } = search ? (await ofDay()).data : data
    if (!authedbooks || isOutdated()) return
    groups.value = authedbooks
    for (const { books } of authedbooks) books?.forEach(choice.remember)
  }

  const { list } = calendar
  onReachBottom(() => !isWide.value && displayType.value === 'plan' && list.more())
  // Searches and filters are chosen far down the page, but their results begin at its top.
  const page = usePage()
  watch([() => calendar.scope.value.search, current], ([search]) => {
    page.scrollTo?.(0, false)
    // A search finds bookings, not venues.
    if (search) displayType.value = 'plan'
  })

  const draft = useDraft<PlanDraft, Filed>({
    blank: () => draftOf(NEW_FULL_BOOKING),
    toForm,
    ...MERGING,
    load: (row) => loadRow<Filed>(row, options.source),
    rowsLackFields: true,
    checks: dayChecks,
    save(booking, outgoing) {
      const sent = booking.id ? outgoing : filledIn(booking, NEW_FULL_BOOKING)
      const body = rooms ? withTables(sent, booking, choice.book.value) : sent
      return save(booking, body).catch(reloadOnConflict(list))
    },
    saved: '保存成功！',
    guardsEdits: true,
    reload: list.reload,
  })
  const choice = useVenueChoice(draft, calendar.day, options.source?.keysOf)
  provideBooking({ model: draft.model, book: choice.book, record: 'pcModel' })
  const editsInline = computed(() => isWide.value && !choice.isPicker)
  const hasEditor = computed(() => editsInline.value && (choice.mayAdd.value || draft.isEdit.value))
  const flash = { book: useBlink(), plan: useBlink() }

  const followDraft = () => {
    choice.isMulti.value = choice.venues.value.length > 0
  }
  watch(draft.turn, followDraft, { flush: 'sync' })

  // The venue picker can return several venues.
  watch(choice.venues, (venues) => {
    if (venues.length > 1) choice.isMulti.value = true
  })

  /**
   * Discards the edits of a stored booking and returns to the new one. A second tap clears that as
   * well.
   */
  function doPcEmpty() {
    if (draft.isEdit.value) draft.open()
    else draft.discard()
  }

  function edit(row: Row) {
    if (!editsInline.value) return $mRouter.push(formRoute(row))
    if (row.book) choice.remember(row.book)
    draft.open(planIn(row))
  }

  function deleted(row: Row) {
    if (sameId(draft.model.value.id, row.id)) draft.discard()
  }

  function narrow(to: Narrowing) {
    current.value = to
    displayType.value = 'plan'
    if (isWide.value) planType.value = 0
    options.narrowed?.()
  }

  return {
    groups,
    choice,
    flash,
    selectMerchant: ({ merchant }: AuthedBooks) =>
      narrow(toMerchant(current.value, venueOf(merchant))),
    selectBook: (book: VenueBook) => narrow(toBook(current.value, venueOf(book), book.merchant_id)),
    selectTimePart(book: VenueBook, slot?: PlanSlot) {
      flash.plan.light(slot?.pids)
      choice.choose(book, slot)
    },
    calendar,
    draft,
    isWide,
    hasEditor,
    rooms,
    displayType,
    planType,
    current,
    doPcEmpty,
    edit,
    /** the handlers for the buttons on a card */
    act: bookingActs<Row>({ edit, deleted, reload: list.reload, source: options.source }),
    exposed: { model: calendar.model, pcModel: draft.model },
  }
}

export type Desk<Row extends DeskRow> = Omit<ReturnType<typeof useBookingDesk<Row>>, 'calendar'> & {
  calendar: CalendarList<Row>
}

/** The parts of a desk that the venue panels need, whatever the type of its rows. */
export type DeskVenues = Pick<
  Desk<DeskRow>,
  'choice' | 'flash' | 'selectMerchant' | 'selectBook' | 'selectTimePart'
>
