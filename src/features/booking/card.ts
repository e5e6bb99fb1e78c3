import type { Status } from '@/components/status-tag/status'
import { asList, asRecord, type Id, int, isOne, type Num } from '@/utils/values'
import type { CustomerTags, Plan, VenueBook } from './types'

/** A label with its value, or a single label. */
export type Capsule = [label: string, value?: string]

const flagText = (flag: Num | undefined, on: string, off: string) =>
  ({ 1: on, 0: off })[String(flag)] ?? ''

/**
 * The tag for whether a booking occupies its time part. Lists for a single book call it cancelled
 * if it does not.
 */
export const lockTag = (status?: Num, off: '未锁定' | '已取消' = '未锁定'): Status => ({
  text: flagText(status, '已锁定', off),
  tone: isOne(status) ? 'off' : 'waiting',
})

export const durationText = (minutes?: Num) =>
  int(minutes) > 0 ? `${int(minutes) / 60}个小时` : ''

/** An amount without decimals, or an empty string if there is none. */
export const wholeMoney = (amount?: Num) => (amount ? String(int(amount)) : '')

export const isReplaced = (plan: { copy_to?: Id }) => int(plan.copy_to) > 0

/**
 * Whether a booking is greyed out: a newer version exists, or its status means that it will not
 * take place.
 */
export const isGreyed = (plan: { cate_id?: Id; copy_to?: Id }) =>
  int(plan.cate_id) > 59 || isReplaced(plan)

export const isEditable = (plan: { copy_to?: Id; editable?: Num }) =>
  !isReplaced(plan) && String(plan.editable) !== '0'

export const hasSeveralVenues = (plan: Pick<Plan, 'multi_location_name'>) =>
  asList(plan.multi_location_name).length > 1

/** The actual and the estimated number of guests, as far as they are known. */
export const guestsText = ({ guest_no, guest_no_text }: Plan, joiner: ' ' | ':') =>
  (int(guest_no) ? `${guest_no}位` : '') + (guest_no_text ? joiner + guest_no_text : '')

/** The capsules with a value. */
export const filled = (capsules: [string, string | undefined][]): Capsule[] =>
  capsules.filter(([, value]) => value)

export const moneyCapsules = ({ money, paid, unpaid }: Pick<Plan, 'money' | 'paid' | 'unpaid'>) =>
  filled([
    ['总款', wholeMoney(money)],
    ['已付', wholeMoney(paid)],
    ['未付', wholeMoney(unpaid)],
  ])

export const detailCapsules = (plan: Partial<Plan>) =>
  filled([
    ['时长', durationText(plan.duration)],
    ['场布', int(plan.type) === 3 ? '' : flagText(plan.location_status, '已定', '未定')],
    ['源', plan.source_name],
    ['类', plan.business_type_name],
    ['顾问', plan.salesman_name],
  ])

/**
 * The member who wrote the booking last. With `both`, it also includes who created it, if that was
 * somebody else.
 */
export const writerCapsules = ({ creater_name, updater_name }: Partial<Plan>, both = false) =>
  filled([
    ['录', both ? creater_name : updater_name],
    ['改', both && updater_name !== creater_name ? updater_name : ''],
  ])

export function moveMarks(plan: { copy_id?: Id; copy_to?: Id }): Capsule[] {
  const marks = [int(plan.copy_id) ? '改到此日' : '', isReplaced(plan) ? '已改日期' : '']
  return marks.filter(Boolean).map((mark) => [mark])
}

export const isImported = ({ third_id }: Pick<Plan, 'third_id'>) => !!third_id && third_id !== '0'

export const importTags = (plan: Plan) => (isImported(plan) ? ['Vesk'] : [])

/** Tags for where the booking came from, if it was not entered by staff. */
export const originTags = (plan: Plan) =>
  [
    isImported(plan) ? '原ERP' : '',
    int(plan.mode) === 2 ? 'ERP' : '',
    int(plan.order_id) ? 'APP' : '',
  ].filter(Boolean)

export const serialText = ({ id, book_id, root_id }: Pick<Plan, 'id' | 'book_id' | 'root_id'>) =>
  `${id}${book_id ? `B${book_id}` : ''}${int(root_id) ? `R${root_id}` : ''}`

export interface Customer {
  name: string
  phone: string
  /** the status of the customer's account, and whether there is one */
  label?: string
  known?: boolean
  /** a text about the customer's online orders */
  bought?: string
}

type Customers = Pick<Plan, `member${'' | 2}_${'name' | 'phone' | 'phone_crypted'}` | 'userInfo'>

/** The customers with a name or phone number. With `tagged`, the numbers are masked. */
export function customersOf(plan: Customers, tagged = false): Customer[] {
  function customer(name: string, phone: string, masked?: string, sent?: CustomerTags) {
    if (!tagged) return { name, phone }
    const tags = asRecord<CustomerTags>(sent)
    const known = isOne(tags.status)
    const bought = known && int(tags.buy) > 0 ? tags.buy_label : ''
    return {
      name,
      phone: phone && (masked || phone),
      ...(name && { label: tags.label, known, bought }),
    }
  }
  const { member, member2 } = plan.userInfo ?? {}
  return [
    customer(plan.member_name, plan.member_phone, plan.member_phone_crypted, member),
    customer(plan.member2_name, plan.member2_phone, plan.member2_phone_crypted, member2),
  ].filter(({ name, phone }) => name || phone)
}

/** The recipients of a shop's order. */
export const receiversOf = (
  order: Partial<Record<`receiver${'' | 2}_${'name' | 'mobile'}`, string>>,
): Customer[] =>
  [
    { name: order.receiver_name ?? '', phone: order.receiver_mobile ?? '' },
    { name: order.receiver2_name ?? '', phone: order.receiver2_mobile ?? '' },
  ].filter(({ name, phone }) => name || phone)

/** The number of guests for whom a venue has room. */
export const capacityText = ({ is_location, hold_min, hold_max }: VenueBook) =>
  isOne(is_location) && hold_min ? `${hold_min}-${hold_max ?? ''}` : ''
