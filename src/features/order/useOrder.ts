import { usePoll, useRecord } from '@/composables'
import { useQuery } from '@/kit'
import { $http } from '@/utils'
import type { OrderKind } from './kinds'
import { isDue } from './rules'
import type { Order } from './types'

/** The order that the page's query names. While money is due, the other side may pay or reprice it. */
export function useOrder<T extends Order>({ detailUrl }: OrderKind) {
  const { id } = useQuery<{ id: string }>()
  const order = useRecord<T | null>({
    async load() {
      const answer = await $http.get<T | null>(detailUrl, { id })
      return { ...answer, data: answer.data?.product ? answer.data : null }
    },
    reloadOn: 'show',
  })
  const { record } = order

  usePoll(
    async () => {
      const before = record.value
      const { data } = await $http.quiet.get<T | null>(detailUrl, { id })
      // What an action has loaded meanwhile is newer.
      if (data?.product && record.value === before) record.value = data
    },
    { when: () => !!record.value && isDue(record.value) },
  )
  return order
}
