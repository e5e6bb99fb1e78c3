import { onUnmounted } from 'vue'

/** `setTimeout` for what must not happen once the page is left. */
export function useLater() {
  let isLeft = false
  onUnmounted(() => {
    isLeft = true
  })
  return (milliseconds: number, action: () => unknown) =>
    setTimeout(() => isLeft || action(), milliseconds)
}
