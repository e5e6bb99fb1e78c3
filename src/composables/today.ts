import { type Ref, ref, watch } from 'vue'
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

/**
 * Calls `reload` on each new day, and again a minute later, for a server whose clock is slow. The second
 * call comes even if the first has replaced the component, as it does with the home page's blocks.
 */
export const onNewDay = (reload: () => unknown) =>
  watch(today, () => {
    reload()
    setTimeout(reload, 60_000)
  })
