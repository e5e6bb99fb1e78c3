import type { CalendarMark } from '@/components/qv-calendar/month'
import type { Offered } from '@/features/book/choices'
import type { BookTable } from '@/features/book/types'
import type { Order } from '@/features/order/types'
import type { PlanSlot } from '@/features/slots/slots'
import type { Id, Num } from '@/utils'

/** A book on which a booking is, or a shop or book by which a list is filtered. */
export interface Venue {
  id: Id
  name: string
}

/** The status of a customer's account. */
export interface CustomerTags {
  label?: string
  status?: Num
  buy?: Num
  buy_label?: string
}

/** Flags are 1 or 0. */
export interface PlanOptions {
  concept_image?: string[]
  agreement?: string[]
  document_image?: string[]
  need_group?: Num
  group_status?: Num
  wechat_added?: Num
  /** the customers can order dishes in advance, from the menu `reservation_cate_id` */
  reservation?: Num
  reservation_cate_id?: Id
}

/** The fields of a booking that staff can edit. */
interface PlanFields {
  id: Id
  /** the book that it is filed under, which is that of one of its venues */
  book_id: Id
  merchant_id: Id
  date: string
  /** Unix seconds of the day's start */
  date_time: Num
  /** the time as displayed, which staff can edit; `ampm_pid` keeps the time part's label */
  ampm: string
  ampm_pid?: string
  /** minutes */
  duration?: Num
  location: string
  /** a note about the place */
  location_name?: string
  /** empty if the booking has a single venue */
  multi_location_name?: Venue[]
  member_name: string
  member_phone: string
  member2_name: string
  member2_phone: string
  guest_no?: Num
  guest_no_text?: string
  money: Num
  paid: Num
  /** the status, and its key in the book */
  cate: string
  cate_id?: Id
  /** 1: occupies the time part, so that nobody else can book it */
  status: Num
  /** 1: the hotel or decoration is paid */
  location_status?: Num
  source_id?: Id
  source_name?: string
  business_type?: Id
  business_type_name?: string
  business_alter_name?: string
  salesman_id?: Id
  salesman_name?: string
  /** the second advisor, and the banquet manager */
  salesman2_id?: Id
  salesman2_name?: string
  waiter_id?: Id
  waiter_name?: string
  /** the date of the contract's signature */
  sign_date?: string
  remark: string
  options?: PlanOptions
}

/** A booking as sent by the server. */
export interface Plan extends PlanFields {
  /** the tables' names and their indexes in the book, each joined by "," */
  table?: string
  table_id?: string
  alter_ampm?: string
  /** 3: a private room */
  type?: Num
  member_phone_crypted?: string
  member2_phone_crypted?: string
  userInfo?: { member?: CustomerTags; member2?: CustomerTags }
  unpaid?: Num
  sys_remark?: string
  /** the ids of the first version, the previous version and the next version */
  root_id?: Id
  copy_id?: Id
  copy_to?: Id
  /** the changes made by this version, by field name */
  log?: { diff?: Record<string, unknown> }
  /** 2: an ERP order */
  mode?: Num
  order_id?: Id
  /** its id in the system from which it was imported */
  third_id?: Id
  /** our choice: 0 if the member can only view it; if it is missing, "编辑" is available */
  editable?: Num
  deletable?: Num
  erpTransfer?: Num
  reservation_btn?: Num
  reservation_text?: string
  reservation_url?: string
  creater_name?: string
  updater_name?: string
  create_at?: Num
  update_at?: Num
  /** the key of the time-of-day chip that includes it */
  filter_css?: string
  book?: VenueBook
}

/** A booking with the field types that forms use. */
export interface PlanDraft extends PlanFields {
  multi_location_name: Venue[]
  table: string[]
  table_id: string[]
  options: PlanOptions
}

/** A book in responses with bookings. */
export interface VenueBook {
  id: Id
  merchant_id: Id
  title: string
  is_location?: Num
  hold_min?: Num
  hold_max?: Num
  multi_table?: BookTable[]
  /** the names of its statuses, as a list and by key */
  cateList?: string[]
  cateListKv?: Record<string, string>
  /** the time parts of the requested day */
  ampms?: { plan?: PlanSlot[] }
  /** only in the grid view: its bookings on that day */
  plans?: Plan[]
  /**
   * our choice: the booking fields that the member cannot edit; if it is missing, all can be edited
   */
  readonly?: string[]
}

/** A shop with the books to which the member has access. */
export interface AuthedBooks {
  merchant: { id: Id; title: string }
  books?: VenueBook[]
}

export interface SearchChoices {
  cate?: Offered
  status?: Offered
  location_status?: Offered
  is_edited?: Offered
  search_date_set?: { date_select_limit?: string }
}

/** The response of every calendar list. */
export interface CalendarListData<Row = Plan> {
  plans?: Row[]
  models?: Row[]
  totalCount?: Num
  selected?: CalendarMark[]
  book?: VenueBook
  hourCate?: { name: string; css: string }[]
  authedbooks?: AuthedBooks[]
  searchItem?: SearchChoices
}

/** An order at the shop, as part of a booking's response. */
export interface BookedOrder extends Order {
  /** 1: paid */
  pay_status: Num
  merchantinfo?: { title: string }
}
