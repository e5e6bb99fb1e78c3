/*
 * Ties a paged order list to the selected tab. Every request reads the current index when its
 * parameters are built, and a change of index empties the rows before the restart, so one tab's
 * orders don't linger under another.
 */
import { ref, watch } from 'vue'
import { usePagedList } from '@/composables'
import { useQuery } from '@/kit'
import { $mConstDataConfig, int } from '@/utils'
import type { OrderKind } from './kinds'
import type { Order } from './types'

export interface OrderTabsOptions {
  tabs?: readonly { text: string; state?: number | string }[]
  /** additional request parameters for the tab at `index` */
  query?: (index: number) => object
}

/** Orders with tabs. The query's `state` selects the initial tab. */
export function useOrderTabs(kind: OrderKind, options: OrderTabsOptions = {}) {
  const { tabs = $mConstDataConfig.orderNavList, query } = options
  const { state = '-1' } = useQuery<{ state: string }>()
  // A tab sits one place after its state: '-1' gives index 0 and '2' gives 3. Without a tab there,
  // 0 is used.
  const index = ref(state && tabs[int(state) + 1] ? int(state) + 1 : 0)

  const list = usePagedList<Order>({
    url: kind.listUrl,
    query: () => ({
      synthesize_status: tabs[index.value].state,
      ...kind.filter,
      ...query?.(index.value),
    }),
    reloadOn: 'show',
  })
  watch(index, () => {
    list.rows.value = []
    list.restart()
  })
  return { index, list, tabs: tabs.map(({ text }, value) => ({ label: text, value })) }
}
