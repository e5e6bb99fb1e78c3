import { daysAgo } from '../../core'

/** A shop's budget for red packets. Money is in cents. */
export interface RedPacket {
  id: number
  merchant_id: number
  red_name: string
  budget: number
  given: number
  pay_time: number
  give_type: number
  /** 1: each red packet contains `most`; 2: each contains an amount from `least` to `most` */
  give_money_type: 1 | 2
  least: number
  most: number
  /** 0 for no limit */
  day_join_num: number
  all_join_num: number
  red_wishing: string
  url: string
  status: 0 | 1
}

export const redPackets = (): RedPacket[] => [
  {
    id: 1,
    merchant_id: 1,
    red_name: '金秋婚礼季',
    budget: 50000,
    given: 18640,
    pay_time: daysAgo(400),
    give_type: 1,
    give_money_type: 2,
    least: 100,
    most: 880,
    day_join_num: 50,
    all_join_num: 1,
    red_wishing: '百年好合',
    url: 'shop',
    status: 1,
  },
]
