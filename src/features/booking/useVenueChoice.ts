import { computed, type Ref, ref, shallowReactive } from 'vue'
import { type Draft, handBack, useBusy } from '@/composables'
import type { PlanSlot } from '@/features/slots/slots'
import { useQuery, useStack } from '@/kit'
import { $mHelper, formatDay, hasId, type Id, sameId } from '@/utils'
import type { Route } from '@/utils/router'
import { atTime, onVenues, venueIds, venueOf, venuesIn, withoutStatus } from './draft'
import { type BookingSource, keysOf, loadBook } from './requests'
import type { PlanDraft, Venue, VenueBook } from './types'

export const ROOM_PICKER = '/pages/staff/apply/plan/room'

/**
 * The route of the page for choosing a booking's venue, day and time part. It begins with `day` if the
 * booking has none yet.
 */
export function venuePickerRoute(
  { multi_location_name: venues, ampm, date_time }: PlanDraft,
  route = '/pages/staff/apply/plan/location',
  day = '',
): Route {
  return {
    route,
    query: {
      data_type: 'customer_edit',
      source: 1,
      displayType: 'book',
      actDate: formatDay(date_time) || day,
      msData: venues.length ? venues : undefined,
      oldAmpm: ampm || undefined,
    },
  }
}

/**
 * Writes the chosen venues, day and time part into the draft. If a booking form has opened the page
 * (`source=1`), the choice is returned to that form.
 */
export function useVenueChoice(
  { model: draft, isSending }: Pick<Draft<PlanDraft>, 'model' | 'isSending'>,
  day: Readonly<Ref<string>>,
  keys: BookingSource['keysOf'] = keysOf,
) {
  const { source, msData } = useQuery<{ source: string; msData: string }>()
  const { below } = useStack()
  // A list with an editor keeps its booking in `pcModel`, and its search in `model`.
  const record = below.value?.exposed.value?.pcModel ? 'pcModel' : 'model'
  const formBelow = () => below.value?.exposed.value?.[record] as PlanDraft | undefined
  const isPicker = source === '1' && !!formBelow()

  draft.value.multi_location_name = venuesIn(msData)
  const venues = computed(() => draft.value.multi_location_name)
  /** Whether a tap adds a venue instead of replacing the chosen one. */
  const isMulti = ref(venues.value.length > 0)

  /** Every book that the page has listed, because a filter may hide the chosen one. */
  const known = shallowReactive(new Map<string, VenueBook>())
  const bookOf = (id: Id) => known.get(String(id))
  const remember = (book: VenueBook) => known.set(String(book.id), book)
  // A list of rooms lacks the hall that the form's booking is filed under.
  const held = below.value?.exposed.value?.book as VenueBook | undefined
  if (isPicker && held?.id) remember(held)

  /**
   * The book that these venues are filed under or, if that is not shared with the member, the first of
   * the others that is.
   */
  const bookAmong = (filedUnder: Id, ids: Id[]) => [filedUnder, ...ids].map(bookOf).find(Boolean)

  const book = computed<VenueBook>(() => {
    const { book_id: id, merchant_id, location: title } = draft.value
    // A stored booking may be requested by another book, whose tables its own form shows as well.
    const shown = keys(draft.value).bid || id
    return bookAmong(shown, venueIds(draft.value)) ?? { id, merchant_id, title }
  })

  const has = (id: Id) => hasId(venueIds(draft.value), id)

  function setVenues(chosen: Venue[]) {
    const fields = chosen.length && onVenues(draft.value, chosen, bookOf)
    Object.assign(draft.value, fields || { multi_location_name: [] })
  }

  const { run } = useBusy()
  const remove = (at: number) =>
    run(async () => {
      const form = draft.value
      const left = venues.value.filter((_, each) => each !== at)
      const ids = left.map(({ id }) => id)
      // The next venue may belong to another shop, and a filter may have kept it off the list.
      if (left.length && !hasId(ids, form.book_id) && !bookOf(ids[0])) {
        const next = await loadBook(ids[0])
        if (next) remember(next)
      }
      if (form === draft.value && !isSending.value) setVenues(left)
    })

  /** Returns the choice to the form below. If no venue was tapped, there is none. */
  function mobileBack() {
    const form = formBelow()
    const chosen = isMulti.value ? venues.value : [venueOf(book.value)]
    const { date, ampm } = draft.value
    if (!form || !date || !chosen.length) return handBack({})
    const placed = onVenues(form, chosen, bookOf)
    const { book_id, merchant_id } = { ...form, ...placed }
    const listed = bookAmong(
      book_id,
      chosen.map(({ id }) => id),
    )
    const fields = {
      ...placed,
      ...(chosen.length === 1 && { multi_location_name: [] }),
      ...atTime(day.value || date, ampm),
      ...withoutStatus(listed),
    }
    handBack({
      book: listed ?? { id: book_id, merchant_id, title: chosen[0].name },
      venueBooks: chosen.flatMap(({ id }) => bookOf(id) ?? []),
      ...Object.fromEntries(
        Object.entries(fields).map(([name, each]) => [`${record}.${name}`, each]),
      ),
    })
  }

  /** our choice: any time part can be picked, and the server refuses a taken one at the save. */
  function choose(venue: VenueBook, slot?: PlanSlot) {
    if (isSending.value) return
    if (!day.value) return $mHelper.toast('请选日期')
    Object.assign(draft.value, atTime(day.value, slot?.n))
    if (isMulti.value) {
      const isListed = venues.value.some(({ id }) => sameId(id, venue.id))
      return setVenues(isListed ? venues.value : [...venues.value, venueOf(venue)])
    }
    // Another time in the same venue does not change the booking's status.
    if (!sameId(draft.value.book_id, venue.id)) Object.assign(draft.value, withoutStatus(venue))
    setVenues([venueOf(venue)])
    draft.value.multi_location_name = []
    if (isPicker) mobileBack()
  }

  /** The label of a venue's selected time part on the displayed day. */
  function partIn({ id }: VenueBook) {
    const { date_time, ampm, ampm_pid } = draft.value
    const isThatDay = !!day.value && formatDay(date_time) === day.value
    return isThatDay && has(id) ? ampm_pid || ampm : ''
  }

  return {
    isPicker,
    isMulti,
    venues,
    /** the book whose tables and status names are shown; its id is empty until one is chosen */
    book,
    remember,
    /** whether the member may add a booking to at least one of the books */
    mayAdd: computed(() =>
      [...known.values()].some((each) => !each.readonly?.includes('date_time')),
    ),
    has,
    partIn,
    choose,
    remove,
    mobileBack,
  }
}
