import { onMounted, ref } from 'vue'

/** Turns true once the component's first frame is painted. What can wait a frame depends on it. */
export function useDrawn() {
  const isDrawn = ref(false)
  onMounted(() => requestAnimationFrame(() => setTimeout(() => (isDrawn.value = true))))
  return isDrawn
}
