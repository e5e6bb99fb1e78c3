// Shows the outline of the home tab that index.html carries, until the app replaces it. This script
// is a file of its own, because the app's is a hundred times as large.
import { headerBand } from './features/home/header/background'
import type { HomeAnswer } from './features/home/payload'
import { storage } from './kit/storage'
import type { Theme } from './utils/themes'

const outline = document.getElementById('outline')

// The native app on iOS starts with an empty path.
if (outline && /^\/?(pages\/index\/index\/?)?$/.test(location.pathname)) {
  // The home tab starts in the colours of the last start, too.
  const home = storage.get<HomeAnswer>('localIndexCacheData')
  const style = home?.decorate?.component?.[0]?.props ?? {}
  const band = headerBand(style)
  outline.style.setProperty('--accent', storage.get<Theme>('themeColor')?.color ?? '')
  outline.style.setProperty('--band', band)
  outline.style.background = band && style.bgColor
  outline.hidden = false

  // If the app cannot start, the page must not look as if it were still loading.
  const remove = () => outline.remove()
  addEventListener('error', remove, { capture: true, once: true })
  addEventListener('unhandledrejection', remove, { once: true })
}
