import { $mStore } from '../store'
import menuUy from './basic/uy'
import menuZh from './basic/zh'
import profileUy from './profile/uy'
import profileZh from './profile/zh'

/** The translations by locale. `menu.…` holds the tab names and `profile.…` the "me" tab's labels. */
const messages: Record<string, Record<string, Record<string, string>>> = {
  zh: { menu: menuZh, profile: profileZh },
  uyghur: { menu: menuUy, profile: profileUy },
}

/** Translates a dotted key. It falls back to Chinese, and then to the key itself. */
export function $t(key: string): string {
  const [area, name] = key.split('.')
  return messages[$mStore.locale]?.[area]?.[name] ?? messages.zh[area]?.[name] ?? key
}
