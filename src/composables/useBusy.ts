import { inject, onScopeDispose, ref } from 'vue'
import { PAGE, rememberPage, toast } from '@/kit'
import { HttpError } from '@/utils/http'
import { acting } from '@/utils/lateWrites'
import { rememberMember } from '@/utils/store'

/**
 * Ignores further taps while a button's action runs. An `HttpError` is swallowed, because `$http`
 * has already shown its toast.
 *
 * A response may come after the user has opened another page or left this one. An action that
 * navigates after a write therefore waits for `returned()`, and its button stays busy until then. It
 * resolves to false if the page is gone, and nothing may be opened then. `told` says what has succeeded,
 * and is shown at once if the user is on another page. It is empty if there is nothing to tell, or if
 * the action has shown its own toast. If the member has signed out since, the action ends there, so
 * that nobody else sees its outcome.
 */
export function useBusy() {
  const btnLoading = ref(false)
  const page = inject(PAGE, undefined)
  let isLeft = false
  onScopeDispose(() => {
    isLeft = true
  }, true)

  async function run<T>(
    action: (returned: (told: string) => Promise<boolean>) => Promise<T>,
  ): Promise<T | undefined> {
    if (btnLoading.value) return undefined
    btnLoading.value = true
    const start = rememberPage(page)
    const isTheirs = rememberMember()
    async function returned(told: string) {
      if (!isTheirs()) throw new HttpError('', 401)
      if (isLeft || !start.isShown()) toast(told)
      acting.delete(start)
      return !isLeft && (await start.returned()) && !isLeft
    }
    acting.add(start)
    try {
      return await action(returned)
    } catch (failure) {
      if (!(failure instanceof HttpError)) throw failure
      return undefined
    } finally {
      acting.delete(start)
      btnLoading.value = false
    }
  }
  return { btnLoading, run }
}
