import { computed, type Ref, ref } from 'vue'
import { authorizedPlanEdit } from '@/api/shop'
import { type EditFormOptions, useEditForm } from '@/composables'
import { useMemberPage } from '@/features/signIn/requireMember'
import { useQuery } from '@/kit'
import { $http, formatDay, passOver, sameId } from '@/utils'
import { blankDraft, dayChecks, draftOf, onVenues } from './draft'
import { provideBooking } from './fields'
import { saveBooking } from './requests'
import type { Plan, PlanDraft, VenueBook } from './types'
import { ROOM_PICKER, venuePickerRoute } from './useVenueChoice'

export interface BookingFormData {
  model?: Partial<Plan>
  book?: VenueBook
}

export interface BookingFormOptions<T extends PlanDraft, Data extends BookingFormData>
  extends Partial<Pick<EditFormOptions<T>, 'blank' | 'checks' | 'save' | 'done' | 'loadsAlways'>> {
  /** where the booking is read, and what is asked besides its keys */
  url?: string
  query?: object
  /** keeps what the answer brings besides the booking and its book */
  keep?: (data: Data) => void
  /** the booking that the answer's record stands for, where it is not the record itself */
  planOf?: (record: NonNullable<Data['model']>) => Partial<Plan>
  /** the page that picks venue, day and time part, unless the query asks for rooms */
  picker?: string
}

const noBook = (): VenueBook => ({ id: '', merchant_id: '', title: '' })

/**
 * A page that adds or changes one booking, drawn by `<edit-form>` around the booking's fields. The
 * page exposes `model` and `book`, into which its pickers write.
 */
export function useBookingForm<
  T extends PlanDraft = PlanDraft,
  Data extends BookingFormData = BookingFormData,
>({ url = authorizedPlanEdit, ...options }: BookingFormOptions<T, Data> = {}) {
  const { bid, mid, sourceType } = useQuery<{ bid: string; mid: string; sourceType: string }>()
  useMemberPage()
  const book = ref(noBook())

  const form = useEditForm<T>({
    blank: blankDraft as () => T,
    checks: dayChecks,
    save: saveBooking,
    ...options,
    titles: ['添加', '编辑'],
    saved: '保存成功！',
    async load(id) {
      const answer = await $http.get<Data>(url, {
        id,
        bid,
        mid,
        merchant_id: mid,
        ...options.query,
      })
      const { data } = answer
      if (data.book) book.value = data.book
      options.keep?.(data)
      const plan = data.model && (options.planOf?.(data.model) ?? data.model)
      return { ...answer, data: plan ? (draftOf(plan) as T) : null }
    },
  })
  const model: Ref<T> = form.model
  provideBooking({ model, book, record: 'model' })

  const day = computed(() => formatDay(model.value.date_time))

  const pickerRoute = computed(() =>
    venuePickerRoute(model.value, sourceType === 'room' ? ROOM_PICKER : options.picker),
  )

  /** The tables and status names on offer are those of the first venue. */
  async function followFirstVenue() {
    const { book_id: id, merchant_id, location: title } = model.value
    if (sameId(book.value.id, id)) return
    book.value = { id, merchant_id, title }
    const { data } = await $http.quiet.get<BookingFormData>(authorizedPlanEdit, { bid: id })
    if (data.book && sameId(book.value.id, id)) book.value = data.book
  }

  function removeVenue(at: number) {
    const left = model.value.multi_location_name.filter((_, each) => each !== at)
    if (!left.length) return
    Object.assign(model.value, onVenues(model.value, left, undefined, '，'))
    if (left.length === 1) model.value.multi_location_name = []
    followFirstVenue().catch(passOver)
  }

  return { ...form, book, day, pickerRoute, removeVenue }
}

export type BookingForm = Pick<
  ReturnType<typeof useBookingForm>,
  'day' | 'pickerRoute' | 'removeVenue'
>
