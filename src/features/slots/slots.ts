import { int } from '@/utils/values'

/** A time part of a day, as calculated by the server from a schedule book. */
export interface PlanSlot {
  /** label, such as "晚宴" or "9:00" */
  n: string
  /** 1 free, 0 booked (perhaps with places left), -1 past */
  v: number | string
  /** above 0: not bookable */
  nos: number | string
  /** the number of places, and how many are taken */
  lmt: number | string
  cnt: number | string
  /** its index, and the index of the next booked part (0 if there is none) */
  ndx: number | string
  nrst: number | string
  /** how many parts stay free after a booking, and how many parts one booking occupies */
  cl: number | string
  mn: number | string
  /**
   * only for staff: a text that replaces the label, the name of a style, and the ids of the
   * bookings
   */
  atext?: string
  css?: string
  pids?: (number | string)[]
}

export type SlotTap = 'chosen' | { refusal: string }

/** Whether a booking that starts here would overlap the next one. */
const isTooClose = ({ nrst, ndx, cl, mn }: PlanSlot) =>
  int(nrst) > 0 && int(nrst) - int(ndx) < int(cl) + int(mn)

/** The result of a tap on a time part, for all pickers of the app. */
export function tapSlot(slot: PlanSlot): SlotTap {
  if (int(slot.v) < 1 && int(slot.cnt) >= int(slot.lmt))
    return { refusal: int(slot.v) === -1 ? '此时间段已失效' : '此时间段已被预定' }
  if (int(slot.nos) > 0) return { refusal: '此时间段不可定' }
  if (isTooClose(slot)) return { refusal: '距离下一个订单时间太近' }
  return 'chosen'
}

/** Whether a part can be booked. Staff can still tap one in the past to record a booking. */
export const isOffered = (slot: PlanSlot) => int(slot.v) !== -1 && tapSlot(slot) === 'chosen'

/**
 * The remaining places of a part that already has bookings, or 0 if the number is not shown. Shoppers
 * do not see places that are too close to the next booking.
 */
export function placesLeft(slot: PlanSlot, forShoppers = false): number {
  if (int(slot.v) !== 0 || int(slot.nos) > 0 || (forShoppers && isTooClose(slot))) return 0
  return Math.max(0, int(slot.lmt) - int(slot.cnt))
}

export function slotStatus(slot: PlanSlot, free = '可定'): string {
  if (int(slot.v) === -1) return '失效'
  if (int(slot.v) !== 1) return '已定'
  if (int(slot.nos) > 0) return '不可定'
  return isTooClose(slot) ? '请勿点' : free
}

/** Whether a booking that starts at part `chosen` also occupies the part at `index`. */
export function isFilled(slots: readonly PlanSlot[], index: number, chosen: number): boolean {
  return index === chosen || (index > chosen && index - chosen < int(slots[index]?.mn))
}
