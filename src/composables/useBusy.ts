import { ref } from 'vue'

/** Locks a button while what it started runs: a second tap does nothing. Failures were already told. */
export function useBusy() {
  const btnLoading = ref(false)
  async function run<T>(action: () => Promise<T>): Promise<T | undefined> {
    if (btnLoading.value) return undefined
    btnLoading.value = true
    try {
      return await action()
    } catch (failure) {
      if (!isTold(failure)) throw failure
      return undefined
    } finally {
      btnLoading.value = false
    }
  }
  return { btnLoading, run }
}

const isTold = (failure: unknown) => failure instanceof Error && failure.name === 'HttpError'
