import { onMounted, ref } from 'vue'
import { whenIdle } from '@/utils/whenIdle'

/**
 * Turns true when the component's first frame is painted and the browser is idle, at the latest half
 * a second later. Use it to render less important parts afterwards.
 */
export function useDrawn() {
  const isDrawn = ref(false)
  const draw = () => {
    isDrawn.value = true
  }
  onMounted(() => requestAnimationFrame(() => setTimeout(() => whenIdle(draw, 500))))
  return isDrawn
}
