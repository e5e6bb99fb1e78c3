import { computed, type Ref } from 'vue'
import { registerByPass } from '@/api/signIn'
import { useEditForm, useFormSettings } from '@/composables'
import { storage, useQuery } from '@/kit'
import { $mFormRule, $mHelper, $mStore, brokenRule } from '@/utils'
import { findPromoCode } from './promoCode'
import { useSmsCode } from './useSmsCode'

export interface RegisterOptions {
  /** whether the visitor agrees to the terms */
  agreed: Ref<boolean>
  /** the form has a required field for the name */
  needsName?: boolean
  /** Called with the server's message when it refuses to send a code. */
  onRefused?: (message: string) => void
  /** called after the registration; the sign-in comes next, with the number filled in */
  done: () => void
}

/** The registration form. */
export function useRegister({ agreed, needsName, onRefused, done }: RegisterOptions) {
  const promoCode = findPromoCode(useQuery<{ promo_code: string }>())
  const {
    model: registerParams,
    btnLoading,
    submit: toRegister,
  } = useEditForm({
    blank: () => ({
      mobile: '',
      code: '',
      password: '',
      password_repetition: '',
      nickname: '',
      promoCode,
    }),
    checks: (form) => [
      $mStore.globalConfig.closeRegister && '暂未开放注册，敬请期待～',
      !agreed.value && '请勾选同意注册协议，即可注册哦',
      needsName && !form.nickname.trim() && '请您填写姓名',
      brokenRule(form, $mFormRule.registerRule),
      form.password !== form.password_repetition && '两次输入的密码不一致',
    ],
    url: registerByPass,
    body: ({ promoCode: promo_code, ...fields }) => ({
      ...fields,
      promo_code,
      group: $mHelper.platformGroupFilter(),
    }),
    saved: '恭喜您注册成功',
    done() {
      storage.set('loginMobile', registerParams.value.mobile)
      done()
    },
  })
  const sms = useSmsCode({
    mobile: () => registerParams.value.mobile,
    usage: 'register',
    key: 'registerSmsCodeTime',
    onRefused,
  })

  const settings = useFormSettings()
  const asksPromoCode = computed(() => settings.value?.closeRegisterPromoCode === false)

  return { registerParams, asksPromoCode, btnLoading, sms, toRegister }
}
