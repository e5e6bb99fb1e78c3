import { notifyUnRreadCount } from '@/api/member'
import { setAppBadge } from '@/kit/device/push'
import { $http, $mStore, int, passOver } from '@/utils'

/** Updates the number of unread notices on the messages tab and the app's icon. */
export async function initNotifyNum() {
  const { accessToken } = $mStore
  try {
    const count = accessToken
      ? (await $http.quiet.get<{ count: number }>(notifyUnRreadCount)).data.count
      : 0
    if (accessToken !== $mStore.accessToken) return
    $mStore.setNotifyNum(count)
    setAppBadge(int(count))
  } catch (failure) {
    // Keep the last count.
    passOver(failure)
  }
}
