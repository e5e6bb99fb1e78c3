import { storage } from '@/kit'
import { isOne } from '@/utils'
import { asRecord, int, type Num, readJson, withoutFloatError } from '@/utils/values'
import type { Product } from './types'

/** The trip of a hired car, which the option sheet passes to the checkout. */
export interface FleetInfo {
  address_from_details: string
  address_to_details: string
  /** decimal degrees */
  from_latitude: string
  from_longitude: string
  to_latitude: string
  to_longitude: string
  /** as measured by the platform; empty until then */
  distance_km: Num
  /** from 2 to 8 */
  fleet_hour: number
  /** whole yuan */
  distance_fee: Num
  hour_fee: Num
}

const blank: FleetInfo = {
  address_from_details: '',
  address_to_details: '',
  from_latitude: '',
  from_longitude: '',
  to_latitude: '',
  to_longitude: '',
  distance_km: '',
  fleet_hour: 2,
  distance_fee: 0,
  hour_fee: 0,
}

/** The last trip chosen on this phone, with which the next hire starts. */
export const readFleetInfo = (): FleetInfo => ({
  ...blank,
  ...asRecord<Partial<FleetInfo>>(readJson(storage.get('fleet_info'), {})),
})
export const keepFleetInfo = (info: FleetInfo) => storage.set('fleet_info', info)

const finite = (amount: number) => (Number.isFinite(amount) ? withoutFloatError(amount) : 0)

/** The fee in yuan for the kilometres that the price does not include. */
export function distanceFee(product: Product, km: Num, count: number): string {
  const { distance_limit, distance, distance_price } = product
  const beyond = Math.max(0, Number(km) - (Number(distance_limit) || 0))
  return finite((beyond * Number(distance_price) * count) / Number(distance)).toFixed(0)
}

/** The fee in yuan for the hours that the price does not include. */
export function hourFee({ hour_limit, hour_price }: Product, hours: number, count: number): number {
  return finite(Math.max(0, hours - (Number(hour_limit) || 0)) * Number(hour_price) * count)
}

/** The trip with its fees for this many cars. */
export const withFees = (product: Product, trip: FleetInfo, count: number): FleetInfo => ({
  ...trip,
  distance_fee: distanceFee(product, trip.distance_km, count),
  hour_fee: hourFee(product, trip.fleet_hour, count),
})

/** Whether spare tables can be ordered with a banquet. */
export const allowsSpares = ({ is_table, table_rate }: Product) =>
  isOne(is_table) && int(table_rate) > 0

/** The maximum number of spare tables for this many tables. */
export const mostSpareTables = (product: Product, tables: number): number =>
  allowsSpares(product) ? Math.floor(tables / int(product.table_rate)) : 0
