import { merchantView } from '@/api/merchants'
import { useRecord } from '@/composables'
import { storage, useQuery } from '@/kit'
import { $http } from '@/utils'
import type { Shop } from './types'

/** The shop named in the page's query or, if there is none, the one visited last. */
export function useShopRecord() {
  const query = useQuery<{ id: string; mchid: string }>()
  const id = query.id || query.mchid || storage.get<string>('mchid') || 1
  return useRecord<Shop>({ load: () => $http.get(merchantView, { id }), needs: 'id' })
}
