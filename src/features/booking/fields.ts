import type { FieldProps } from 'vant'
import { type InjectionKey, inject, provide, type Ref } from 'vue'
import type { Labels } from '@/composables'
import { asList, formatDay, fromCents, int, toCents } from '@/utils'
import { unitOf } from '@/utils/edits'
import { durationText } from './card'
import { ERP_MODE } from './requests'
import type { Plan, PlanDraft, Venue, VenueBook } from './types'

/** The booking that the fields on a page edit. */
interface EditedBooking {
  model: Ref<PlanDraft>
  book: Readonly<Ref<VenueBook>>
  /** the name under which the page exposes the booking to the dictionary picker */
  record: 'model' | 'pcModel'
}
const BOOKING: InjectionKey<EditedBooking> = Symbol('booking')

export const provideBooking = (booking: EditedBooking) => provide(BOOKING, booking)

export function useBookingFields() {
  const booking = inject(BOOKING) as EditedBooking
  /** Whether the member may not edit this field. */
  const isLocked = (name: string) => !!booking.book.value.readonly?.includes(name)
  return { ...booking, isLocked }
}

const growing = { type: 'textarea', rows: 1, autosize: true } as const
/**
 * The text fields. Stored bookings may hold texts such as "4.8万" or "20桌", which a number field would
 * cut off. Whether such a text can be entered anew is up to the server: the local platform refuses it.
 */
export const FIELDS = {
  ampm: { label: '时间' },
  location: { label: '地点', ...growing },
  location_name: { label: '地点备注', ...growing },
  guest_no_text: { label: '估计人数', placeholder: '可以输入文字' },
  guest_no: { label: '人数', placeholder: '必须是数字', inputmode: 'numeric' },
  business_alter_name: { label: '按客户需求更改主题内容', placeholder: '可以输入文字' },
  member_name: { label: '男士' },
  member_phone: { label: '手机', type: 'tel' },
  member2_name: { label: '女士' },
  member2_phone: { label: '手机', type: 'tel' },
  money: { label: '成交金额', inputmode: 'decimal' },
  paid: { label: '已付金额', inputmode: 'decimal' },
  remark: { label: '备注', ...growing },
} satisfies Record<string, Partial<FieldProps>>

const TIME = ['date', 'date_time', 'ampm', 'ampm_pid']
const PLACE = [
  'book_id',
  'merchant_id',
  'location_id',
  'location',
  'multi_location_name',
  'table',
  'table_id',
  'cate',
  'cate_id',
]
const hallsOf = ({ book_id, multi_location_name }: PlanDraft) =>
  [book_id, ...asList<Venue>(multi_location_name).map(({ id }) => id)].join()

/**
 * A booking's day and time part belong together. If somebody has changed the hall, so does its place:
 * another hall has its own tables and status names, and is free at other times.
 */
function units(...versions: [fresh: PlanDraft, opened: PlanDraft, edited: PlanDraft]) {
  const isMoved = new Set(versions.map(hallsOf)).size > 1
  return (field: string) => {
    if (TIME.includes(field) || (isMoved && PLACE.includes(field))) return 'time'
    // The number of guests and the text about them are two fields of their own.
    return field === 'guest_no_text' ? field : unitOf(field)
  }
}

/**
 * Fields that need no label: a key has the text that is stored with it, and two people who have both
 * used a switch agree.
 */
type Unnamed =
  | ('id' | `${string}_id` | 'ampm_pid' | 'business_type' | 'date' | 'multi_location_name')
  | ('status' | 'location_status' | 'options')

const labels: Record<Exclude<keyof PlanDraft, Unnamed>, Labels[string]> = {
  date_time: ['日期', formatDay],
  ampm: '时间',
  duration: ['时长', durationText],
  location: '地点',
  location_name: '地点备注',
  table: ['桌位', (names) => asList(names).join('、')],
  guest_no_text: '估计人数',
  guest_no: '人数',
  member_name: '男士',
  member_phone: '男士手机',
  member2_name: '女士',
  member2_phone: '女士手机',
  money: '成交金额',
  paid: '已付金额',
  source_name: '客户来源',
  business_type_name: '业务类型',
  business_alter_name: '按客户需求更改主题内容',
  salesman_name: '顾问',
  salesman2_name: '顾问2',
  waiter_name: '管家',
  sign_date: '签单日期',
  cate: '状态',
  remark: '备注',
}

/**
 * What is added to an ERP order's `paid` is a payment of its own, even if a colleague has just entered
 * one of the same amount, or voided one. No total equals NaN, so both sides always count as changed.
 */
function rebase<T extends PlanDraft & Pick<Plan, 'mode'>>(
  fresh: T,
  opened: T,
  edited: T,
): [T, T, Labels?] {
  const [now, before, mine] = [fresh, opened, edited].map(({ paid }) => toCents(paid))
  if (int(fresh.mode) !== ERP_MODE || now === before || mine <= before) return [opened, edited]
  const paid = fromCents(now + mine - before)
  return [
    { ...opened, paid: Number.NaN },
    { ...edited, paid },
    // The question shows the new total, which nobody has typed.
    { paid: '已付金额（您这笔会加到现有金额上）' },
  ]
}

/** How a form merges its booking with what somebody else has changed, and what it calls the fields. */
export const MERGING = { labels, units, rebase }

/** For each kind of option, the booking's fields for its key and its name. */
export const KINDS = {
  hour: { key: 'duration', name: undefined },
  customer_source: { key: 'source_id', name: 'source_name' },
  business_type: { key: 'business_type', name: 'business_type_name' },
  customer_source_all: { key: 'source_id', name: 'source_name' },
  business_type_all: { key: 'business_type', name: 'business_type_name' },
  salesman: { key: 'salesman_id', name: 'salesman_name' },
} as const
