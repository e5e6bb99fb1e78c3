import type { CalendarMark } from '@/components/qv-calendar/month'
import type { Offered } from '@/features/book/choices'
import type { BookTable } from '@/features/book/types'
import type { Order } from '@/features/order/types'
import type { PlanSlot } from '@/features/slots/slots'
import type { Id, Num } from '@/utils'

/** One of the books that a booking lies on, or a shop or book that narrows a list. */
export interface Venue {
  id: Id
  name: string
}

/** What the platform knows of a customer's account. */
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
  /** the customers may order dishes ahead, from the menu `reservation_cate_id` */
  reservation?: Num
  reservation_cate_id?: Id
}

/** What staff write of a booking. */
interface PlanFields {
  id: Id
  /** of several venues the first */
  book_id: Id
  merchant_id: Id
  date: string
  /** Unix seconds of the day's start */
  date_time: Num
  /** the time part's label, which staff may type over; `ampm_pid` keeps the label */
  ampm: string
  ampm_pid?: string
  /** minutes */
  duration?: Num
  location: string
  /** a note on the place */
  location_name?: string
  /** empty for a booking on one venue */
  multi_location_name?: Venue[]
  member_name: string
  member_phone: string
  member2_name: string
  member2_phone: string
  guest_no?: Num
  guest_no_text?: string
  money: Num
  paid: Num
  /** a status name of the book, and its key */
  cate: string
  cate_id?: Id
  /** 1: nobody else can have the time part */
  status: Num
  /** 1: the hotel or the set-up is paid */
  location_status?: Num
  source_id?: Id
  source_name?: string
  business_type?: Id
  business_type_name?: string
  business_alter_name?: string
  salesman_id?: Id
  salesman_name?: string
  /** the second advisor, and the butler */
  salesman2_id?: Id
  salesman2_name?: string
  waiter_id?: Id
  waiter_name?: string
  /** the day on which the contract was signed */
  sign_date?: string
  remark: string
  options?: PlanOptions
}

/** A booking as the platform hands it out. */
export interface Plan extends PlanFields {
  /** the tables' names and their positions in the book, each joined by "," */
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
  /** the first version of the booking, the one that this replaced, and the one that replaced this */
  root_id?: Id
  copy_id?: Id
  copy_to?: Id
  /** what this version changed, by the field's name */
  log?: { diff?: Record<string, Num> }
  /** 2: an ERP order */
  mode?: Num
  order_id?: Id
  /** its id in the system that it was imported from */
  third_id?: Id
  /** our choice: 0 when the member may only look at it; without it "编辑" is offered */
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
  /** the hour chip that it belongs to */
  filter_css?: string
  book?: VenueBook
}

/** A booking as the fields of a form read it. */
export interface PlanDraft extends PlanFields {
  multi_location_name: Venue[]
  table: string[]
  table_id: string[]
  options: PlanOptions
}

/** A book as the answers about bookings give it. */
export interface VenueBook {
  id: Id
  merchant_id: Id
  title: string
  is_location?: Num
  hold_min?: Num
  hold_max?: Num
  multi_table?: BookTable[]
  /** its status names, and the same by their keys */
  cateList?: string[]
  cateListKv?: Record<string, string>
  /** the time parts of the day that was asked for */
  ampms?: { plan?: PlanSlot[] }
  /** the grid view only: its bookings of that day */
  plans?: Plan[]
  /** our choice: the booking fields that the member may not change; without it all are open */
  readonly?: string[]
}

/** A shop with the books that it shares with the member. */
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

/** What every list under a calendar is answered with. */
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

/** An order of the shop, as it comes with a booking. */
export interface BookedOrder extends Order {
  /** 1 paid */
  pay_status: Num
  merchantinfo?: { title: string }
}
