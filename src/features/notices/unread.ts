import { notifyUnRreadCount } from '@/api/member'
import { setAppBadge } from '@/kit/device/push'
import { $http, $mStore, int, type Num, passOver } from '@/utils'

/** Updates the number of unread notices on the messages tab and the app's icon. */
export async function initNotifyNum() {
  const { accessToken } = $mStore
  try {
    const answer = accessToken
      ? await $http.quiet.get<{ count?: Num } | null>(notifyUnRreadCount)
      : undefined
    if (accessToken !== $mStore.accessToken) return
    const count = int(answer?.data?.count)
    $mStore.setNotifyNum(count)
    setAppBadge(count)
  } catch (failure) {
    // Keep the last count.
    passOver(failure)
  }
}
