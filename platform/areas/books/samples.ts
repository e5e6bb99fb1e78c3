import dayjs from 'dayjs'

/** A merchant's booking calendar for one hall, room, team or car. */
export interface Book {
  id: number
  merchant_id: number
  planner_merchant_member_id: number
  title: string
  sort: number
  /** 1 in use */
  status: 0 | 1
  /** the order window, in whole hours of the day */
  start_at: number
  end_at: number
  /** minutes one order lasts */
  unit: number
  /** minutes to keep free between two orders */
  gap: number
  /** closed week days, "0" for Sunday, and their names in the same order */
  disable_date_id: string[]
  disable_date: string[]
  /** most orders a day */
  max_order_count: number
  /** most orders in one time part */
  limit: number
  /** 1: the day is cut into the book's own time parts (`ampms_id`) */
  is_open_custom_ampm: 0 | 1
  ampms_id: string[]
  ampms: string[]
  /** status names its bookings may carry */
  cate_id: string[]
  cate: string[]
  /** 1: a venue, with the fields below */
  is_location: 0 | 1
  location: string
  hold_min: string
  hold_max: string
  multi_table: { name: string; text: string }[]
  create_at: number
  update_at: number
}

/** A merchant's own time part, such as "午宴". */
export interface BookTime {
  id: number
  merchant_id: number
  book_id: number
  /** key of the part of the day (`dayParts`) it falls under */
  pid: string
  name: string
  floating_fee: number
  sort: number
  status: 0 | 1
}

/** The parts of a day that a merchant's own time parts fall under, with the hour they begin. */
export const dayParts: Record<string, { title: string; hour: number }> = {
  1: { title: '上午', hour: 8 },
  2: { title: '中午', hour: 11 },
  3: { title: '下午', hour: 14 },
  4: { title: '晚上', hour: 17 },
}

/** The position is the key that `disable_date_id` holds. */
export const weekDays = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']

/** A single day on which a book takes no orders. */
export interface ClosedDay {
  id: number
  book_id: number
  /** "YYYY-MM-DD" */
  day: string
}

/** A booking on a book. */
export interface Plan {
  id: number
  book_id: number
  merchant_id: number
  /** the member it was booked for; 0 when a merchant wrote it in by hand */
  member_id: number
  /** the order that took the part; 0 for none */
  order_id: number
  /** Unix seconds of the day's start */
  date_time: number
  /** label of the time part */
  ampm: string
  /** how many of the book's places it takes (three cars of a fleet) */
  places: number
  cate_id: string
  cate: string
  /** "1" locked, "0" cancelled */
  status: '1' | '0'
  member_name: string
  member_phone: string
  member2_name: string
  member2_phone: string
  location: string
  /** positions in the book's `multi_table` and their names */
  table_id: string[]
  table: string[]
  money: string
  remark: string
  /** the booking this one was moved from, or to */
  copy_id: number
  copy_to: number
  create_at: number
  update_at: number
}

const sampleStart = Date.UTC(2024, 2, 1) / 1000

function book(id: number, merchant_id: number, title: string, fields: Partial<Book>): Book {
  return {
    id,
    merchant_id,
    planner_merchant_member_id: 0,
    title,
    sort: id,
    status: 1,
    start_at: 8,
    end_at: 20,
    unit: 120,
    gap: 60,
    disable_date_id: [],
    disable_date: [],
    max_order_count: 2,
    limit: 1,
    is_open_custom_ampm: 0,
    ampms_id: [],
    ampms: [],
    cate_id: ['1', '2', '3'],
    cate: ['已定', '待定', '有意向'],
    is_location: 0,
    location: '',
    hold_min: '',
    hold_max: '',
    multi_table: [],
    create_at: sampleStart,
    update_at: sampleStart,
    ...fields,
  }
}

/** A hall sells lunch and dinner instead of hours. */
function hall(id: number, merchant_id: number, title: string, times: string[], persons: number) {
  return book(id, merchant_id, title, {
    is_open_custom_ampm: 1,
    ampms_id: times,
    ampms: ['午宴', '晚宴'],
    is_location: 1,
    location: title,
    hold_min: String(persons / 2),
    hold_max: String(persons),
    multi_table: ['主桌', '1号桌', '2号桌', '3号桌'].map((name) => ({ name, text: '10' })),
  })
}

export const books = (): Book[] => [
  hall(1, 1, '锦绣厅', ['1', '2'], 450),
  hall(2, 1, '牡丹厅', ['1', '2'], 250),
  hall(3, 1, '星空草坪', ['1', '2'], 200),
  book(4, 2, '主持人陈晨', {}),
  book(5, 2, '布置一组', { start_at: 6, end_at: 18, unit: 480, gap: 0, max_order_count: 1 }),
  book(6, 3, '婚纱照摄影棚', {
    start_at: 9,
    end_at: 18,
    unit: 180,
    gap: 0,
    limit: 2,
    max_order_count: 6,
    disable_date_id: ['1'],
    disable_date: ['周一'],
  }),
  book(7, 3, '跟拍组', {
    start_at: 6,
    end_at: 20,
    unit: 600,
    gap: 0,
    limit: 3,
    max_order_count: 3,
  }),
  book(8, 4, '婚车车队', { start_at: 6, end_at: 18, unit: 240, limit: 6, max_order_count: 12 }),
  book(9, 6, '试纱间', {
    start_at: 10,
    end_at: 20,
    unit: 90,
    gap: 30,
    limit: 2,
    max_order_count: 10,
  }),
  hall(10, 7, '望江厅', ['3', '4'], 600),
  hall(11, 7, '听潮厅', ['3', '4'], 200),
]

export const bookTimes = (): BookTime[] =>
  [1, 1, 7, 7].map((merchant_id, at) => ({
    id: at + 1,
    merchant_id,
    book_id: 0,
    pid: at % 2 ? '4' : '2',
    name: at % 2 ? '晚宴' : '午宴',
    floating_fee: 0,
    sort: at,
    status: 1,
  }))

const couples = [
  ['顾明远', '13900001001', '苏念', '13900001002'],
  ['韩旭', '13900001003', '叶知秋', '13900001004'],
  ['程宇', '13900001005', '方晴', '13900001006'],
]

/** Bookings of the coming weeks: book, days from today, time part. */
const coming: [book: number, days: number, ampm: string][] = [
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
]

export function plans(): Plan[] {
  const all = books()
  return coming.map(([book_id, days, ampm], at) => {
    const [member_name, member_phone, member2_name, member2_phone] = couples[at % couples.length]
    const { merchant_id, title } = all[book_id - 1]
    return {
      id: at + 1,
      book_id,
      merchant_id,
      member_id: 0,
      order_id: 0,
      date_time: dayjs().startOf('day').add(days, 'day').unix(),
      ampm,
      places: 1,
      cate_id: '1',
      cate: '已定',
      status: '1',
      member_name,
      member_phone,
      member2_name,
      member2_phone,
      location: title,
      table_id: [],
      table: [],
      money: '0.00',
      remark: '',
      copy_id: 0,
      copy_to: 0,
      create_at: sampleStart,
      update_at: sampleStart,
    }
  })
}
