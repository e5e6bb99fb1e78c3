import { shallowRef } from 'vue'
import { type SiteSettings, settingsReady } from '@/utils/settings'
import { $mStore } from '@/utils/store'

/**
 * The site's settings for a form whose layout hangs on them: nothing until they have come, and the
 * same from then on. Whoever comes back with a code from their messages finds the form as it was.
 */
export function useFormSettings() {
  const settings = shallowRef<SiteSettings>()
  settingsReady.then(() => {
    settings.value = $mStore.globalConfig
  })
  return settings
}
