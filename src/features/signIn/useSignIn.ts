import { reactive, ref } from 'vue'
import { loginBySmsCode as byCode, loginByPass as byPass } from '@/api/signIn'
import { useBusy } from '@/composables'
import { onShow, storage } from '@/kit'
import { $http, $mFormRule, $mGraceChecker, $mHelper, $mStore } from '@/utils'
import type { SignIn } from '@/utils/store'
import { rememberedPromoCode } from './promoCode'
import { beginSignIn } from './signIn'
import { useSmsCode } from './useSmsCode'

/** The sign-in form: a mobile number with the password or with an SMS code. */
export function useSignIn() {
  const loginParams = reactive({ mobile: '', code: '', password: '' })
  /** false: signs in with an SMS code */
  const loginByPass = ref(true)
  const { btnLoading, run } = useBusy()
  const sms = useSmsCode({
    mobile: () => loginParams.mobile,
    usage: 'login',
    key: 'loginSmsCodeTime',
  })

  let filled = ''
  onShow(() => {
    // Fill in the number from a registration once, without overwriting what was typed since.
    const known = storage.get<string>('loginMobile')
    if (known && known !== filled) loginParams.mobile = filled = known
  })

  function toLogin() {
    if ($mStore.globalConfig.closeLogin) return $mHelper.toast('暂未开放登录，敬请期待～')
    const { mobile, code, password } = loginParams
    const [url, body, rules] = loginByPass.value
      ? [byPass, { mobile, password }, $mFormRule.loginByPassRule]
      : [byCode, { mobile, code }, $mFormRule.loginByCodeRule]
    if (!$mGraceChecker.check(body, rules)) return $mHelper.toast($mGraceChecker.error)
    return run(async () => {
      const finish = beginSignIn()
      const { data } = await $http.post<SignIn>(url, {
        ...body,
        group: $mHelper.platformGroupFilter(),
        promo_code: rememberedPromoCode(),
      })
      storage.remove('loginMobile')
      finish(data, '恭喜您，登录成功！')
    })
  }

  return { loginParams, loginByPass, btnLoading, sms, toLogin }
}
