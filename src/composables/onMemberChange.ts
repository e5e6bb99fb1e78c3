import { onShow } from '@/kit'
import { $mStore } from '@/utils/store'

/**
 * Told when the page comes into view again for somebody else: a visitor has signed in, or the sign-in
 * was renewed. What was loaded before, or refused, is loaded anew then. `isOther` says that one
 * member's page now belongs to another, who must not see what it held.
 */
export function onMemberChange(reload: (isOther: boolean) => unknown) {
  const who = () => [$mStore.accessToken, $mStore.userInfo.id]
  let [token, id] = who()
  onShow(() => {
    const before = { token, id }
    ;[token, id] = who()
    if (token !== before.token) reload(!!before.id && id !== before.id)
  })
}
