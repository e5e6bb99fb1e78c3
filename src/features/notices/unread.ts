import { notifyUnRreadCount } from '@/api/member'
import { $http, $mStore } from '@/utils'

/** Brings the badge of the messages tab up to date. */
export async function initNotifyNum() {
  const { accessToken } = $mStore
  const { data } = await $http.get(notifyUnRreadCount)
  if (accessToken === $mStore.accessToken) $mStore.setNotifyNum(data.count)
}
