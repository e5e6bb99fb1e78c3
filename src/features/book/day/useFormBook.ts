import { ref, shallowRef, watch } from 'vue'
import type { PlanDraft, VenueBook } from '@/features/booking/types'
import { dayBounds } from '@/features/plan/slots'
import { $http, int, passOver, sameId } from '@/utils'
import type { DayBooking } from './useDayBooking'
import { type DayList, type DayListData, venuesOf } from './useDayList'

/** What a booking itself says of its book. */
export const bareBook = ({ book_id, merchant_id }: PlanDraft): VenueBook => ({
  id: book_id,
  merchant_id,
  title: '',
})

/**
 * The book of the form's booking, with the time parts of the booking's own day: the list below may
 * show a month or several books. Asked whenever the form opens and after a save that was refused,
 * since somebody else may have taken a part.
 */
export function useFormBook({ url, query }: DayList, { draft }: DayBooking) {
  const book = shallowRef<VenueBook>()
  const loading = ref(false)

  watch(
    [() => draft.isOpen.value && !draft.btnLoading.value, draft.model],
    async ([isWritten, { book_id, date_time }], _, onOvertaken) => {
      if (!isWritten) return
      const isSameBook = book.value && sameId(book.value.id, book_id)
      if (!isSameBook) book.value = undefined
      loading.value = !!book_id
      if (!book_id) return
      let isOvertaken = false
      onOvertaken(() => {
        isOvertaken = true
      })
      const day = date_time ? dayBounds(new Date(int(date_time) * 1000)) : undefined
      const answer = await $http
        .get<DayListData>(url, { ...query(), page: 1, id: book_id, ...day })
        .catch(passOver)
      if (isOvertaken) return
      const data = answer?.data ?? {}
      const venue = venuesOf(data).find(({ id }) => sameId(id, book_id))
      const found = venue ?? data.book ?? book.value
      book.value = found && { ...found, ampms: day && (venue?.ampms ?? data.ampms) }
      loading.value = false
    },
  )

  return { book, loading }
}
