import type { Address as AddressRecord } from '../../../src/features/address/types'
import { regionIn, address as regionOf } from '../regions/rules'
import type { Address } from './samples'

/** Returns "江苏省南京市鼓楼区". A municipality is named once, not as both province and city. */
export function addressName(address: Pick<Address, 'area_id' | 'city_id'>): string {
  const { province, city, area } = regionOf(regionIn(address))
  return [...new Set([province, city, area])].join('')
}

export const addressRecord = (address: Address) =>
  ({
    ...address,
    address_name: addressName(address),
  }) satisfies AddressRecord
