import { orders } from '../orders/samples'

/** A code that the buyer of a service shows and the shop's people write off. */
export interface VirtualCode {
  id: number
  code: string
  /** the order and its line that it was issued for */
  order_id: number
  line_id: number
  /** Unix seconds; 0 while unused */
  use_time: number
}

/** One for every service that was paid; those of completed orders are used. */
export const virtualCodes = (): VirtualCode[] =>
  orders()
    .filter(({ pay_time, rest, lines }) => pay_time && !rest && lines[0].is_virtual)
    .map(({ id, lines: [line], finish_time }, at) => ({
      id: at + 1,
      code: String(830215740000 + id * 7919),
      order_id: id,
      line_id: line.id,
      use_time: finish_time,
    }))
