import { modal, storage, toast, useStack } from '@/kit'
import { systemInfo } from '@/kit/device/system'
import { closeShare, openShare, shareIsOpen } from '@/kit/share'
import { type BlockLink, openBanner, openBlockLink } from './links'
import { $mRouter, type Route } from './router'

const SIGN_IN = '/pages/public/logintype'
/** Pages on the way to a sign-in: they are never the page to come back to. */
const isOnTheWay = (path: string) =>
  /^\/pages\/public\/(login|register|password|private)/.test(path)

/** What every page does the same way. */
export const $mHelper = {
  toast,
  modal,

  /** The live record that the page below exposes: pickers write their choice into it. */
  prePage: () => useStack().below.value?.exposed.value ?? null,

  /** Remembers the page in view and opens sign-in, which leads back to it. */
  backToLogin(mode?: string, promoCode?: string) {
    const page = useStack().current.value
    if (!page || isOnTheWay(page.entry.path)) return
    storage.set('backToPage', { route: page.entry.path, query: page.query })
    const query = { mode: mode === 'dating' ? mode : undefined, promo_code: promoCode || undefined }
    $mRouter.push({ route: SIGN_IN, query })
  },

  /** After a sign-in: closes its pages and shows the remembered one, or the me tab without one. */
  returnFromLogin() {
    const page = storage.get<Route>('backToPage')
    storage.remove('backToPage')
    if (!page || !$mRouter.endDetour(page, isOnTheWay))
      $mRouter.reLaunch({ route: '/pages/profile/profile' })
  },

  handleAppShare(link: string, title: string, summary = '', picture = '') {
    openShare({ link, title, summary, picture })
  },
  handleAppShareHasOpen: shareIsOpen,
  handleCloseAppShare: closeShare,

  /** The card that a chat shows for the page's address when the app runs in a browser. */
  handleWxH5Share(title: string, summary: string, _link: string, picture: string) {
    const card = { 'og:title': title, 'og:description': summary, 'og:image': picture }
    for (const [property, content] of Object.entries(card)) {
      const tag =
        document.head.querySelector(`meta[property="${property}"]`) ??
        document.head.appendChild(document.createElement('meta'))
      tag.setAttribute('property', property)
      tag.setAttribute('content', content ?? '')
    }
  },

  handleBannerNavTo: openBanner,
  handleBasicNavTo(
    kind: string | BlockLink,
    link_url?: string,
    id?: string | number,
    urlType?: string,
    innerLink?: string,
    externalLink?: string,
  ) {
    openBlockLink(
      typeof kind === 'object'
        ? kind
        : { type: kind, link_url, id, urlType, innerLink, externalLink },
    )
  },

  /** The client group that sign-in and registration name. */
  platformGroupFilter: () =>
    systemInfo().platform === 'android' ? 'quonShopAndroid' : 'quonShopIos',

  /** The index of the largest number; the first of several. */
  getMaxIndex: (numbers: number[]) => numbers.indexOf(Math.max(...numbers)),

  /** A debug line; a release writes none. */
  log(value: unknown) {
    if (import.meta.env.DEV) console.debug(value)
  },
}
