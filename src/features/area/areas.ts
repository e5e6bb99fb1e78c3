import { storage } from '@/kit'
import { asRecord, type Id, sameId } from '@/utils/values'

/**
 * The area that filters offers. It is stored on the device and shared by all pages that list
 * offers.
 */
export interface Area {
  province_id: Id
  city_id: Id
  area_id: Id
  province: string
  city: string
  area: string
  /** the label of the area button */
  cityName: string
  /** 1: chosen by the user */
  is_menual: 0 | 1
  /** 0 located automatically, 1 the whole country, 2 chosen by the user */
  select_type: 0 | 1 | 2
  /** the text that the region picker shows */
  pca_string?: string
}

export const WHOLE_COUNTRY = '全国'

const nowhere = { province_id: '', city_id: '', area_id: '', province: '', city: '', area: '' }

export const wholeCountry = (is_menual: Area['is_menual'] = 0): Area => ({
  ...nowhere,
  cityName: WHOLE_COUNTRY,
  is_menual,
  select_type: 1,
})

/** Districts in different cities can have the same name, so the ids are compared as well. */
export const sameArea = (a: Area, b: Area) =>
  (['cityName', ...(Object.keys(nowhere) as (keyof Area)[])] as const).every((name) =>
    sameId(a[name as keyof Area], b[name as keyof Area]),
  )

const KEY = 'localLocationData'

export function storedArea(): Area | undefined {
  const stored = asRecord<Partial<Area>>(storage.get(KEY))
  return stored.cityName ? { ...wholeCountry(), ...stored } : undefined
}

export const storeArea = (area: Area) => storage.set(KEY, area)

/** Extracts the area from an address, or returns undefined if the text contains none. */
export function areaOfAddress(address: string): Area | undefined {
  const parts = address.match(/.+?(省|市|自治区|自治州|县|区)/g)?.slice(0, 3)
  if (!parts) return undefined
  // A municipality, or a city without a prefecture above it, has fewer parts in its address.
  const province = parts.length > 2 || /(省|自治区)$/.test(parts[0]) ? parts[0] : ''
  const [city = province, area = ''] = province ? parts.slice(1) : parts
  return { ...nowhere, province, city, area, cityName: city, is_menual: 0, select_type: 0 }
}
