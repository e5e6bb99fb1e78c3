import { computed, ref } from 'vue'
import { storage } from '@/kit'
import { $mHelper, $mStore } from '@/utils'

/**
 * The visitor's consent to the agreements. A page recalls an earlier consent when it opens, or asks
 * `anew`. After that only the visitor changes it.
 */
export function useConsent({ anew = false } = {}) {
  /**
   * The choice on this page. Without one, the page shows the latest choice on any other page. A
   * registration that asks anew counts as a refusal there.
   */
  const choice = ref<boolean>()
  const agreed = computed({
    get: () => choice.value ?? $mStore.consent ?? $mStore.globalConfig.appAgreementDefaultSelect,
    set(value) {
      choice.value = value
      $mStore.consent = value
    },
  })
  if (anew) agreed.value = false
  else if (storage.get('notFirstTimeLogin')) agreed.value = true

  /** whether the popup with the agreements is open */
  const asking = ref(false)
  let refused: (() => unknown) | undefined
  function ask(action?: () => unknown) {
    refused = action
    asking.value = true
  }

  /**
   * Runs the action if the user has agreed. Otherwise it shows the message, asks for consent, and
   * runs the action after "同意".
   */
  function withConsent(action: () => unknown, message: string, duration?: number) {
    if (agreed.value) return action()
    $mHelper.toast(message, duration)
    ask(action)
  }

  /** Handles the popup's answer. */
  function answer(yes: boolean) {
    agreed.value = yes
    if (yes) storage.set('notFirstTimeLogin', true)
    asking.value = false
    const action = refused
    refused = undefined
    if (yes) action?.()
  }

  return { agreed, asking, ask, withConsent, answer }
}
