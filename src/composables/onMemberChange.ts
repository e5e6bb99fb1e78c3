import { onShow } from '@/kit'
import { $mStore } from '@/utils/store'

/**
 * Told when the page comes into view again under a new sign-in: a visitor has signed in, or the member's
 * sign-in was renewed. What was loaded before, or refused, is loaded anew then. For anybody else a
 * member's page is built anew, and is not told.
 */
export function onMemberChange(reload: () => unknown) {
  let token = $mStore.accessToken
  onShow(() => {
    if (token === $mStore.accessToken) return
    token = $mStore.accessToken
    reload()
  })
}
