import { onUnmounted, shallowRef } from 'vue'
import { hasId, type Id } from '@/utils'

/** The duration of the animation, which runs twice for 0.8 s. */
const BLINK_MS = 1610

/** Highlights ids for a moment. Highlighting others removes the earlier highlight. */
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
