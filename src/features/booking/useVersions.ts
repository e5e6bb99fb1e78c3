/*
 * Pages through one booking's stored versions and takes the page title and the total count out of
 * the same responses.
 */
import { ref } from 'vue'
import { planHistory } from '@/api/shop'
import { usePagedList } from '@/composables'
import { usePage, useQuery } from '@/kit'
import { int, isEmptyRecord } from '@/utils'
import type { CalendarListData, Plan } from './types'

/** The versions of the booking named in the page's query, newest first. */
export function useVersions<
  Row extends Plan = Plan,
  Data extends CalendarListData<Row> = CalendarListData<Row>,
>(keep?: (data: Data) => void) {
  const { id, bid, rid, mid } = useQuery<Record<'id' | 'bid' | 'rid' | 'mid', string>>()
  const { title } = usePage()
  const totalCount = ref(0)

  const versions = usePagedList<Row, Data>({
    url: planHistory,
    query: () => ({ id, bid, rid, mid }),
    reloadOn: 'show',
    keep(data) {
      // A response without a book leaves the title as it is.
      if (!isEmptyRecord(data.book)) title.value = data.book?.title || '档期本详情'
      // A count that converts to 0 does not overwrite the known one: after 12, a response without
      // a count still leaves 12.
      totalCount.value = int(data.totalCount) || totalCount.value
      keep?.(data)
    },
  })
  return { versions, totalCount }
}
