import { art } from '../../art'
import type { OrderLine } from '../orders/samples'

/** A bike with its QR code. It costs `price` cents for every `step` minutes. */
export interface Bike {
  /** the `sku_id` in its QR code */
  id: number
  merchant_id: number
  name: string
  deposit: number
  step: number
  price: number
}

/** The rental details of an order. Times are Unix seconds, or 0 if it has not happened. */
export interface Rental extends Pick<Bike, 'step' | 'price'> {
  /** where the bike was rented and where it was returned */
  brand_id: number
  brand2_id: number
  /** when the rider asked to return it, and when staff confirmed that */
  return_time: number
  pass_time: number
  /** when a defect was reported, and how many minutes the repair took */
  report_time: number
  repair_done: number
  repair_minutes: number
  settled: { minutes: number; fee: number } | null
}

/** A shop's rental points, and what its staff may change in a settlement. */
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

/** A rental order's only line, which is the deposit. */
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
