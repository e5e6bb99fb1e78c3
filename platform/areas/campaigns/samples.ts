import dayjs from 'dayjs'
import { art } from '../../art'

/** A temporary offer for a product. `price` is for its cheapest SKU, in yuan. */
export interface Campaign {
  id: number
  type: 'discount' | 'sec_kill' | 'bargain' | 'wholesale'
  product_id: number
  price: number
  /** how many members a group needs, or how many friends lower a bargain to `price` */
  num: number
  sales: number
  product_stock: number
  /** Unix seconds */
  start_time: number
  end_time: number
}

/** Each flash sale lasts one day. 0 is today. */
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
  return rows.map(([type, product_id, price, day = 0], at) => ({
    id: at + 1,
    type,
    product_id,
    price,
    num: type === 'wholesale' || type === 'bargain' ? 3 : 0,
    sales: day > 0 ? 0 : (at * 17) % 40,
    product_stock: 40 - at * 2,
    start_time: today.add(day, 'day').unix(),
    end_time: today.add(type === 'sec_kill' ? day + 1 : 30, 'day').unix(),
  }))
}

/** The pieces of a campaign's stock that an order has taken. */
export interface CampaignSale {
  order_id: number
  campaign_id: number
  num: number
}

export const campaignSales = (): CampaignSale[] => []

/** A member's place in a group. Some sample places have no order in the sample data. */
export interface Place {
  member_id: number
  /** 0 for a sample place without an order */
  order_id: number
  sku_id: number
  num: number
  /** cents for all pieces */
  money: number
  state: 'unpaid' | 'paid' | 'closed'
}

/** Members who buy together; the first place is the leader's. */
export interface Group {
  id: number
  campaign_id: number
  product_id: number
  /** the leader */
  member_id: number
  total_number: number
  /** 1 open, 2 full, 3 closed */
  state: 1 | 2 | 3
  end_time: number
  places: Place[]
}

export const groups = (): Group[] => {
  const rows: [state: Group['state'], hours: number, members: number[]][] = [
    [3, -40, [1]],
    [2, -6, [2, 1, 6]],
    [1, 20, [6, 7]],
  ]
  return rows.map(([state, hours, members], at) => ({
    id: at + 1,
    campaign_id: 12,
    product_id: 37,
    member_id: members[0],
    total_number: 3,
    state,
    end_time: dayjs().add(hours, 'hour').unix(),
    places: members.map((member_id) => ({
      member_id,
      order_id: 0,
      sku_id: 3700,
      num: 1,
      money: 7480,
      state: state === 3 ? 'closed' : 'paid',
    })),
  }))
}

/** A member's bargain on one SKU. Money is in cents. */
export interface Bargain {
  id: number
  campaign_id: number
  member_id: number
  product_id: number
  sku_id: number
  /** the initial price and the lowest price */
  price: number
  min: number
  cuts: { member_id: number; money: number }[]
  end_time: number
  /** the order placed at the current price, or 0 */
  order_id: number
  /** expired without an order */
  is_closed: boolean
}

export const bargains = (): Bargain[] => [
  {
    id: 1,
    campaign_id: 15,
    member_id: 1,
    product_id: 50,
    sku_id: 5000,
    price: 52000,
    min: 32000,
    cuts: [{ member_id: 6, money: 7250 }],
    end_time: dayjs().add(22, 'hour').unix(),
    order_id: 0,
    is_closed: false,
  },
]

/** Products of one shop that are sold together, one piece each; `price` is in yuan. */
export interface Combination {
  id: number
  product_ids: number[]
  price: number
}

export const combinations = (): Combination[] => [{ id: 1, product_ids: [45, 47, 49], price: 2980 }]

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
  const starts = [dayjs().startOf('hour'), evening.add(1, 'day'), evening.subtract(2, 'day')]
  return [
    ['101', '探厅直播：锦绣厅灯光秀', '小吴'],
    ['102', '秀禾服怎么挑', '云裳阿宁'],
    ['103', '喜糖怎么配才不浪费', '甜禾小林'],
  ].map(([live_status, name, anchor_name], at) => ({
    id: at + 1,
    cover: art('stage', `live-${at}`),
    name,
    anchor_name,
    live_status: live_status as LiveRoom['live_status'],
    start_time: starts[at].unix(),
    end_time: starts[at].add(2, 'hour').unix(),
  }))
}
