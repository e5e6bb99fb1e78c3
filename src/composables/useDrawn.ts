import { onMounted, ref } from 'vue'
import { whenIdle } from '@/utils/whenIdle'

/** How long less important parts wait for an idle browser, in milliseconds. */
const PATIENCE = 500

/**
 * Turns true when the component's first frame is painted and the browser is idle, at the latest half
 * a second later. Use it to render less important parts afterwards. `earliest` sets a time in
 * milliseconds before which it stays false.
 */
export function useDrawn(earliest = 0) {
  const isDrawn = ref(false)
  const draw = () => {
    isDrawn.value = true
  }
  const wait = () => whenIdle(draw, PATIENCE - earliest)
  onMounted(() => requestAnimationFrame(() => setTimeout(wait, earliest)))
  return isDrawn
}
