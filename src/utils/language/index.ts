import { $mStore } from '../store'
import menuUy from './basic/uy'
import menuZh from './basic/zh'
import profileUy from './profile/uy'
import profileZh from './profile/zh'

/** Messages by locale: `menu.…` names the tabs, `profile.…` the labels of the member centre. */
const messages: Record<string, Record<string, Record<string, string>>> = {
  zh: { menu: menuZh, profile: profileZh },
  uyghur: { menu: menuUy, profile: profileUy },
}

/** The text behind a dotted key: in the member's language, else in Chinese, else the key itself. */
export function $t(key: string): string {
  const [area, name] = key.split('.')
  return messages[$mStore.locale]?.[area]?.[name] ?? messages.zh[area]?.[name] ?? key
}
