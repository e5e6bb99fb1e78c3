import { ref } from 'vue'
import { HttpError } from '@/utils/http'

/**
 * Ignores further taps while a button's action runs. An `HttpError` is swallowed, because `$http`
 * has already shown its toast.
 */
export function useBusy() {
  const btnLoading = ref(false)
  async function run<T>(action: () => Promise<T>): Promise<T | undefined> {
    if (btnLoading.value) return undefined
    btnLoading.value = true
    try {
      return await action()
    } catch (failure) {
      if (!(failure instanceof HttpError)) throw failure
      return undefined
    } finally {
      btnLoading.value = false
    }
  }
  return { btnLoading, run }
}
