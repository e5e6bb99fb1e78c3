import type { PlanSlot } from '@/features/slots/slots'
import type { Id, Num } from '@/utils/values'

/** A table of a venue with its number and seats. Bookings refer to it by its index. */
export interface BookTable {
  name: string
  text: string
}

/**
 * The settings of a schedule book. Each list of keys has a second list with the names in the same
 * order.
 */
export interface BookSettings {
  title: string
  sort?: Num
  /** 1: active */
  status: Num
  /** opening and closing time, as indexes in the server's list of times */
  start_at?: Num
  end_at?: Num
  /** the length of an order in minutes, and the minutes that stay free between two orders */
  unit?: Num
  gap?: Num
  /** the days of the week on which it is closed */
  disable_date_id: string[]
  disable_date: string[]
  /** the maximum number of orders in a day, and in one time part */
  max_order_count: Num
  limit: Num
  /** 1: the day is divided into the merchant's own time parts */
  is_open_custom_ampm: Num
  ampms_id: string[]
  ampms: string[]
  /** the statuses that its bookings may have */
  cate_id: string[]
  cate: string[]
  /** 1: a venue, which uses the fields below */
  is_location: Num
  location?: string
  hold_min?: string
  hold_max?: string
  multi_table: BookTable[]
}

/** A schedule book in a list. It is the booking calendar of one venue, room or service. */
export interface Book extends Omit<BookSettings, 'ampms'> {
  id: Id
  merchant_id: Id
  planner_merchant_member_id?: Id
  create_at: Num
  update_at: Num
  /** its own time parts; staff's lists contain each name as a record */
  ampms?: (string | { value: string })[]
}

/** A book as sent with bookings, for a single day. */
export interface DayBook extends Omit<Book, 'ampms'> {
  /** its settings as readable texts */
  alter?: Partial<Record<'start_at' | 'end_at' | 'unit' | 'gap', string>>
  /** the names of its statuses, as a list and by key */
  cateList?: string[]
  cateListKv?: Record<string, string>
  ampms?: { plan?: PlanSlot[] }
}

/** A time part defined by the merchant, such as "午宴". */
export interface BookTime {
  id?: Id
  book_id?: Id
  /** the key of the part of the day that it belongs to */
  pid: Id
  name: string
  floating_fee: Num
  sort?: Num
  /** 1: active */
  status: Num
}
