import { bindingEquipment, getCity } from '@/api/common'
import { verifyAccessToken } from '@/api/signIn'
import { storage } from '@/kit'
import { setGeocoder } from '@/kit/device/geocoder'
import { onPush, pushClientId } from '@/kit/device/push'
import { lockPortrait, systemInfo } from '@/kit/device/system'
import { openNotice } from './features/notices/routes'
import { $http, $mStore, $mWebsocket, readJson } from './utils'
import { initConfigList } from './utils/settings'

setGeocoder(async (latitude, longitude) => {
  const { data } = await $http.get(getCity, { longitude, latitude })
  // A municipality is province and city in one.
  return [...new Set([data.province, data.city, data.area])].join('')
})

/** Once per start: restores the sign-in and its badges, and routes push notices. */
export async function onLaunch() {
  lockPortrait()
  storage.remove('isStuffServiceList')
  const token = $mStore.accessToken
  for (const event of ['click', 'receive'] as const)
    onPush(event, (content) => openNotice(readJson(content, null), event))

  try {
    if (token) await verify(token)
    if (!$mStore.hasLogin) return
    $mStore.setCartNum(storage.get('cartNum') ?? 0)
    $mStore.setNotifyNum(storage.get('notifyNum') ?? 0)
    await $http.post(bindingEquipment, {
      token,
      oauth_client: systemInfo().platform,
      oauth_client_user_id: await pushClientId(),
    })
  } catch {
    // The user was told; the member stays signed in and the next start tries again.
  }
}

async function verify(token: string) {
  const { data } = await $http.post(verifyAccessToken, { token })
  if (!data?.token) $mStore.logout()
}

/** At start and at every return to the foreground. */
export function onShow() {
  if (!$mWebsocket.conncted) $mWebsocket.initWebsocket()
  initConfigList()
}
