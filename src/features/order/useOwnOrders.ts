import { ref, watch } from 'vue'
import { orderList } from '@/api/member'
import { usePagedList } from '@/composables'
import { useQuery } from '@/kit'
import { int } from '@/utils'
import type { Order } from './types'

/** The member's orders under tabs, of which the query's `state` names the first in view. */
export function useOwnOrders(tabs: readonly { state?: number | string }[]) {
  const { state = '-1' } = useQuery<{ state: string }>()
  const index = ref(tabs[int(state) + 1] ? int(state) + 1 : 0)

  const list = usePagedList<Order>({
    url: orderList,
    query: () => ({ synthesize_status: tabs[index.value].state }),
    reloadOn: 'show',
  })
  watch(index, () => {
    list.rows.value = []
    list.restart()
  })
  return { index, list }
}
