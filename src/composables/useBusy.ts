import { ref } from 'vue'
import { HttpError } from '@/utils/http'

/** Locks a button while what it started runs: a second tap does nothing. Failures were already told. */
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
