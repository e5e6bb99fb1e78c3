import { onMounted, ref } from 'vue'

/**
 * Turns true once the component's first frame is painted. Use it to render less important parts one
 * frame later.
 */
export function useDrawn() {
  const isDrawn = ref(false)
  onMounted(() => requestAnimationFrame(() => setTimeout(() => (isDrawn.value = true))))
  return isDrawn
}
