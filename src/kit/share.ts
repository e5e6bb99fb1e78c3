import { type Layer, openLayer } from './device/layer'
import type { ShareCard } from './device/share'

let panel: Layer<never> | null = null

/** Opens the share panel for a link; the back button closes it. */
export function openShare(card: ShareCard) {
  panel?.close()
  const opened = openLayer(() => import('./SharePanel.vue'), { card }, true)
  panel = opened
  opened.answer.then(() => {
    if (panel === opened) panel = null
  })
}

export const shareIsOpen = () => !!panel

export function closeShare() {
  panel?.close()
  panel = null
}
