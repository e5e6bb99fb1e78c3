import { computed, type Ref, ref, shallowRef } from 'vue'
import { type EditFormOptions, useBusy, useEditForm } from '@/composables'
import { useMemberPage } from '@/features/signIn/requireMember'
import { useQuery } from '@/kit'
import { formatDay, type Id, isEmptyRecord, sameId } from '@/utils'
import { dayChecks, draftOf, filledIn, NEW_FULL_BOOKING, onVenues, withTables } from './draft'
import { MERGING, provideBooking } from './fields'
import {
  type BookingKeys,
  type BookingSource,
  loadBook,
  loadBooking,
  saveBooking,
} from './requests'
import type { Plan, PlanDraft, VenueBook } from './types'
import { ROOM_PICKER, venuePickerRoute } from './useVenueChoice'

export interface BookingFormData {
  model?: Partial<Plan>
  book?: VenueBook
}

export interface BookingFormOptions<T extends PlanDraft, Data extends BookingFormData>
  extends BookingSource,
    Partial<Pick<EditFormOptions<T>, 'checks' | 'done' | 'labels' | 'loadsAlways'>> {
  /** additional fields of a new booking */
  defaults?: object
  /** receives the response, for its other fields */
  keep?: (data: Data) => void
  /** converts a record whose field names differ from those of a booking */
  toForm?: (record: NonNullable<Data['model']>) => PlanDraft
  save?: (draft: T, outgoing: object, keys: BookingKeys) => Promise<unknown>
  /**
   * the route of the page for choosing venue, day and time part, unless the query asks for rooms
   */
  picker?: string
}

const noBook = (): VenueBook => ({ id: '', merchant_id: '', title: '' })

/**
 * The form page of a single booking. Render it with `<edit-form>` around the booking's fields. The
 * page exposes `exposed` for its pickers.
 */
export function useBookingForm<
  T extends PlanDraft = PlanDraft,
  Data extends BookingFormData = BookingFormData,
>(options: BookingFormOptions<T, Data> = {}) {
  const { toForm = draftOf, save = saveBooking } = options
  const { bid, mid, sourceType } = useQuery<{ bid: string; mid: string; sourceType: string }>()
  useMemberPage()
  const book = ref(noBook())
  /** The books of all venues returned by the picker. */
  const venueBooks = shallowRef<VenueBook[]>([])
  /** The `bid` parameter of a save. It stays the same if another book is picked. */
  let pageBookId: Id | undefined = bid

  const defaults = { ...NEW_FULL_BOOKING, ...options.defaults }
  const blank = () => draftOf(defaults) as T

  const form = useEditForm<T, NonNullable<Data['model']>>({
    checks: dayChecks,
    ...options,
    blank,
    toForm: (record) => (isEmptyRecord(record) ? blank() : (toForm(record) as T)),
    ...MERGING,
    labels: { ...MERGING.labels, ...options.labels },
    titles: ['添加', '编辑'],
    saved: '保存成功！',
    guardsEdits: true,
    picked: { book },
    async load(id) {
      const response = await loadBooking<Data>({ id, bid, mid }, options)
      const { data } = response
      if (data.book?.id) book.value = data.book
      options.keep?.(data)
      return { ...response, data: data.model }
    },
    save(draft, id, outgoing) {
      const book_id = draft.book_id || book.value.id
      // After a question about two halls, the form may show the other one's book.
      const shop = !draft.merchant_id || sameId(book.value.id, book_id) ? book.value : draft
      const merchant_id = shop.merchant_id || draft.merchant_id
      const keys = { id: draft.id || id, bid: pageBookId || book_id, mid: merchant_id || mid || '' }
      const sent = keys.id ? outgoing : filledIn(draft, defaults)
      return save(draft, { ...withTables(sent, draft, book.value), book_id, merchant_id }, keys)
    },
  })
  const model: Ref<T> = form.model
  provideBooking({ model, book, record: 'model' })

  const day = computed(() => formatDay(model.value.date_time))

  const pickerRoute = computed(() =>
    venuePickerRoute(model.value, sourceType === 'room' ? ROOM_PICKER : options.picker),
  )

  const bookOf = (id: Id) => [book.value, ...venueBooks.value].find((each) => sameId(each.id, id))
  const { run } = useBusy()
  const removeVenue = (at: number) =>
    run(async () => {
      const draft = model.value
      const left = draft.multi_location_name.filter((_, each) => each !== at)
      if (!left.length) return
      const placed = onVenues(draft, left, bookOf, '，')
      const { book_id: id } = placed
      if (id) {
        // The booking came with one venue's book only, and the next one may belong to another shop.
        const next = bookOf(id) ?? (await loadBook(id))
        book.value = next ?? { id, merchant_id: draft.merchant_id, title: left[0].name }
        placed.merchant_id = book.value.merchant_id
        pageBookId = id
      }
      if (left.length === 1) placed.multi_location_name = []
      Object.assign(draft, placed)
    })

  return { ...form, book, day, pickerRoute, removeVenue, exposed: { model, book, venueBooks } }
}

export type BookingForm = Pick<
  ReturnType<typeof useBookingForm>,
  'day' | 'pickerRoute' | 'removeVenue'
>
