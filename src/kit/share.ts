import { openLayer } from './device/layer'
import type { ShareCard } from './device/share'
import { useStack } from './page'

let opened: ShareCard | null = null

/** Opens the share panel for a link; the back button closes it. */
export async function openShare(card: ShareCard) {
  opened = card
  await openLayer(() => import('./SharePanel.vue'), { card }, true)
  if (opened === card) opened = null
}

export const shareIsOpen = () => !!opened

export function closeShare() {
  if (opened) useStack().closeLayer()
  opened = null
}
