import { onUnmounted } from 'vue'

/** Like `setTimeout`, but cancelled when the page closes. */
export function useLater() {
  let isLeft = false
  onUnmounted(() => {
    isLeft = true
  })
  return (milliseconds: number, action: () => unknown) =>
    setTimeout(() => isLeft || action(), milliseconds)
}
