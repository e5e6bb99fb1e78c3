import type { PlanSlot } from '@/features/slots/slots'
import type { Id, Num } from '@/utils/values'

/** A table of a venue: its number, and how many it seats. Bookings name it by its position. */
export interface BookTable {
  name: string
  text: string
}

/** What a merchant sets of a schedule book. Each list of keys has its list of names, in step. */
export interface BookSettings {
  title: string
  sort?: Num
  /** 1 in use */
  status: Num
  /** the order window: positions in the server's list of clock times */
  start_at?: Num
  end_at?: Num
  /** minutes that one order lasts, and that stay free between two */
  unit?: Num
  gap?: Num
  /** closed week days */
  disable_date_id: string[]
  disable_date: string[]
  /** most orders a day, and in one time part */
  max_order_count: Num
  limit: Num
  /** 1: the day is cut into the merchant's own time parts */
  is_open_custom_ampm: Num
  ampms_id: string[]
  ampms: string[]
  /** the status names that its bookings may carry */
  cate_id: string[]
  cate: string[]
  /** 1: a venue, with the fields below */
  is_location: Num
  location?: string
  hold_min?: string
  hold_max?: string
  multi_table: BookTable[]
}

/** A schedule book: the booking calendar of one venue, room or service, as lists bring it. */
export interface Book extends Omit<BookSettings, 'ampms'> {
  id: Id
  merchant_id: Id
  planner_merchant_member_id?: Id
  create_at: Num
  update_at: Num
  /** its own time parts: the lists of staff bring each name as a record */
  ampms?: (string | { value: string })[]
}

/** A book as it comes with bookings: for one day. */
export interface DayBook extends Omit<Book, 'ampms'> {
  /** its settings in words */
  alter?: Partial<Record<'start_at' | 'end_at' | 'unit' | 'gap', string>>
  /** its status names, and the same by their keys */
  cateList?: string[]
  cateListKv?: Record<string, string>
  ampms?: { plan?: PlanSlot[] }
}

/** A merchant's own time part, such as "午宴". */
export interface BookTime {
  id?: Id
  book_id?: Id
  /** the part of the day that it falls under */
  pid: Id
  name: string
  floating_fee: Num
  sort?: Num
  /** 1 in use */
  status: Num
}
