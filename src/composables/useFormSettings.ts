import { shallowRef } from 'vue'
import { type SiteSettings, settingsAnswered, settingsReady } from '@/utils/settings'
import { $mStore } from '@/utils/store'

/**
 * The site settings for a form whose layout depends on them. The value is undefined until they have
 * loaded. If they take too long, it is the defaults until they arrive. It never changes afterwards:
 * settings reload whenever the app returns to the foreground, which would otherwise reset the form of
 * a user who left to read an SMS code.
 */
export function useFormSettings() {
  const settings = shallowRef<SiteSettings>()
  for (const settled of [settingsReady, settingsAnswered])
    settled.then(() => {
      settings.value = $mStore.globalConfig
    })
  return settings
}
