import { computed, reactive, ref } from 'vue'
import { smsCode } from '@/api/signIn'
import { useBusy, useSeconds } from '@/composables'
import { storage } from '@/kit'
import { $http, $mConstDataConfig, $mFormRule, $mGraceChecker, $mHelper, HttpError } from '@/utils'

export interface SmsCodeOptions {
  mobile: () => string
  usage: 'login' | 'register' | 'reset-mobile' | 'binding-mobile'
  /**
   * the storage key for the time of the last code, so that the waiting time continues when the page
   * reopens
   */
  key: string
  /** Called with the server's message when it refuses to send a code. */
  onRefused?: (message: string) => void
}

/** The button that sends an SMS code. `MemberField` shows it at the end of the code's field. */
export function useSmsCode({ mobile, usage, key, onRefused }: SmsCodeOptions) {
  const sentAt = ref(storage.get<number>(key) ?? 0)
  const wait = useSeconds(() => sentAt.value + $mConstDataConfig.sendCodeTime)
  // If the clock was set back, the button must not stay disabled for hours.
  if (!wait.value || wait.value > $mConstDataConfig.sendCodeTime) {
    sentAt.value = 0
    storage.remove(key)
  }
  const { btnLoading, run } = useBusy()

  function send() {
    if (wait.value) return
    const form = { mobile: mobile() }
    if (!$mGraceChecker.check(form, $mFormRule.sendCodeRule))
      return $mHelper.toast($mGraceChecker.error)
    return run(async () => {
      try {
        await $http.post(smsCode, { ...form, usage })
      } catch (failure) {
        if (failure instanceof HttpError) onRefused?.(failure.message)
        throw failure
      }
      $mHelper.toast('验证码已发送.')
      sentAt.value = Date.now() / 1000
      storage.set(key, sentAt.value)
    })
  }

  return reactive({
    text: computed(() => (wait.value ? `重新发送 (${wait.value})` : '获取验证码')),
    disabled: computed(() => btnLoading.value || wait.value > 0),
    send,
  })
}

export type SmsCodeButton = ReturnType<typeof useSmsCode>
