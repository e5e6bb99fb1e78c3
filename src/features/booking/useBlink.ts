import { onUnmounted, shallowRef } from 'vue'
import { hasId, type Id } from '@/utils'

/** The animation runs twice for 0.8 s. */
const BLINK_MS = 1610

/** Ids that are lit for a moment; lighting others puts these out. */
export function useBlink() {
  const lit = shallowRef<Id[]>([])
  let timer: ReturnType<typeof setTimeout> | undefined
  onUnmounted(() => clearTimeout(timer))

  function light(ids: Id[] = []) {
    clearTimeout(timer)
    lit.value = ids
    timer = setTimeout(() => {
      lit.value = []
    }, BLINK_MS)
  }
  return { light, isLit: (id: Id) => hasId(lit.value, id) }
}
