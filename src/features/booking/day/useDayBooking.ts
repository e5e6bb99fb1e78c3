import { computed, shallowRef } from 'vue'
import { useDraft } from '@/composables'
import { usePage } from '@/kit'
import { $http, $mHelper, dayBounds, sameId } from '@/utils'
import { isEditable, isReplaced } from '../card'
import { draftOf, NEW_BOOKING, toBody } from '../draft'
import { reloadOnConflict } from '../requests'
import type { Plan, PlanDraft, VenueBook } from '../types'
import type { DayList } from './useDayList'
import { type Writer, writerChecks } from './writers'

/** The form over a day list: it adds a booking, changes one, or moves one to the chosen day. */
export function useDayBooking({ day, list, answer }: DayList, writer: Writer) {
  const draft = useDraft<PlanDraft>({
    blank: () => draftOf(NEW_BOOKING),
    checks: (booking) => writerChecks(writer, booking),
    save: (booking) =>
      $http.put(writer.address(booking), toBody(booking)).catch(reloadOnConflict(list)),
    saved: '保存成功！',
    reload: list.reload,
    guardsEdits: true,
  })
  const { model, isOpen } = draft
  const page = usePage()

  const chosenDay = () => (day.value ? dayBounds(day.value).start_time : '')

  const move = shallowRef<{ of: PlanDraft; from: Pick<PlanDraft, 'date_time' | 'ampm'> }>()
  /** The day that the form's booking is being moved from. A save or a discard ends the move. */
  const origin = computed(() =>
    move.value?.of === model.value ? move.value.from.date_time : undefined,
  )

  /** A move that is given up must not wait in the draft, to be saved with the next change. */
  function endMove() {
    if (move.value) Object.assign(move.value.of, move.value.from)
    move.value = undefined
  }

  function setOriginDate() {
    const { date_time, ampm } = model.value
    move.value = { of: model.value, from: { date_time, ampm } }
    isOpen.value = false
    // The new day is picked on the calendar.
    page.scrollTo?.(0)
  }

  function alterData() {
    model.value.date_time = chosenDay()
    isOpen.value = true
  }

  /** A new booking keeps what was typed. In another book it loses its time part and status. */
  function addData(book?: VenueBook, fields?: Partial<PlanDraft>) {
    endMove()
    draft.open({ date_time: chosenDay(), ...fields })
    if (!book || sameId(book.id, model.value.book_id)) return
    const { id: book_id, merchant_id } = book
    Object.assign(model.value, { book_id, merchant_id, ampm: '', cate: '' })
  }

  function editModel(plan: Plan) {
    if (isReplaced(plan)) return $mHelper.toast('此记录不能更改，请看备注')
    if (!isEditable(plan)) return $mHelper.toast('您暂无权限')
    endMove()
    draft.open(draftOf(plan))
    model.value.book_id ||= answer.value.book?.id ?? ''
    model.value.merchant_id ||= answer.value.book?.merchant_id ?? ''
  }

  return { writer, draft, origin, addData, editModel, setOriginDate, alterData, endMove }
}

export type DayBooking = ReturnType<typeof useDayBooking>
