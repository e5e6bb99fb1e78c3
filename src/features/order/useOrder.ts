import { usePoll, useRecord } from '@/composables'
import { useQuery } from '@/kit'
import { $http } from '@/utils'
import type { OrderKind } from './kinds'
import { isDue } from './rules'
import type { Order } from './types'

/**
 * The order named in the page's query. While a payment is due it is polled, because the other side
 * may pay or change the price.
 */
export function useOrder<T extends Order>({ detailUrl }: OrderKind) {
  const { id } = useQuery<{ id: string }>()
  async function load() {
    const answer = await $http.get<T | null>(detailUrl, { id })
    return { ...answer, data: answer.data?.product ? answer.data : null }
  }
  const order = useRecord<T | null>({ load, reloadOn: 'show' })
  const { record } = order

  usePoll(
    async () => {
      const before = record.value
      const { data } = await $http.quiet.get<T | null>(detailUrl, { id })
      // Ignore this response if an action has reloaded the order in the meantime.
      if (data?.product && record.value === before) record.value = data
    },
    { when: () => !!record.value && isDue(record.value) },
  )
  return {
    ...order,
    /** Requests the order as it is now, without showing it. */
    read: async () => (await load()).data,
  }
}
