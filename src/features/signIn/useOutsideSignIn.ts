import { thirdPartyApple, thirdPartyWechatOpenPlatform, wechatH5Login } from '@/api/signIn'
import { useBusy } from '@/composables'
import { confirm, usePageShown, useQuery, withQuery } from '@/kit'
import {
  askConsent,
  consentProviders,
  type Provider,
  takeConsentCode,
} from '@/kit/device/outsideSignIn'
import { $http, $mConfig, $mHelper } from '@/utils'
import type { SignIn } from '@/utils/store'
import { beginSignIn, type OutsideProfile, openBinding } from './signIn'

type Answer = { login: true; user_info: SignIn } | { login: false; user_info: OutsideProfile }
type WebAnswer =
  { login: true; user_info: SignIn } | { login: false; user_info: { original: OutsideProfile } }

const GREETING = '已为您授权登录'
const NONE = { weixin: '没有微信登录授权服务', apple: '没有苹果登录授权服务' }

/**
 * Signs in with a WeChat or Apple account. `promoCode` is the code of the promoter who invited the
 * visitor.
 */
export function useOutsideSignIn(promoCode: string) {
  const query = useQuery<{ mode: string; promo_code: string; code: string; state: string }>()
  const { btnLoading, run } = useBusy()
  const isShown = usePageShown()

  /** Asks the provider who the user is. Returns undefined if it gives no answer. */
  async function ask(provider: Provider) {
    if (!consentProviders($mConfig.consentUrl).includes(provider))
      return $mHelper.toast(NONE[provider])
    const { mode, promo_code } = query
    // Only WeChat redirects back. Apple's result is delivered through a popup window.
    const redirect =
      provider === 'weixin' ? withQuery('/pages/public/logintype', { mode, promo_code }) : undefined
    try {
      return await askConsent($mConfig.consentUrl, provider, redirect)
    } catch (failure) {
      $mHelper.toast((failure as Error).message.split(',')[0])
    }
  }

  /** Offers to link an account that belongs to no member yet. */
  async function offer(profile: OutsideProfile, isApple = false) {
    if (isShown.value && (await confirm('您尚未绑定账号，是否跳转登录页面？')))
      openBinding(profile, isApple)
  }

  const toAuthLogin = () =>
    run(async () => {
      const consent = await ask('weixin')
      if (!consent) return
      const group = $mHelper.platformGroupFilter()
      const fields = { code: consent.code, group, promo_code: promoCode }
      const finish = beginSignIn()
      const { data } = await $http.post<Answer>(withQuery(thirdPartyWechatOpenPlatform, fields))
      if (data.login) finish(data.user_info, GREETING)
      else await offer(data.user_info)
    })

  const toIosAuthLogin = () =>
    run(async () => {
      const consent = await ask('apple')
      if (!consent) return
      const body = { ...consent.appleInfo, promo_code: promoCode }
      const finish = beginSignIn()
      const { data } = await $http.post<Answer>(thirdPartyApple, body)
      if (data.login) finish(data.user_info, GREETING)
      else await offer(data.user_info, true)
    })

  /** The provider's consent screen has redirected back to this page with a code. */
  const code = takeConsentCode(query)
  if (code)
    run(async () => {
      const finish = beginSignIn()
      const { data } = await $http.get<WebAnswer>(wechatH5Login, { code, promo_code: promoCode })
      const { login, user_info } = data
      if (login) finish(user_info)
      else if (query.mode !== 'dating') await offer(user_info.original)
      else if (isShown.value) openBinding(user_info.original, false, '绑定账号')
    })

  return { loading: btnLoading, toAuthLogin, toIosAuthLogin }
}
