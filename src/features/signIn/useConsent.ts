import { computed, ref, watch } from 'vue'
import { onShow, storage } from '@/kit'
import { $mHelper, $mStore } from '@/utils'

/**
 * The visitor's consent to the agreements, as one flag for the whole app. A choice made on this
 * page survives a reload of the site's settings. An earlier consent still counts, unless `anew` is
 * set.
 */
export function useConsent({ anew = false } = {}) {
  let chosen = false
  const agreed = computed({
    get: () => !!$mStore.globalConfig.appAgreementDefaultSelect,
    set(value) {
      chosen = true
      $mStore.globalConfig.appAgreementDefaultSelect = value
    },
  })
  watch(
    () => $mStore.globalConfig,
    (settings, before) => {
      if (chosen) settings.appAgreementDefaultSelect = before.appAgreementDefaultSelect
    },
  )
  if (anew) agreed.value = false
  else
    onShow(() => {
      if (storage.get('notFirstTimeLogin')) agreed.value = true
    })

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
