import { toCents } from '../../amounts'
import type { Book } from '../books/samples'

/** One version of a booking on a book. Shoppers' orders, owners and staff all write these. */
export interface Plan {
  id: number
  /** one of its venues, if there are several */
  book_id: number
  merchant_id: number
  /** all venues, if there are several */
  multi_location_name: { id: number; name: string }[]
  /** the member who booked; 0 if staff entered the booking by hand */
  member_id: number
  /** the order that created the booking, or 0 */
  order_id: number
  /** 2: an ERP order */
  mode: 1 | 2
  /** its id in the system from which it was imported */
  third_id: number
  /** Unix seconds of the day's start */
  date_time: number
  /** the time as displayed, and the time part's label in case staff have overwritten the former */
  ampm: string
  ampm_pid: string
  /** minutes; 0 for the book's default length */
  duration: number
  /** how many of the book's places it takes, such as three cars of a fleet */
  places: number
  cate_id: string
  cate: string
  /** "1" occupies its time part, "0" does not */
  status: '1' | '0'
  /** 0: deleted */
  plan_status: 0 | 1
  location_status: 0 | 1
  member_name: string
  member_phone: string
  member2_name: string
  member2_phone: string
  guest_no: number
  guest_no_text: string
  location: string
  location_name: string
  /** positions in the book's `multi_table`, and the tables' names */
  table_id: string[]
  table: string[]
  /** yuan with two decimals, or empty */
  money: string
  paid: string
  /** the cents in `paid` that were paid online; the rest was entered by hand */
  paid_online: number
  source_id: string
  source_name: string
  business_type: string
  business_type_name: string
  business_alter_name: string
  salesman_id: number
  salesman_name: string
  salesman2_id: number
  salesman2_name: string
  waiter_id: number
  waiter_name: string
  /** "2024-03-09", or empty */
  sign_date: string
  /** fields that only the ERP endpoints return */
  terms: Partial<Terms>
  remark: string
  sys_remark: string
  options: PlanOptions
  /** the ids of the first version, the previous version and the next version */
  root_id: number
  copy_id: number
  copy_to: number
  /** the fields changed by this version */
  changed: (keyof Plan)[]
  creater_name: string
  updater_name: string
  create_at: number
  update_at: number
}

export interface Terms {
  commission_rate: string
  salesman2_rate: string
  marketing: string
  grant: string
  hall_money: string
  leader_money: string
  market_price: string
  locate_price: string
  /** 0: the order is left out of the accounts */
  state: 0 | 1
}

export interface PlanOptions {
  concept_image: string[]
  agreement: string[]
  document_image: string[]
  need_group: 0 | 1
  group_status: 0 | 1
  wechat_added: 0 | 1
  reservation: 0 | 1
  reservation_cate_id: number
}

/** A new locked booking on `book`, with all other fields empty. */
export const blankPlan = (book: Book, time: number): Plan => ({
  id: 0,
  book_id: book.id,
  merchant_id: book.merchant_id,
  multi_location_name: [],
  member_id: 0,
  order_id: 0,
  mode: 1,
  third_id: 0,
  date_time: 0,
  ampm: '',
  ampm_pid: '',
  duration: 0,
  places: 1,
  cate_id: '',
  cate: '',
  status: '1',
  plan_status: 1,
  location_status: 0,
  member_name: '',
  member_phone: '',
  member2_name: '',
  member2_phone: '',
  guest_no: 0,
  guest_no_text: '',
  location: '',
  location_name: '',
  table_id: [],
  table: [],
  money: '',
  paid: '',
  paid_online: 0,
  source_id: '',
  source_name: '',
  business_type: '',
  business_type_name: '',
  business_alter_name: '',
  salesman_id: 0,
  salesman_name: '',
  salesman2_id: 0,
  salesman2_name: '',
  waiter_id: 0,
  waiter_name: '',
  sign_date: '',
  terms: {},
  remark: '',
  sys_remark: '',
  options: {
    concept_image: [],
    agreement: [],
    document_image: [],
    need_group: 0,
    group_status: 0,
    wechat_added: 0,
    reservation: 0,
    reservation_cate_id: 0,
  },
  root_id: 0,
  copy_id: 0,
  copy_to: 0,
  changed: [],
  creater_name: '',
  updater_name: '',
  create_at: time,
  update_at: time,
})

export const bookIdsOf = ({ book_id, multi_location_name: venues }: Plan) =>
  venues.length ? venues.map(({ id }) => id) : [book_id]

export const liesOn = (plan: Plan, bookId: number) =>
  plan.book_id === bookId || plan.multi_location_name.some(({ id }) => id === bookId)

export const newestOf = (plans: readonly Plan[], rootId?: number) =>
  plans.find((plan) => plan.root_id === rootId && !plan.copy_to)

/** Whether the booking occupies its time part, so that nobody else can book it. */
export const isHolding = (plan: Plan) => plan.status === '1' && !plan.copy_to && !!plan.plan_status

/** A venue with only a few tables is a private room, not a banquet hall. */
export const isRoom = ({ is_location, hold_max }: Book) =>
  is_location === 1 && Number(hold_max) > 0 && Number(hold_max) <= 40

/** The unpaid amount in cents. */
export const unpaidOf = (plan: Plan) => Math.max(0, toCents(plan.money) - toCents(plan.paid))
