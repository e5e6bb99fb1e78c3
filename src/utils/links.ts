import { confirm, toast, useStack, withQuery } from '@/kit'
import { callPhone, openExternal } from '@/kit/device/phone'
import { openPlace } from '@/kit/device/place'
import { $mConfig } from './config'
import { $mRouter } from './router'
import type { Id } from './values'

/** our choice: the kinds of record that an advert or a block's link can name, with their pages */
const RECORD_PAGES: Record<string, string> = {
  product: '/pages/product/product',
  product_cate: '/pages/product/list',
  merchant: '/pages/store/index',
  coupon: '/pages/user/coupon/detail',
  article: '/pages/article/articlepage/detail',
  single: '/pages/article/single',
  notice: '/pages/public/notice/detail',
  activity: '/pages/diy/activity',
}
/** The query parameter for the record's id, on pages that do not call it `id`. */
const ID_FIELD: Record<string, string> = { product_cate: 'cate_id', merchant: 'mchid' }

/** The link of a block on a page that the server lays out. */
export interface BlockLink {
  type?: string
  link_url?: string
  id?: string | number
  urlType?: string
  innerLink?: string
  externalLink?: string
}

export interface Advert {
  id: Id
  cover: string
  title?: string
  jump_type?: string
  jump_link?: string
}

export const openAdvert = ({ jump_type, jump_link, id }: Partial<Advert>) =>
  openBanner(jump_type, jump_link, id)

/**
 * Opens the target of a banner or advert. If `jumpType` is a record type, `jumpLink` is the
 * record's id, with the banner's own `id` as a fallback. Otherwise `jumpLink` is an address.
 */
export function openBanner(jumpType = '', jumpLink = '', id: string | number = '') {
  if (RECORD_PAGES[jumpType]) openRecord(jumpType, jumpLink || id)
  else openAddress(jumpLink)
}

export function openBlockLink(link: BlockLink) {
  if (link.type && RECORD_PAGES[link.type] && link.id) openRecord(link.type, link.id)
  else openAddress(link.innerLink || link.link_url || link.externalLink || '')
}

function openRecord(kind: string, id: string | number) {
  $mRouter.push({ route: RECORD_PAGES[kind], query: { [ID_FIELD[kind] ?? 'id']: id } })
}

/**
 * Returns the route of an address that names one of the app's pages, with or without the web site's
 * host. Any other address gives null.
 */
export function ownRoute(address: string): string | null {
  const { hostUrl } = $mConfig
  const route = address.startsWith(`${hostUrl}/`) ? address.slice(hostUrl.length) : address
  const isRoute = /^\/?(pages|own)\//.test(route)
  return isRoute && useStack().find(route) ? route : null
}

/** The public URL of a route, for QR codes and share links. */
export const siteLink = (route: string, query?: object) =>
  $mConfig.hostUrl + withQuery(route, query)

/** Closes every page and shows the home tab. */
export const goHome = () => $mRouter.reLaunch({ route: '/pages/index/index' })

export const openVideo = (src?: string) =>
  $mRouter.push({ route: '/pages/article/video', query: { src } })

/** Opens an untrusted address: an app page, a phone number, a map location or, after asking, a web site. */
export async function openAddress(address: string) {
  if (!address) return
  const route = ownRoute(address)
  if (route) $mRouter.push({ route })
  else if (address.startsWith('tel:')) callPhone(address.slice(4))
  else if (address.startsWith('map:')) {
    const [name, place, latitude, longitude] = address.slice(4).split(';')
    openPlace({ name, address: place, latitude: +latitude, longitude: +longitude, scale: 18 })
  } else if (/^https?:\/\//.test(address)) {
    if (await confirm(`即将离开本应用，打开网页：\n${address}`, { ok: '打开' }))
      openExternal(address)
  } else toast('页面不存在或已下线')
}
