import { onUnmounted } from 'vue'
import { onRetry, onShow } from '@/kit'
import { passOver } from '@/utils/http'

/**
 * Loads secondary data that has no error state of its own, such as a form's options or an advert. A
 * failed load is repeated when the user taps retry, returns to the page or is online again.
 */
export function loadAside(load: () => Promise<unknown>) {
  let hasFailed = false
  function ask() {
    hasFailed = false
    load().catch((failure) => {
      hasFailed = true
      passOver(failure)
    })
  }
  const askAgain = () => hasFailed && ask()

  ask()
  onRetry(askAgain)
  onShow(askAgain)
  addEventListener('online', askAgain)
  onUnmounted(() => removeEventListener('online', askAgain))
}
