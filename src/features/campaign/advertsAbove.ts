import { shallowRef } from 'vue'
import { askAdverts } from '@/composables/askAdverts'
import { $http } from '@/utils'
import type { Advert } from '@/utils/links'

/**
 * The adverts above a campaign's list, and the list's `load`. Both appear together.
 * our choice: the names of the locations
 */
export function advertsAbove<Data>(url: string, location?: string) {
  const adverts = shallowRef<Advert[]>([])
  const arrived = location ? askAdverts(location) : async () => []
  async function load(page: number, query: object) {
    const answer = await $http.get<Data>(url, { ...query, page })
    adverts.value = await arrived()
    return answer
  }
  return { adverts, load }
}
