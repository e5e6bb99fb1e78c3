import { storage } from '@/kit'
import { toFlag } from '@/utils'
import { type Area, WHOLE_COUNTRY, wholeCountry } from './areas'

/**
 * The storage keys for the area of activity and store lists, which is separate from the shopper's
 * area. Each field has its own key.
 */
const KEYS = Object.entries({
  province_id: 'province_id',
  city_id: 'city_id',
  area_id: 'area_id',
  cityName: 'cityName',
  province: 'pca_province',
  city: 'pca_city',
  area: 'pca_area',
  is_menual: 'is_menual',
}) as [field: keyof Area, key: string][]

export function storedSplitArea(): Area {
  if (!storage.get('cityName')) return wholeCountry()
  const fields = Object.fromEntries(KEYS.map(([field, key]) => [field, storage.get(key) ?? '']))
  const area: Area = { ...wholeCountry(), ...fields, is_menual: toFlag(fields.is_menual) }
  if (area.cityName !== WHOLE_COUNTRY) area.select_type = area.is_menual ? 2 : 0
  return area
}

export function storeSplitArea(area: Area) {
  for (const [field, key] of KEYS) storage.set(key, area[field])
}

/** The request parameters for an area, with the names that the dating endpoints use. */
export const areaQuery = (it: Area) => ({
  provinceId: it.province_id,
  cityId: it.city_id,
  loc_type: it.is_menual,
  areaId: it.area_id,
  province: it.province,
  city: it.city,
  area: it.area,
})
