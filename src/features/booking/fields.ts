import { type InjectionKey, inject, provide, type Ref } from 'vue'
import type { PlanDraft, VenueBook } from './types'

/** The booking that the fields of a page edit. */
interface EditedBooking {
  model: Ref<PlanDraft>
  book: Readonly<Ref<VenueBook>>
  /** the name under which the page exposes it to the dictionary picker */
  record: 'model' | 'pcModel'
}
const BOOKING: InjectionKey<EditedBooking> = Symbol('booking')

export const provideBooking = (booking: EditedBooking) => provide(BOOKING, booking)

export function useBookingFields() {
  const booking = inject(BOOKING) as EditedBooking
  /** Whether the member's rights on the book keep this field as it is. */
  const isLocked = (name: string) => !!booking.book.value.readonly?.includes(name)
  return { ...booking, isLocked }
}
