import type { Ref } from 'vue'
import { type Area, sameArea } from '@/features/area/areas'
import { storage } from '@/kit'
import { $mStore } from '@/utils/store'
import { asRecord, type Id, sameId } from '@/utils/values'
import type { HomeAnswer } from './payload'
import type { HomeCache } from './useHomeArea'

const KEY = 'localIndexCacheData'

/** Whom a stored home is good for. Prices depend on the member, and the offers on the area. */
interface Asker {
  member?: Id
  area: Area
}

/** The home of the last start, for a start by the same member in the same area. */
export const homeCache = (area: Ref<Area>): HomeCache => ({
  read() {
    const data = asRecord<HomeAnswer>(storage.get(KEY))
    const asker = storage.get<Asker>(`${KEY}For`)
    if (!data.product_all || !asker) return undefined
    if (!sameArea(asker.area, area.value) || !sameId(asker.member, $mStore.userInfo.id))
      return undefined
    return { data, version: storage.get<string>(`${KEY}Version`) }
  },
  // Coupons are given once, and to one member.
  write({ coupons, ...data }, version) {
    storage.set(KEY, data)
    storage.set(`${KEY}For`, { member: $mStore.userInfo.id, area: area.value } satisfies Asker)
    storage.set(`${KEY}Version`, version)
  },
})
