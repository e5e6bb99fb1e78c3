import { computed, onUnmounted, ref, watch } from 'vue'

/**
 * Whole seconds until a time in Unix seconds. It reads the clock instead of counting ticks, so it is
 * right again after the phone slept. `timeUp` is called once for each end that passes in view.
 */
export function useSeconds(until: () => number, timeUp?: () => void) {
  const time = ref(Date.now())
  const left = computed(() => Math.max(0, Math.floor(until() - time.value / 1000)))
  let timer: ReturnType<typeof setInterval> | undefined

  const stop = () => clearInterval(timer)
  watch(
    until,
    () => {
      stop()
      time.value = Date.now()
      if (!left.value) return
      timer = setInterval(() => {
        time.value = Date.now()
        if (left.value) return
        stop()
        timeUp?.()
      }, 1000)
    },
    { immediate: true },
  )
  onUnmounted(stop)
  return left
}
