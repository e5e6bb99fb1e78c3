import type { Id } from '@/utils/values'
/** One of a member's delivery addresses. */
export interface Address {
  id: Id
  /** who takes the delivery, and who else may be called */
  realname: string
  mobile: string
  realname2?: string
  mobile2?: string
  /** empty where a place was chosen on the map: its area alone is known */
  province_id: Id
  city_id: Id
  area_id: Id
  /** the region's name, written by the platform */
  address_name: string
  address_details: string
  address_street_number: string
  latitude: string
  longitude: string
  is_default: Id
}
