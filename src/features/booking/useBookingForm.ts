import { computed, type Ref, ref, shallowRef } from 'vue'
import { authorizedPlanEdit } from '@/api/shop'
import { type EditFormOptions, useEditForm } from '@/composables'
import { useMemberPage } from '@/features/signIn/requireMember'
import { useQuery } from '@/kit'
import { $http, formatDay, type Id, isEmptyRecord, sameId } from '@/utils'
import { type DraftSettings, dayChecks, draftOf, NEW_FULL_BOOKING, onVenues } from './draft'
import { provideBooking } from './fields'
import { type BookingKeys, saveBooking } from './requests'
import type { Plan, PlanDraft, VenueBook } from './types'
import { ROOM_PICKER, venuePickerRoute } from './useVenueChoice'

export interface BookingFormData {
  model?: Partial<Plan>
  book?: VenueBook
}

export interface BookingFormOptions<T extends PlanDraft, Data extends BookingFormData>
  extends Partial<Pick<EditFormOptions<T>, 'checks' | 'done' | 'loadsAlways'>> {
  /** where the booking is read, and what is asked besides its keys */
  url?: string
  query?: object
  /** what a new booking is sent with besides the usual fields */
  defaults?: object
  /** keeps what the response brings besides the booking and its book */
  keep?: (data: Data) => void
  /** makes the draft of a record that has other field names than a booking */
  toDraft?: (record: NonNullable<Data['model']>, settings: DraftSettings) => PlanDraft
  save?: (draft: T, keys: BookingKeys) => Promise<unknown>
  /** the page that picks venue, day and time part, unless the query asks for rooms */
  picker?: string
}

const noBook = (): VenueBook => ({ id: '', merchant_id: '', title: '' })

/**
 * A page that adds or changes one booking, drawn by `<edit-form>` around the booking's fields. The
 * page exposes `exposed`, into which its pickers write.
 */
export function useBookingForm<
  T extends PlanDraft = PlanDraft,
  Data extends BookingFormData = BookingFormData,
>({ url = authorizedPlanEdit, ...options }: BookingFormOptions<T, Data> = {}) {
  const { toDraft = draftOf, save = saveBooking } = options
  const { bid, mid, sourceType } = useQuery<{ bid: string; mid: string; sourceType: string }>()
  useMemberPage()
  const book = ref(noBook())
  /** The books of all venues that the picker has handed back. */
  const venueBooks = shallowRef<VenueBook[]>([])
  /** The `bid` of a save. It stays the book that the page was opened for when another is picked. */
  let pageBookId: Id | undefined = bid

  const form = useEditForm<T>({
    checks: dayChecks,
    ...options,
    blank() {
      const came = { ...NEW_FULL_BOOKING, ...options.defaults }
      return draftOf(NEW_FULL_BOOKING, { came }) as T
    },
    titles: ['添加', '编辑'],
    saved: '保存成功！',
    guardsEdits: true,
    picked: { book },
    async load(id) {
      const response = await $http.get<Data>(url, {
        id,
        bid,
        mid,
        merchant_id: mid,
        ...options.query,
      })
      const { data } = response
      if (data.book?.id) book.value = data.book
      options.keep?.(data)
      if (!data.model || isEmptyRecord(data.model)) return { ...response, data: null }
      const draft = toDraft(data.model, { editsTables: true }) as T
      draft.book_id ||= book.value.id
      return { ...response, data: draft }
    },
    save(draft, id) {
      const book_id = draft.book_id || book.value.id
      const merchant_id = book.value.merchant_id || draft.merchant_id
      const keys = { id, bid: pageBookId || book_id, mid: merchant_id || mid || '' }
      return save({ ...draft, book_id, merchant_id }, keys)
    },
  })
  const model: Ref<T> = form.model
  provideBooking({ model, book, record: 'model' })

  const day = computed(() => formatDay(model.value.date_time))

  const pickerRoute = computed(() =>
    venuePickerRoute(model.value, sourceType === 'room' ? ROOM_PICKER : options.picker),
  )

  function removeVenue(at: number) {
    const draft = model.value
    const left = draft.multi_location_name.filter((_, each) => each !== at)
    if (!left.length) return
    const [{ id, name: title }] = left
    const first = venueBooks.value.find((each) => sameId(each.id, id))
    const moved = !sameId(id, draft.book_id)
    Object.assign(draft, onVenues(draft, left, first, '，'))
    if (left.length === 1) draft.multi_location_name = []
    // A loaded booking brings only its first venue's book. Its tables are not those of the next venue.
    if (first) book.value = first
    else if (moved) book.value = { ...book.value, id, title, multi_table: [] }
    pageBookId = id
  }

  return { ...form, book, day, pickerRoute, removeVenue, exposed: { model, book, venueBooks } }
}

export type BookingForm = Pick<
  ReturnType<typeof useBookingForm>,
  'day' | 'pickerRoute' | 'removeVenue'
>
