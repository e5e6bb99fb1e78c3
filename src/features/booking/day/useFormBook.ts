import { computed, ref, shallowRef, watch } from 'vue'
import type { PlanSlot } from '@/features/slots/slots'
import { $http, dayBounds, type Id, int, passOver, sameId } from '@/utils'
import { venueIds } from '../draft'
import type { Plan, PlanDraft, VenueBook } from '../types'
import type { DayBooking } from './useDayBooking'
import { type DayList, type DayListData, venuesOf } from './useDayList'

/** A minimal record of a booking's book, for when the book itself has not loaded. */
export const bareBook = ({ book_id, merchant_id }: PlanDraft | Plan): VenueBook => ({
  id: book_id,
  merchant_id,
  title: '',
})

const bookIn = (data: DayListData, id: Id) =>
  [...venuesOf(data), data.book].find((book) => book && sameId(book.id, id))

/**
 * The book in whose list a booking is shown. That may be another of its venues', if the one that it is
 * filed under is not shared with the member.
 */
export const bookOf = (data: DayListData, plan: PlanDraft | Plan) =>
  [plan.book_id, ...venueIds(plan)].map((id) => bookIn(data, id)).find(Boolean) ??
  data.book ??
  bareBook(plan)

/**
 * The book of the booking in the form, with the time parts of the booking's own day, because the
 * list below may show a month or several books. They are reloaded whenever the form opens, and
 * after the server has refused a save, because somebody else may have taken a time part.
 */
export function useFormBook({ url, query, answer }: DayList, { draft }: DayBooking) {
  const { model } = draft
  const book = computed(() => bookOf(answer.value, model.value))

  /** our choice: `plan_id` asks the server not to count the edited booking against its own time part. */
  const asked = computed(() => {
    const { id: plan_id, date_time } = model.value
    const { id } = book.value
    if (!id || !date_time) return undefined
    return { id, plan_id: plan_id || undefined, ...dayBounds(new Date(int(date_time) * 1000)) }
  })
  const question = computed(() => JSON.stringify(asked.value))
  const answered = shallowRef<{ question: string; slots: PlanSlot[] }>()
  const slots = computed(() =>
    answered.value?.question === question.value ? answered.value?.slots : undefined,
  )
  const loading = ref(false)

  async function load() {
    const [sent, fields] = [question.value, asked.value]
    loading.value = !!fields
    if (!fields) return
    const reply = await $http
      .get<DayListData>(url, { ...query(), page: 1, ...fields })
      .catch(passOver)
    if (sent !== question.value) return
    loading.value = false
    if (!reply) return
    const ampms = reply.data.ampms ?? bookIn(reply.data, fields.id)?.ampms
    answered.value = { question: sent, slots: ampms?.plan ?? [] }
  }

  watch(
    [() => draft.isOpen.value && !draft.btnLoading.value, question],
    ([isWritten]) => isWritten && load(),
  )

  const hasFailed = computed(() => !!asked.value && !loading.value && !slots.value)
  return { book, slots, loading, hasFailed, load }
}
