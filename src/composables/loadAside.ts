import { onUnmounted, ref } from 'vue'
import { onRetry, onShow } from '@/kit'
import { briefly } from '@/utils/delay'
import { passOver } from '@/utils/http'

/**
 * Loads secondary data that has no error state of its own, such as a form's options or an advert. A
 * failed load is repeated when the user taps retry, returns to the page or is online again. The result
 * is true until the first load has ended, but only for a moment. A page can wait that long with content
 * that would otherwise move.
 */
export function loadAside(load: () => Promise<unknown>) {
  const isFirst = ref(true)
  let hasFailed = false
  async function ask() {
    hasFailed = false
    const loading = load().catch((failure) => {
      hasFailed = true
      passOver(failure)
    })
    await briefly(loading)
    isFirst.value = false
  }
  const askAgain = () => hasFailed && ask()

  ask()
  onRetry(askAgain)
  onShow(askAgain)
  addEventListener('online', askAgain)
  onUnmounted(() => removeEventListener('online', askAgain))
  return isFirst
}
