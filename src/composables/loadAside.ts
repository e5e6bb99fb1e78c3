import { onUnmounted } from 'vue'
import { onRetry, onShow } from '@/kit'
import { passOver } from '@/utils/http'

/**
 * Loads what has no failed face of its own: a form's choices, an advert. After a failure it is asked
 * for again with the page's retry, at the next return to the page, and when the network is back.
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
