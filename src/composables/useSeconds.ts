import { computed, onUnmounted, ref, watch } from 'vue'
import { phoneTime } from '@/utils/clock'
import { int } from '@/utils/values'

/**
 * Counts down the whole seconds to a Unix time on this phone's clock. It reads the clock instead of
 * counting ticks, so it stays right after the phone has slept. `timeUp` is called when a running
 * countdown reaches 0, but not for a time that had already passed.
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

/** Counts down to a time that the server has set, on the server's clock. */
export const useServerSeconds = (until: () => unknown) => useSeconds(() => phoneTime(int(until())))
