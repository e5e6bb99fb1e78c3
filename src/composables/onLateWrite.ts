import { watch } from 'vue'
import { onShow, usePageShown } from '@/kit'
import { lateWrites } from '@/utils/lateWrites'

/**
 * Calls `reload` after a write that succeeded when its own page had been left, or whose response was
 * lost: at once, or when this page is shown again.
 */
export function onLateWrite(reload: () => unknown) {
  const isShown = usePageShown()
  let known = lateWrites.value
  function catchUp() {
    if (known === lateWrites.value) return
    known = lateWrites.value
    reload()
  }
  onShow(catchUp)
  watch(lateWrites, () => isShown.value && catchUp())
}
