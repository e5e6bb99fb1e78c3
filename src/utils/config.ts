/** The build's addresses. Without settings the app talks to the local platform that serves it. */
const env = import.meta.env
const own = globalThis.location?.origin ?? 'http://localhost'

/** What the local platform plays besides the API; nothing where the real one is used. */
const standIn = (name: string) => (env.VITE_API_HOST ? '' : `${own}/api/local/${name}`)

const thumbnail = (width: number) => `?imageMogr2/thumbnail/${width}x`

export const $mConfig = {
  /** the platform's API */
  baseUrl: env.VITE_API_HOST ? `${env.VITE_API_HOST}/api` : `${own}/api`,
  /** the mobile web site: share links, QR codes, scanned codes */
  hostUrl: env.VITE_WEB_HOST ?? own,
  websocketUrl: env.VITE_SOCKET_URL ?? `${own.replace(/^http/, 'ws')}/socket`,
  /** the server of direct messages between members */
  imUrl: env.VITE_IM_URL ?? `${own.replace(/^http/, 'ws')}/socket`,
  /** where an outside provider asks who the visitor is; without it the app offers no such sign-in */
  consentUrl: env.VITE_CONSENT_URL ?? standIn('consent'),
  /** the merchants' back office and the providers' sub-site: both are given the member's token */
  consoleUrl: env.VITE_CONSOLE_HOST ?? env.VITE_API_HOST ?? standIn('console'),
  subSiteUrl: env.VITE_SUB_SITE_HOST ?? standIn('console'),
  /** the object store: where it takes files, and where it shows them */
  storeUploadUrl: env.VITE_STORE_UPLOAD_URL ?? standIn('store'),
  storeUrl: env.VITE_STORE_URL ?? standIn('store'),
  /** what the outside-link page opens when its link names no address */
  outerUrl: env.VITE_OUTER_URL ?? '',
  /** the WeChat mini program that makes free invitations, and the account that pays for them */
  inviteApp: env.VITE_INVITE_APP ?? '',
  inviteAccount: env.VITE_INVITE_ACCOUNT ?? '',
  /** the outside site on which some restaurants take their orders */
  orderingHost: env.VITE_ORDERING_HOST ?? '',
  /** on restaurants' own pages: the picture that opens the map, the operator's line, fallback music */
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
