/** The URLs that are fixed at build time. By default the app uses the local platform that serves it. */
const env = import.meta.env
const own = globalThis.location?.origin ?? 'http://localhost'

/** Removes a trailing "/", because every path that is appended to a host starts with one. */
const hostOf = (setting?: string) => setting?.replace(/\/+$/, '') || undefined
const apiHost = hostOf(env.VITE_API_HOST)

/** The local platform's stand-in for an outside service. It is empty when a real API is configured. */
const standIn = (name: string) => (apiHost ? '' : `${own}/api/local/${name}`)

const ownSocket = `${own.replace(/^http/, 'ws')}/socket`
const apiSocket = (host: string) => `wss://${new URL(host, own).hostname}:9501`

const thumbnail = (width: number) => `?imageMogr2/thumbnail/${width}x`

export const $mConfig = {
  baseUrl: `${apiHost ?? own}/api`,
  /** The mobile web site, which share links and QR codes point to. */
  hostUrl: hostOf(env.VITE_WEB_HOST) ?? own,
  websocketUrl: hostOf(env.VITE_SOCKET_URL) ?? (apiHost ? apiSocket(apiHost) : ownSocket),
  /** The server for direct messages between members. */
  imUrl: hostOf(env.VITE_IM_URL) ?? ownSocket,
  /** The consent page for WeChat and Apple sign-in. Without it the app offers neither. */
  consentUrl: env.VITE_CONSENT_URL ?? standIn('consent'),
  /** The merchants' back office and the providers' sub-site. Both receive the member's token. */
  consoleUrl: hostOf(env.VITE_CONSOLE_HOST) ?? apiHost ?? standIn('console'),
  subSiteUrl: hostOf(env.VITE_SUB_SITE_HOST) ?? standIn('console'),
  /** The object store's upload URL, and the base URL of its files. */
  storeUploadUrl: env.VITE_STORE_UPLOAD_URL ?? standIn('store'),
  storeUrl: hostOf(env.VITE_STORE_URL) ?? standIn('store'),
  /** The URL that the outside-link page opens when its query has none. */
  outerUrl: env.VITE_OUTER_URL ?? '',
  /** The WeChat mini program that makes free invitations, and the account that pays for them. */
  inviteApp: env.VITE_INVITE_APP ?? '',
  inviteAccount: env.VITE_INVITE_ACCOUNT ?? '',
  /** The host of the outside site on which some restaurants take orders. */
  orderingHost: env.VITE_ORDERING_HOST ?? '',
  /** The map picture, the operator's footer line and the default music of restaurant pages. */
  siteMap: env.VITE_SITE_MAP ?? '/static/map.svg',
  siteNotice: env.VITE_SITE_NOTICE ?? '由Pomari平台提供技术支持',
  siteMusic: env.VITE_SITE_MUSIC ?? '',
  thumbPic100: thumbnail(100),
  thumbPic150: thumbnail(150),
  thumbPic200: thumbnail(200),
  thumbPic300: thumbnail(300),
  thumbPic400: thumbnail(400),
  thumbPic500: thumbnail(500),
  thumbPic600: thumbnail(600),
  thumbPic800: thumbnail(800),
  thumbPic1000: thumbnail(1000),
  thumbPic1200: thumbnail(1200),
}
