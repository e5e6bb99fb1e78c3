import { watch } from 'vue'
import { onShow, readRoute, storage, usePage, usePageShown } from '@/kit'
import { $mConfig } from '@/utils/config'
import { $mHelper } from '@/utils/helper'
import { ownRoute, siteLink } from '@/utils/links'
import { $mStore } from '@/utils/store'

export interface Shared {
  title: string
  summary?: string
  /** the address of its picture */
  picture?: string
  /** the route or address that the link opens; this page with its query when left out */
  link?: string
  /** the promoter's code of the link, in place of the member's own; empty for none */
  promoCode?: string
  /** what the browser's own card says instead */
  card?: { title: string; summary?: string; picture?: string }
}

/**
 * What a page shares: `share` opens the panel, and the browser's own card follows what is shown. The
 * link carries the code of the member who shares, never that of the link which led here.
 * Nothing can be shared as long as `shared` answers none.
 */
export function useShare(shared: () => Shared | undefined) {
  const page = usePage()
  const isShown = usePageShown()

  function card() {
    const it = shared()
    if (!it) return undefined
    const { link } = it
    const { hostUrl } = $mConfig
    // What lies on another site knows nothing of our codes.
    if (link?.startsWith('http') && !link.startsWith(hostUrl)) return { ...it, link }
    // The site's bare address stands for its home.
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

  return {
    share() {
      const it = card()
      if (it) $mHelper.handleAppShare(it.link, it.title, it.summary, it.picture)
    },
  }
}

/** What is shared under the app's own name and logo. */
export function sharedAsApp(summary?: string): Shared {
  const { appName: title, appLogo: picture } = $mStore.globalConfig
  return { title, summary, picture }
}

/** Remembers whose link led here: sign-in, registration and orders name that promoter. */
export function keepPromoCode({ promo_code }: { promo_code?: string }) {
  if (promo_code) storage.set('promoCode', promo_code)
}
