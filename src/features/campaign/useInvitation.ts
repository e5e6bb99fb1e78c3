import { computed } from 'vue'
import { type Shared, usePoll, useRecord, useShare } from '@/composables'
import { useQuery } from '@/kit'
import { $http } from '@/utils'
import { phaseOf } from './rules'
import type { Invitation } from './types'

/**
 * The group or bargain named in the page's query. While it is running, polling shows what friends
 * do.
 */
export function useInvitation<T extends Invitation>(url: string, shared: (record: T) => Shared) {
  const { id } = useQuery<{ id: string }>()

  const one = useRecord<T>({ load: () => $http.get(url, { id }), reloadOn: 'show' })
  const { record } = one
  const phase = computed(() => phaseOf(record.value))
  usePoll(
    async () => {
      const shown = record.value
      const { data } = await $http.quiet.get<T>(url, { id })
      // Ignore this response if the record was reloaded in the meantime.
      if (record.value === shown) record.value = data
    },
    { when: () => phase.value === 'running' },
  )

  const { share } = useShare(() => (record.value?.state ? shared(record.value) : undefined))
  return { ...one, id, phase, share }
}

export type InvitationState<T extends Invitation> = ReturnType<typeof useInvitation<T>>
