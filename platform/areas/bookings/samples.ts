import { yuanText } from '../../amounts'
import { DAY, dayOf } from '../../core'
import { businessTypes, customerSources } from '../books/dictionaries'
import { type Book, books } from '../books/samples'
import { blankPlan, isRoom, type Plan } from './plan'
import { allRights, type BookAuth, HIDDEN, READ, WRITE } from './rights'

/** Unix seconds of the start of the day that is this many days from today. */
function dayStart(days: number) {
  const date = new Date()
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days).getTime() / 1000
}

const men = [
  '顾明远',
  '韩旭',
  '程宇',
  '陆子昂',
  '宋嘉树',
  '唐一帆',
  '贺云舟',
  '邵文博',
  '秦朗',
  '罗景行',
  '魏然',
]
const women = ['苏念', '叶知秋', '方晴', '温以宁', '许安然', '江晚', '乔思语', '孟佳', '夏橙']
const remarks = ['', '提前一天进场布置', '', '有两桌清真', '', '需要儿童椅四把', '']

/** Creates a sample booking. The same `at` always gives the same customers and amounts. */
export function samplePlan(book: Book, days: number, ampm: string, at: number): Plan {
  const isSmall = isRoom(book)
  const guests = isSmall ? Number(book.hold_min) + (at % 3) : 120 + (at % 9) * 10
  const price = book.is_location ? guests * (isSmall ? 200 : 320) : 2000 + (at % 5) * 600
  const source_id = String(1 + (at % 6))
  const business_type = isSmall ? String(2 + (at % 4)) : '1'
  const isPast = days < 0
  const isHotel = book.merchant_id === 1
  const writer = isHotel ? ['吴婷', '周志强'][at % 2] : '前台'
  return {
    ...blankPlan(book, dayStart(Math.min(days, 0) - 5 - (at % 40)) + 10 * 3600 + at * 61 - DAY),
    id: at + 1,
    root_id: at + 1,
    date_time: dayStart(days),
    ampm,
    ampm_pid: ampm,
    cate_id: '1',
    cate: '已定',
    location_status: isPast || at % 2 ? 1 : 0,
    member_name: men[at % men.length],
    member_phone: String(13900001001 + at * 2),
    ...(!isSmall && {
      member2_name: women[at % women.length],
      member2_phone: String(13900001002 + at * 2),
    }),
    location: book.title,
    ...(book.is_location && { guest_no: guests }),
    ...(isSmall && { table_id: ['0'], table: [book.multi_table[0].name] }),
    money: yuanText(price),
    paid: (isPast ? price : price / 5).toFixed(2),
    source_id,
    source_name: customerSources[source_id],
    business_type,
    business_type_name: businessTypes[business_type],
    ...(isHotel && { salesman_id: 4, salesman_name: '吴婷' }),
    remark: remarks[at % remarks.length],
    creater_name: writer,
    updater_name: writer,
  }
}

/** Book, days from today, time part. */
type Booked = [book: number, days: number, ampm: string]

const coming: Booked[] = [
  [1, 3, '晚宴'],
  [1, 10, '午宴'],
  [1, 10, '晚宴'],
  [1, 17, '晚宴'],
  [2, 5, '午宴'],
  [2, 10, '晚宴'],
  [4, 3, '17:00'],
  [4, 10, '11:00'],
  [8, 3, '8:00'],
  [8, 10, '8:00'],
  [10, 6, '晚宴'],
  [1, 0, '晚宴'],
  [2, 0, '午宴'],
  [12, 0, '晚宴'],
  [13, 0, '午宴'],
]

/**
 * The banquet hotel's bookings: past ones in its halls, past and coming ones in its private rooms.
 */
function hotelYear(): Booked[] {
  const booked: Booked[] = []
  for (let days = -320; days <= 45; days++) {
    const turn = days + 320
    const ampm = turn % 3 ? '晚宴' : '午宴'
    if (days < 0 && turn % 7 < 3) booked.push([1 + (turn % 3), days, ampm])
    if (days && turn % 2) booked.push([12 + ((turn >> 1) % 3), days, ampm])
  }
  return booked
}

/** The hotel keeps its recent banquets as ERP orders, except those in its second hall. */
const isEvent = ({ book_id, date_time }: Plan) =>
  (book_id === 1 || book_id === 3) && date_time > dayStart(-45)

const eventFields = ({ id, create_at }: Plan): Partial<Plan> => ({
  mode: 2,
  sign_date: dayOf(create_at),
  waiter_id: 4,
  waiter_name: '吴婷',
  terms: { commission_rate: id % 2 ? '0.03' : '0.05' },
})

export function plans(): Plan[] {
  const all = new Map(books().map((book) => [book.id, book]))
  const rows = [...coming, ...hotelYear()].flatMap(([id, days, ampm], at) => {
    const book = all.get(id)
    return book ? [samplePlan(book, days, ampm, at)] : []
  })

  for (const plan of rows.filter(isEvent)) Object.assign(plan, eventFields(plan))

  // Today's guests of two private rooms may order dishes ahead. One of them is the sample shopper.
  for (const { options } of rows.slice(13, 15))
    Object.assign(options, { reservation: 1, reservation_cate_id: 2 })
  Object.assign(rows[13], {
    member_id: 1,
    member2_name: '林晓雨',
    member2_phone: '13800000001',
  })

  // Today's wedding dinner belongs to a sample member, and was moved to another day.
  const dinner = rows[11]
  Object.assign(dinner, { member_name: '陈嘉宁', member_phone: '13800000002' })
  const moved: Plan = {
    ...structuredClone(dinner),
    id: rows.length + 1,
    copy_id: dinner.id,
    changed: ['date_time'],
    sys_remark: '应客户要求改到此日',
    update_at: dinner.create_at + DAY,
  }
  Object.assign(dinner, { date_time: dayStart(2), copy_to: moved.id, sys_remark: '吴婷已改期' })
  return [...rows, moved]
}

/**
 * The hotel's employee manages all its books. A planner can see when the lawn is booked, and by
 * whom.
 */
export function bookAuths(): BookAuth[] {
  const granted = { a_status: 1, b_status: 1, status: 1 } as const
  const times = { create_at: dayStart(-330), update_at: dayStart(-329) }
  const employee = books()
    .filter((book) => book.merchant_id === 1)
    .map((book) => ({
      ...allRights(WRITE),
      book_id: book.id,
      member_id: 4,
      name: '吴婷',
      member_phone: '13800000004',
      remark: '宴会销售',
    }))
  const planner = {
    ...allRights(HIDDEN),
    ...({ location: READ, member_name: READ, member2_name: READ, ampm: READ, cate: READ } as const),
    book_id: 3,
    member_id: 8,
    name: '郑国华',
    member_phone: '13800000008',
    remark: '草坪婚礼布置，需要了解档期',
  }
  return [...employee, planner].map((auth, at) => ({ id: at + 1, ...auth, ...granted, ...times }))
}
