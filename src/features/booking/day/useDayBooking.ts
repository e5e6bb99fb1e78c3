import { computed, shallowRef } from 'vue'
import { useDraft } from '@/composables'
import { usePage } from '@/kit'
import { $http, $mHelper, dayBounds, sameId } from '@/utils'
import { isEditable, isReplaced } from '../card'
import { draftOf, filledIn, NEW_BOOKING, toBody } from '../draft'
import { MERGING } from '../fields'
import { type Filed, loadRow, REPLACED, reloadOnConflict } from '../requests'
import type { Plan, PlanDraft, VenueBook } from '../types'
import type { DayList } from './useDayList'
import { bookOf } from './useFormBook'
import { type Writer, writerChecks } from './writers'

/** The form on top of a day's list. It adds, edits and moves bookings. */
export function useDayBooking({ day, list, answer }: DayList, writer: Writer) {
  /** Adds the page's book to a booking that has none. */
  const filed = <T extends Partial<Plan>>(plan: T): T => ({
    ...plan,
    book_id: plan.book_id || answer.value.book?.id || '',
    merchant_id: plan.merchant_id || answer.value.book?.merchant_id || '',
  })

  /** The ids in a booking's requests. They name the book in whose list it is shown. */
  function listed(plan: PlanDraft | Plan): Filed {
    const { id: book_id, merchant_id = plan.merchant_id } = bookOf(answer.value, plan)
    return { id: plan.id, book_id, merchant_id }
  }

  const draft = useDraft<PlanDraft, Partial<Plan>>({
    blank: () => draftOf(NEW_BOOKING),
    toForm: draftOf,
    ...MERGING,
    async load(plan) {
      const stored = await loadRow(listed(plan as Plan), writer.source)
      return stored && filed(stored)
    },
    rowsLackFields: true,
    checks: (booking) => writerChecks(writer, booking),
    save(booking, outgoing) {
      const body = toBody(booking.id ? outgoing : filledIn(booking, NEW_BOOKING))
      return $http.put(writer.address(listed(booking)), body).catch(reloadOnConflict(list))
    },
    saved: '保存成功！',
    reload: list.reload,
    guardsEdits: true,
  })
  const { model, isOpen } = draft
  const page = usePage()

  const chosenDay = () => (day.value ? dayBounds(day.value).start_time : '')

  const move = shallowRef<{ of: PlanDraft; from: PlanDraft['date_time'] }>()
  /**
   * The day that the form's booking is being moved from. Closing the form does not end the
   * move. A save, a discard or opening another booking does.
   */
  const origin = computed(() => (move.value?.of === model.value ? move.value.from : undefined))

  function endMove() {
    if (origin.value) draft.discard()
  }

  function setOriginDate() {
    move.value = { of: model.value, from: model.value.date_time }
    isOpen.value = false
    // The new day is picked on the calendar.
    page.scrollTo?.(0)
  }

  function alterData() {
    model.value.date_time = chosenDay()
    isOpen.value = true
  }

  /**
   * Opens the form for a new booking and keeps what was typed before. For another book, the time
   * part and status are cleared.
   */
  function addData(book?: VenueBook, fields?: Partial<PlanDraft>) {
    draft.open({ date_time: chosenDay(), ...fields })
    if (!book || sameId(book.id, model.value.book_id)) return
    const { id: book_id, merchant_id } = book
    Object.assign(model.value, { book_id, merchant_id, ampm: '', cate: '' })
  }

  function editModel(plan: Plan) {
    if (isReplaced(plan)) return $mHelper.toast(REPLACED)
    if (!isEditable(plan)) return $mHelper.toast('您暂无权限')
    draft.open(filed(plan))
  }

  return { writer, draft, origin, addData, editModel, setOriginDate, alterData, endMove }
}

export type DayBooking = ReturnType<typeof useDayBooking>
