import type { CalendarListData, Plan, PlanDraft } from '@/features/booking/types'
import type { Choice, StockOrder } from '@/features/stockSheet/types'
import type { Id, Num } from '@/utils'

/** The commission shares of an order, which only managers can see. Rates are between 0 and 1. */
export interface Shares {
  commission_rate?: Num
  salesman2_rate?: Num
  /** the marketing campaign that led to the order, and the value of gifts in yuan */
  marketing?: string
  grant?: Num
  hall_money?: Num
  leader_money?: Num
}

/** A booking with the financial data of an ERP order. */
export interface ErpOrder extends Plan, Shares {
  paid_rate?: Num
  /** set if there are design drawings */
  concept?: Num
  /** our choice: the numbers of contract pictures and other documents, in list rows */
  agreement_count?: Num
  document_count?: Num
  location_id?: Id
  sevice_company?: string
  /** its service orders, expense vouchers and receipts */
  outlay?: StockOrder[]
}

export type ErpDraft = PlanDraft & Shares

export interface ErpVersions extends CalendarListData<ErpOrder> {
  payType?: Choice[]
}

/** A payment method. */
export interface PayKind {
  pay_type: Id
  pay_type_name: string
}

/** The fields that only group orders have. */
export interface GroupTerms {
  market_price?: Num
  locate_price?: Num
  unpaid?: Num
  /** anything but 0: the order is included in the accounts */
  state?: Num | boolean
  /** the company that provides the service */
  unit?: string
}

type Renamed = 'date' | 'date_time' | 'ampm' | 'money' | `member${'' | 2}_${'name' | 'phone'}`

/** A booking with the field names of group orders. */
export interface GroupOrder extends Omit<Plan, Renamed>, Partial<Pick<Plan, Renamed>>, GroupTerms {
  /** the book of its venue, by which it is requested */
  location_id: Id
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

/** The income and expenses for a booking. The `id` is that of the booking. */
export interface InOutRecord extends Omit<ErpOrder, 'member_name'> {
  name?: string
  /** above 0: income */
  type?: Num
  type_name?: string
  /** the status of the record, not the booking's lock: 1 waiting, 2 in review, 3 done, 0 void */
  status: Num
  /** the title of the card */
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

/** A payment with its refund. */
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

/** The available filters of the log, and the selected value of each. */
export interface LogGroups {
  incom?: Choice[]
  outlay?: Choice[]
  incomType?: Id
  outlayType?: Id
}

export interface MoneyLog extends CalendarListData<MoneyRecord> {
  filterItem?: LogGroups
}
