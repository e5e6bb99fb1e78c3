import { ref } from 'vue'
import { settingsReady } from '@/utils/settings'

/** True once the site's settings of this start are known: a page whose layout hangs on one waits. */
export function useSettingsReady() {
  const ready = ref(false)
  settingsReady.then(() => {
    ready.value = true
  })
  return ready
}
