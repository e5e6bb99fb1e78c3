import { onShow } from '@/kit'
import { $mStore } from '@/utils/store'

/**
 * Told when the page comes into view again for somebody else: a visitor has signed in, or the sign-in
 * was renewed. What was loaded before, or refused, is loaded anew then.
 */
export function onMemberChange(reload: () => unknown) {
  let token = $mStore.accessToken
  onShow(() => {
    if (token === $mStore.accessToken) return
    token = $mStore.accessToken
    reload()
  })
}
