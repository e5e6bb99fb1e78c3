import type { Id } from '@/utils/values'
/** A delivery address of the member. */
export interface Address {
  id: Id
  /** the recipient, and further contact details */
  realname: string
  mobile: string
  realname2?: string
  mobile2?: string
  /** empty for an address chosen on the map, which has only `area_id` */
  province_id: Id
  city_id: Id
  area_id: Id
  /** the region's name, set by the platform */
  address_name: string
  address_details: string
  address_street_number: string
  latitude: string
  longitude: string
  is_default: Id
}
