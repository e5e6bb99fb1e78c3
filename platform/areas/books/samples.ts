/** A merchant's booking calendar for one hall, room, team or car. */
export interface Book {
  id: number
  merchant_id: number
  planner_merchant_member_id: number
  title: string
  sort: number
  /** 1: active */
  status: 0 | 1
  /** opening and closing hour for orders */
  start_at: number
  end_at: number
  /** the length of an order in minutes */
  unit: number
  /** minutes kept free between two orders */
  gap: number
  /** closed days of the week ("0" is Sunday), and their names in the same order */
  disable_date_id: string[]
  disable_date: string[]
  /** the maximum number of orders in a day */
  max_order_count: number
  /** the maximum number of orders in one time part */
  limit: number
  /** 1: the day is divided into the shop's own time parts (`ampms_id`) */
  is_open_custom_ampm: 0 | 1
  ampms_id: string[]
  ampms: string[]
  /** the statuses that its bookings may have */
  cate_id: string[]
  cate: string[]
  /** 1: a venue, which uses the fields below */
  is_location: 0 | 1
  location: string
  hold_min: string
  hold_max: string
  multi_table: { name: string; text: string }[]
  create_at: number
  update_at: number
}

/** A time part defined by the shop, such as "午宴". */
export interface BookTime {
  id: number
  merchant_id: number
  book_id: number
  /** the key in `dayParts` of the part of the day that it belongs to */
  pid: string
  name: string
  floating_fee: number
  sort: number
  status: 0 | 1
}

/**
 * The parts of a day that a shop's own time parts belong to, with the hour at which each begins.
 */
export const dayParts: Record<string, { title: string; hour: number }> = {
  1: { title: '上午', hour: 8 },
  2: { title: '中午', hour: 11 },
  3: { title: '下午', hour: 14 },
  4: { title: '晚上', hour: 17 },
}

/** The index is the key stored in `disable_date_id`. */
export const weekDays = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']

/** A single day on which a book accepts no orders. */
export interface ClosedDay {
  id: number
  book_id: number
  /** "YYYY-MM-DD" */
  day: string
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

/** A hall, which is booked for lunch or dinner instead of by the hour. */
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

/** A private room of the banquet hotel, with tables for twelve. */
const room = (id: number, title: string, tables: string[]): Book => ({
  ...hall(id, 1, title, ['1', '2'], tables.length * 12),
  multi_table: tables.map((name) => ({ name, text: '12' })),
})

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
  room(12, '兰亭包间', ['圆桌']),
  room(13, '听竹包间', ['东桌', '西桌']),
  room(14, '望月包间', ['主桌', '临窗桌', '屏风桌']),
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
