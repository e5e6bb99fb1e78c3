import dayjs from 'dayjs'
import { art } from '../../art'

/** A product sold cheaper for a time; `price` is in yuan. */
export interface Campaign {
  id: number
  type: 'discount' | 'sec_kill' | 'bargain' | 'wholesale'
  product_id: number
  price: number
  /** members that a group needs (wholesale) */
  num: number
  sales: number
  product_stock: number
  /** Unix seconds */
  start_time: number
  end_time: number
}

/** Flash sales run for one day each: 0 is today. */
export const campaigns = (): Campaign[] => {
  const today = dayjs().startOf('day')
  const rows: [type: Campaign['type'], product: number, price: number, day?: number][] = [
    ['sec_kill', 40, 28, -2],
    ['sec_kill', 37, 68, -1],
    ['sec_kill', 37, 58],
    ['sec_kill', 42, 9.9],
    ['sec_kill', 46, 580],
    ['sec_kill', 38, 298, 1],
    ['sec_kill', 43, 19.9, 1],
    ['sec_kill', 36, 88, 2],
    ['discount', 27, 699],
    ['discount', 47, 1080],
    ['discount', 44, 198],
    ['wholesale', 37, 74.8],
    ['wholesale', 36, 108.8],
    ['bargain', 43, 9.9],
    ['bargain', 50, 320],
  ]
  return rows.map(([type, product_id, price, day], at) => ({
    id: at + 1,
    type,
    product_id,
    price,
    num: type === 'wholesale' ? 3 : 0,
    sales: (at * 17) % 40,
    product_stock: 40 - at * 2,
    start_time: today.add(day ?? 0, 'day').unix(),
    end_time: today.add(type === 'sec_kill' ? (day ?? 0) + 1 : 30, 'day').unix(),
  }))
}

/** A live broadcast; `live_status` is 101 on air, 102 to come, 103 over. */
export interface LiveRoom {
  id: number
  cover: string
  name: string
  anchor_name: string
  live_status: '101' | '102' | '103'
  start_time: number
  end_time: number
}

export const liveRooms = (): LiveRoom[] => {
  const evening = dayjs().startOf('day').add(20, 'hour')
  return [
    ['101', '探厅直播：锦绣厅灯光秀', '小吴'],
    ['102', '秀禾服怎么挑', '云裳阿宁'],
  ].map(([live_status, name, anchor_name], at) => ({
    id: at + 1,
    cover: art('stage', `live-${at}`),
    name,
    anchor_name,
    live_status: live_status as LiveRoom['live_status'],
    start_time: evening.add(at, 'day').unix(),
    end_time: evening.add(at, 'day').add(2, 'hour').unix(),
  }))
}
