/**
 * Holds the paths for registering, signing in by password, text message or third party, and
 * renewing or ending a session; they are plain strings, so the caller picks the HTTP method.
 */
export const registerByPass = '/quon-shop/v1/site/register'
export const registerByShare = '/quon-shop/v1/site/register-share' // GET
export const loginByPass = '/quon-shop/v1/site/login'
/**
 * A GET, so its parameters go in the query string, unlike the POST logins for the open platform
 * and Apple below.
 */
export const wechatH5Login = '/quon-shop/v1/third-party/wechat' // GET
export const mpWechatLoginMobile = '/quon-shop/v1/third-party/wechat-mp-mobile'
export const mpWechatLogin = '/quon-shop/v1/third-party/wechat-mp'
export const mpToutiaoLogin = '/quon-shop/v1/third-party/byte-dance-mp'
// POST with ?code=&group=&promo_code=
export const thirdPartyWechatOpenPlatform = '/quon-shop/v1/third-party/wechat-open-platform'
export const thirdPartyApple = '/quon-shop/v1/third-party/apple' // POST
export const updatePassword = '/quon-shop/v1/site/up-pwd'
export const isBindingCheck = '/quon-shop/v1/member/auth/is-binding'
/**
 * Takes a code that has to be requested through `smsCode` first.
 */
export const loginBySmsCode = '/quon-shop/v1/site/mobile-login'
export const smsCode = '/quon-shop/v1/site/sms-code'
export const logout = '/quon-shop/v1/site/logout'
export const refreshToken = '/quon-shop/v1/site/refresh'
export const verifyAccessToken = '/quon-shop/v1/site/verify-access-token'
export { authCreate as authLogin } from './common'
