import type { CalendarListData, Plan, PlanDraft } from '@/features/booking/types'
import type { Choice, StockOrder } from '@/features/stockSheet/types'
import type { Id, Num } from '@/utils'

/** What only managers see of an order: who gets which share of it. Rates lie between 0 and 1. */
export interface Shares {
  commission_rate?: Num
  salesman2_rate?: Num
  /** the campaign that it came by, and what was given away, in yuan */
  marketing?: string
  grant?: Num
  hall_money?: Num
  leader_money?: Num
}

/** A booking with the money of its event. */
export interface ErpOrder extends Plan, Shares {
  paid_rate?: Num
  /** set once renderings are uploaded */
  concept?: Num
  /** our choice: how many contract pictures and other documents a list row has */
  agreement_count?: Num
  document_count?: Num
  location_id?: Id
  sevice_company?: string
  /** its service orders, vouchers and receipts */
  outlay?: StockOrder[]
}

export type ErpDraft = PlanDraft & Shares

export interface ErpVersions extends CalendarListData<ErpOrder> {
  payType?: Choice[]
}

/** How money came in. */
export interface PayKind {
  pay_type: Id
  pay_type_name: string
}

/** What only a group order says of a booking. */
export interface GroupTerms {
  market_price?: Num
  locate_price?: Num
  unpaid?: Num
  /** not 0: the order counts in the accounts */
  state?: Num | boolean
  /** the company that serves it */
  unit?: string
}

type Renamed = 'date' | 'date_time' | 'ampm' | 'money' | `member${'' | 2}_${'name' | 'phone'}`

/** A booking under the names that the ERP has for it. */
export interface GroupOrder extends Omit<Plan, Renamed>, Partial<Pick<Plan, Renamed>>, GroupTerms {
  location_id?: Id
  planDate?: string
  planTime?: string
  name?: string
  phone?: string
  name2?: string
  phone2?: string
  signing_price?: Num
  signing_date?: string
  salesman?: string
  salesman2?: string
  waiter?: string
}

export interface GroupDraft extends PlanDraft, GroupTerms {
  state?: Num
}

/** What came in and went out for a booking, whose id it has. */
export interface InOutRecord extends Omit<ErpOrder, 'member_name'> {
  name?: string
  /** above 0: an income */
  type?: Num
  type_name?: string
  /** not the booking's lock: 1 waiting, 2 in review, 3 done, 0 void */
  status: Num
  /** heads the card */
  bepay?: string
  create_date?: string
  order_number?: string
  pay_type_name?: string
  staff_name?: string
  accounting_name?: string
  manager_name?: string
  updated_at?: Num
}

type Noted =
  'remark' | 'sys_remark' | 'source_name' | 'business_type_name' | 'salesman_name' | 'updater_name'
type Marked = 'copy_id' | 'copy_to' | 'cate_id' | 'filter_css' | 'multi_location_name'

/** One payment, with what was given back of it. */
export interface MoneyRecord extends Partial<Pick<Plan, Noted | Marked>> {
  id: Id
  /** 1: a receipt */
  record_type: Num
  pay_fee: Num
  refund_fee?: Num
  pay_time?: Num
  refunded_at?: Num
  out_trade_no?: string
  order?: {
    product?: { planDate?: string; planTime?: string; product_name?: string }[]
    receiver_region_name?: string
    receiver_address?: string
    receiver_name?: string
    receiver_mobile?: string
    receiver2_name?: string
    receiver2_mobile?: string
  }
  member?: { nickname?: string; realname?: string; mobile?: string }
  memberWithOrderProduct?: { location?: string }
}

/** The groups that the log is narrowed by, and the one that is chosen of each kind. */
export interface LogGroups {
  incom?: Choice[]
  outlay?: Choice[]
  incomType?: Id
  outlayType?: Id
}

export interface MoneyLog extends CalendarListData<MoneyRecord> {
  filterItem?: LogGroups
}
