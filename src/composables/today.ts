import { onUnmounted, type Ref, ref, watch } from 'vue'
import { fullDay } from '@/utils/days'

/** Today, such as "2025-06-08". It follows the phone's clock, also on a page left open overnight. */
export const today = ref(fullDay())
setInterval(() => {
  today.value = fullDay()
}, 1000)

/** Sets a day that is today to the new one at midnight. Any other day stays. */
export const followToday = (day: Ref<string>) =>
  watch(today, (now, before) => {
    if (day.value === before) day.value = now
  })

/** Calls `reload` on each new day, and again a minute later, for a server whose clock is slow. */
export function onNewDay(reload: () => unknown) {
  let again: ReturnType<typeof setTimeout> | undefined
  watch(today, () => {
    reload()
    again = setTimeout(reload, 60_000)
  })
  onUnmounted(() => clearTimeout(again))
}
