import { modal, storage, toast, useStack } from '@/kit'
import { systemInfo } from '@/kit/device/system'
import { closeShare, openShare, shareIsOpen } from '@/kit/share'
import { type BlockLink, openBanner, openBlockLink } from './links'
import { $mRouter, type Route } from './router'

const SIGN_IN = '/pages/public/logintype'
/** The pages of the sign-in flow. A sign-in never returns to one of them. */
export const isOnTheWay = (path: string) =>
  /^\/pages\/public\/(login|register|password|private)/.test(path)

/** The element of the document's head with this attribute. */
function headTag(tag: string, name: string, value: string) {
  const found =
    document.head.querySelector(`${tag}[${name}="${value}"]`) ??
    document.head.appendChild(document.createElement(tag))
  found.setAttribute(name, value)
  return found
}

/** Helpers that any page can use. */
export const $mHelper = {
  toast,
  modal,

  /** What the page below exposes with `defineExpose`. Pickers write their result into it. */
  prePage: () => useStack().below.value?.exposed.value ?? null,

  /** Opens the sign-in page and remembers the current page to return to. */
  backToLogin(mode?: string, promoCode?: string) {
    const page = useStack().current.value
    if (!page || isOnTheWay(page.entry.path)) return
    storage.set('backToPage', { route: page.entry.path, query: page.query })
    const query = { mode: mode === 'dating' ? mode : undefined, promo_code: promoCode || undefined }
    $mRouter.push({ route: SIGN_IN, query })
  },

  /** Closes the sign-in pages and shows the remembered page, or the "me" tab if there is none. */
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

  /**
   * Sets the tags from which chat apps build the preview of a link to this page, and the address that
   * a browser's own share menu sends.
   */
  handleWxH5Share(title: string, summary: string, link: string, picture: string) {
    const card = { 'og:title': title, 'og:description': summary, 'og:image': picture }
    for (const [property, content] of Object.entries(card))
      headTag('meta', 'property', property).setAttribute('content', content ?? '')
    headTag('link', 'rel', 'canonical').setAttribute('href', link)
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

  /** The `group` value that sign-in and registration requests send. */
  platformGroupFilter: () =>
    systemInfo().platform === 'android' ? 'quonShopAndroid' : 'quonShopIos',

  /** The index of the largest number. In a tie the first one wins. */
  getMaxIndex: (numbers: number[]) => numbers.indexOf(Math.max(...numbers)),

  /** Logs in development builds only. */
  log(value: unknown) {
    if (import.meta.env.DEV) console.debug(value)
  },
}
