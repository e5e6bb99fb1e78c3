import { computed } from 'vue'
import { useSeconds } from '@/composables'
import { int } from '@/utils'
import { phaseOf } from './rules'
import type { Invitation } from './types'

/** The current phase of a group or bargain, which changes when its time is up. */
export function usePhase(invitation: () => Partial<Invitation> | null) {
  const left = useSeconds(() => int(invitation()?.end_time))
  return computed(() => phaseOf(invitation()?.state, left.value))
}
