import type { Ref } from 'vue'
import { type Area, sameArea } from '@/features/area/areas'
import { storage } from '@/kit'
import { asRecord } from '@/utils/values'
import type { HomeAnswer } from './payload'
import type { HomeCache } from './useHomeArea'

const KEY = 'localIndexCacheData'

/** The home of the last start, good for the area that it was asked for. */
export const homeCache = (area: Ref<Area>): HomeCache => ({
  read() {
    const data = asRecord<HomeAnswer>(storage.get(KEY))
    const stored = storage.get<Area>(`${KEY}Area`)
    if (!data.product_all || !stored || !sameArea(stored, area.value)) return undefined
    return { data, version: storage.get<string>(`${KEY}Version`) }
  },
  // Coupons are given once, and to one member.
  write({ coupons, ...data }, version) {
    storage.set(KEY, data)
    storage.set(`${KEY}Area`, area.value)
    storage.set(`${KEY}Version`, version)
  },
})
