import { onUnmounted, watch } from 'vue'
import { onHide, onShow, readRoute, usePage, usePageShown } from '@/kit'
import { $mConfig } from '@/utils/config'
import { $mHelper } from '@/utils/helper'
import { ownRoute, siteLink } from '@/utils/links'
import { $mStore } from '@/utils/store'

export interface Shared {
  title: string
  summary?: string
  /** The URL of the picture. */
  picture?: string
  /** The route or URL that the link opens. The default is this page with its query. */
  link?: string
  /** Replaces the member's own promo code in the link. An empty string leaves the code out. */
  promoCode?: string
  /** Different content for the link preview that a browser's own share menu uses. */
  card?: { title: string; summary?: string; picture?: string }
}

/**
 * Returns `share`, which opens the share panel, and keeps the page's link preview up to date. The
 * link carries the promo code of the member who shares, never the code that the page was opened
 * with. Nothing is shared while `shared` returns undefined.
 */
export function useShare(shared: () => Shared | undefined) {
  const page = usePage()
  const isShown = usePageShown()

  function card() {
    const it = shared()
    if (!it) return undefined
    const { link } = it
    const { hostUrl } = $mConfig
    // Another site has no use for our promo codes.
    if (link?.startsWith('http') && !link.startsWith(hostUrl)) return { ...it, link }
    // A link to the site that names no page opens the home page.
    const { path, query } = link
      ? readRoute(ownRoute(link) ?? '/pages/index/index')
      : { path: page.entry.path, query: page.query }
    const promo_code = (it.promoCode ?? $mStore.userInfo.promo_code) || undefined
    return { ...it, link: siteLink(path, { ...query, promo_code }) }
  }

  function setBrowserCard() {
    const it = card()
    if (!it || !isShown.value) return
    const { title, summary = '', picture = '' } = it.card ?? it
    $mHelper.handleWxH5Share(title, summary, it.link, picture)
  }
  watch(() => JSON.stringify(shared()), setBrowserCard)
  onShow(setBrowserCard)
  // The next page may share nothing, and its address is not this one.
  const forgetAddress = () => document.head.querySelector('link[rel="canonical"]')?.remove()
  onHide(forgetAddress)
  onUnmounted(forgetAddress)

  return {
    share() {
      const it = card()
      if (it) $mHelper.handleAppShare(it.link, it.title, it.summary, it.picture)
    },
  }
}

/** Share content with the app's own name and logo. */
export function sharedAsApp(summary?: string): Shared {
  const { appName: title, appLogo: picture } = $mStore.globalConfig
  return { title, summary, picture }
}
