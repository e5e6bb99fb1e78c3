import { art } from '../../art'
import type { OrderLine } from '../orders/samples'

/** One bike with a code on it. Money is in cents: `price` is due for every `step` minutes. */
export interface Bike {
  /** its code names it as `sku_id` */
  id: number
  merchant_id: number
  name: string
  deposit: number
  step: number
  price: number
}

/** What an order keeps of its ride. Times are Unix seconds, 0 for what has not happened. */
export interface Rental extends Pick<Bike, 'step' | 'price'> {
  /** the points where it was taken and where it came back */
  brand_id: number
  brand2_id: number
  /** when the rider asked to give it back, and when staff took it */
  return_time: number
  pass_time: number
  /** when it was reported broken, and when staff noted how many minutes that took */
  report_time: number
  repair_done: number
  repair_minutes: number
  settled: { minutes: number; fee: number } | null
}

/** Where a shop lends its bikes, and what it lets its staff change of a settlement. */
export interface BikeStand {
  merchant_id: number
  points: Record<number, string>
  config: { minute_limit: number; minute_edit: 0 | 1; money_edit: 0 | 1; repair_phone: string }
}

export const bikes = (): Bike[] => [
  { id: 90001, merchant_id: 1, name: '环湖双人观光车 01号', deposit: 10000, step: 30, price: 1500 },
  { id: 90002, merchant_id: 1, name: '环湖双人观光车 02号', deposit: 10000, step: 30, price: 1500 },
  { id: 90003, merchant_id: 1, name: '亲子四轮观光车 03号', deposit: 20000, step: 60, price: 5000 },
]

export const bikeStands = (): BikeStand[] => [
  {
    merchant_id: 1,
    points: { 1: '酒店正门', 2: '湖滨码头', 3: '星空草坪' },
    config: { minute_limit: 10, minute_edit: 1, money_edit: 1, repair_phone: '13800000004' },
  },
]

export const newRental = ({ step, price }: Bike): Rental => ({
  step,
  price,
  brand_id: 0,
  brand2_id: 0,
  return_time: 0,
  pass_time: 0,
  report_time: 0,
  repair_done: 0,
  repair_minutes: 0,
  settled: null,
})

/** The one line of a rental's order: its deposit. */
export const rentalLine = ({ id, name, deposit }: Bike) =>
  ({
    product_id: 0,
    sku_id: id,
    product_name: name,
    product_picture: art('hall', `lawn-${id}`),
    sku_name: '押金',
    price: deposit,
    original: deposit,
    money: deposit,
    product_order_type: 4,
    is_virtual: 1,
  }) satisfies Partial<OrderLine>
