import { int } from '@/utils/values'

/** One time part of one day, as the platform computes it from a schedule book. */
export interface PlanSlot {
  /** label, such as "晚宴" or "9:00" */
  n: string
  /** 1 free, 0 booked (perhaps with places left), -1 past */
  v: number | string
  /** above 0: not bookable */
  nos: number | string
  /** places, and how many of them are taken */
  lmt: number | string
  cnt: number | string
  /** its position, and that of the next booked part (0 for none) */
  ndx: number | string
  nrst: number | string
  /** parts kept free after a booking, and parts that one booking fills */
  cl: number | string
  mn: number | string
  /** for staff: a text in place of the label, a style's name, and the bookings in this part */
  atext?: string
  css?: string
  pids?: (number | string)[]
}

export type SlotTap = 'chosen' | { refusal: string }

/** A booking that began here would run into the next one. */
const isTooClose = ({ nrst, ndx, cl, mn }: PlanSlot) =>
  int(nrst) > 0 && int(nrst) - int(ndx) < int(cl) + int(mn)

/** What a tap on a time part does, in every picker of the app. */
export function tapSlot(slot: PlanSlot): SlotTap {
  if (int(slot.v) < 1 && int(slot.cnt) >= int(slot.lmt))
    return { refusal: int(slot.v) === -1 ? '此时间段已失效' : '此时间段已被预定' }
  if (int(slot.nos) > 0) return { refusal: '此时间段不可定' }
  if (isTooClose(slot)) return { refusal: '距离下一个订单时间太近' }
  return 'chosen'
}

/** Whether a part is offered. Staff may still tap one that is past, to write down what has been. */
export const isOffered = (slot: PlanSlot) => int(slot.v) !== -1 && tapSlot(slot) === 'chosen'

/** The places left in a part that is booked but not full; 0 where none are to be told. */
export function placesLeft(slot: PlanSlot): number {
  if (int(slot.v) !== 0 || tapSlot(slot) !== 'chosen') return 0
  return int(slot.lmt) - int(slot.cnt)
}

export function slotStatus(slot: PlanSlot, free = '可定'): string {
  if (int(slot.v) === -1) return '失效'
  if (int(slot.v) !== 1) return '已定'
  if (int(slot.nos) > 0) return '不可定'
  return isTooClose(slot) ? '请勿点' : free
}

/** Whether a booking from part `chosen` on also fills the part at `index`. */
export function isFilled(slots: readonly PlanSlot[], index: number, chosen: number): boolean {
  return index === chosen || (index > chosen && index - chosen < int(slots[index]?.mn))
}
