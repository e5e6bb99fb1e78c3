import { storage } from '@/kit'
import { asRecord, type Id, sameId } from '@/utils/values'

/** Whose offers the shop shows: one record on the device, shared by every page that lists them. */
export interface Area {
  province_id: Id
  city_id: Id
  area_id: Id
  province: string
  city: string
  area: string
  /** what the area button says */
  cityName: string
  /** 1: chosen by hand */
  is_menual: 0 | 1
  /** 0 located, 1 the whole country, 2 picked */
  select_type: 0 | 1 | 2
  /** the region picker's own text */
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

/** Cities share names of districts, so the ids count as well as the names. */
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

/** The area that an address lies in; nothing when the text names none. */
export function areaOfAddress(address: string): Area | undefined {
  const parts = address.match(/.+?(省|市|自治区|自治州|县|区)/g)?.slice(0, 3)
  if (!parts) return undefined
  // The name has fewer parts for a municipality, and for a city directly under its province.
  const province = parts.length > 2 || /(省|自治区)$/.test(parts[0]) ? parts[0] : ''
  const [city = province, area = ''] = province ? parts.slice(1) : parts
  return { ...nowhere, province, city, area, cityName: city, is_menual: 0, select_type: 0 }
}
