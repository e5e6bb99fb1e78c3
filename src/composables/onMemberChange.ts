import { onShow } from '@/kit'
import { $mStore } from '@/utils/store'

/**
 * Calls `reload` when the page is shown again with a new token: a guest has signed in, or the same
 * member has signed in again. It is not called when the member signs out or another one signs in,
 * because `PageView` remounts the page then.
 */
export function onMemberChange(reload: () => unknown) {
  let token = $mStore.accessToken
  onShow(() => {
    if (token === $mStore.accessToken) return
    token = $mStore.accessToken
    reload()
  })
}
