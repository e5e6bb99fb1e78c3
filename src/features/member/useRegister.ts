/*
 * Collects and submits a new account's details. The form, the text-message code and the checks
 * share one reactive object, so each reads what is typed at that moment. A submission first runs
 * the local checks, and the first failure is shown without sending anything. Only a successful
 * request leads to `done`.
 */
import { reactive } from 'vue'
import { registerByPass } from '@/api/signIn'
import { useBusy } from '@/composables'
import { storage, useQuery } from '@/kit'
import { $http, $mFormRule, $mGraceChecker, $mHelper, $mStore } from '@/utils'
import { findPromoCode } from './promoCode'
import { useSmsCode } from './useSmsCode'

export interface RegisterOptions {
  /** the form asks for a name and cannot do without it */
  needsName?: boolean
  /** told the server's message when it sends no code */
  onRefused?: (message: string) => void
  /** the account exists: the member signs in next, with the number filled in */
  done: () => void
}

/** The registration form. */
export function useRegister({ needsName, onRefused, done }: RegisterOptions) {
  const registerParams = reactive({
    mobile: '',
    code: '',
    password: '',
    password_repetition: '',
    nickname: '',
    promoCode: findPromoCode(useQuery<{ promo_code: string }>()),
  })
  const { btnLoading, run } = useBusy()
  const sms = useSmsCode({
    mobile: () => registerParams.mobile,
    usage: 'register',
    key: 'registerSmsCodeTime',
    onRefused,
  })

  // Returns the first reason not to submit, or undefined if there is none. The order picks the
  // message: while registration is closed, a missing name goes unmentioned.
  function refusal(): string | undefined {
    const { closeRegister, appAgreementDefaultSelect } = $mStore.globalConfig
    const { password, password_repetition, nickname } = registerParams
    if (closeRegister) return '暂未开放注册，敬请期待～'
    if (!appAgreementDefaultSelect) return '请勾选同意注册协议，即可注册哦'
    if (needsName && !nickname.trim()) return '请您填写姓名'
    if (!$mGraceChecker.check(registerParams, $mFormRule.registerRule)) return $mGraceChecker.error
    if (password !== password_repetition) return '两次输入的密码不一致'
  }

  function toRegister() {
    const reason = refusal()
    if (reason) return $mHelper.toast(reason)
    return run(async () => {
      // Only `promoCode` is renamed; a nickname left blank is still sent, as ''.
      const { promoCode: promo_code, ...fields } = registerParams
      await $http.post(registerByPass, {
        ...fields,
        promo_code,
        group: $mHelper.platformGroupFilter(),
      })
      $mHelper.toast('恭喜您注册成功')
      // Must precede `done`, so that the number is already stored when sign-in opens.
      storage.set('loginMobile', registerParams.mobile)
      done()
    })
  }

  return { registerParams, btnLoading, sms, toRegister }
}
