import type { Ref } from 'vue'
import { type Area, sameArea } from '@/features/area/areas'
import { storage } from '@/kit'
import { $mStore } from '@/utils/store'
import { asRecord, type Id, sameId } from '@/utils/values'
import type { HomeAnswer } from './payload'
import type { HomeCache } from './useHomeArea'

const KEY = 'localIndexCacheData'

/**
 * The member and area that a stored home belongs to. Prices depend on the member, and offers on the
 * area.
 */
interface Asker {
  member?: Id
  area: Area
}

/** Stores the home page for the next start by the same member in the same area. */
export const homeCache = (area: Ref<Area>): HomeCache => ({
  read() {
    const data = asRecord<HomeAnswer>(storage.get(KEY))
    const asker = storage.get<Asker>(`${KEY}For`)
    if (!data.product_all || !asker) return undefined
    if (!sameArea(asker.area, area.value) || !sameId(asker.member, $mStore.userInfo.id))
      return undefined
    return { data, version: storage.get<string>(`${KEY}Version`) }
  },
  // Coupons are given only once, so do not show them again at the next start.
  write({ coupons, ...data }, version) {
    storage.set(KEY, data)
    storage.set(`${KEY}For`, { member: $mStore.userInfo.id, area: area.value } satisfies Asker)
    storage.set(`${KEY}Version`, version)
  },
})
