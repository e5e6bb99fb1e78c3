import { shallowRef } from 'vue'
import { type SiteSettings, settingsReady } from '@/utils/settings'
import { $mStore } from '@/utils/store'

/**
 * The site settings for a form whose layout depends on them. The value is undefined until they have
 * loaded and never changes afterwards. Settings reload whenever the app returns to the foreground,
 * which would otherwise reset the form of a user who left to read an SMS code.
 */
export function useFormSettings() {
  const settings = shallowRef<SiteSettings>()
  settingsReady.then(() => {
    settings.value = $mStore.globalConfig
  })
  return settings
}
