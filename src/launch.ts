import { watch } from 'vue'
import { bindingEquipment, getCity } from '@/api/common'
import { verifyAccessToken } from '@/api/signIn'
import { storage, toast, useStack } from '@/kit'
import { limitFramesTo } from '@/kit/device/frames'
import { setGeocoder } from '@/kit/device/geocoder'
import { onPush, pushClientId } from '@/kit/device/push'
import { lockPortrait, onAppLink, onHardwareBack, quitApp, systemInfo } from '@/kit/device/system'
import { openNotice } from './features/notices/routes'
import { keepPromoCode } from './features/signIn/promoCode'
import {
  $http,
  $mConfig,
  $mRouter,
  $mStore,
  $mWebsocket,
  passOver,
  readJson,
  sameId,
} from './utils'
import { ownRoute } from './utils/links'
import { initConfigList } from './utils/settings'
import type { UserInfo } from './utils/store'

// our choice: the names `province`, `city` and `area` in the response
setGeocoder(async (latitude, longitude) => {
  const { data } = await $http.get<Record<'province' | 'city' | 'area', string>>(getCity, {
    longitude,
    latitude,
  })
  // A municipality is province and city in one.
  return [...new Set([data?.province, data?.city, data?.area])].join('')
})

/** Once per start: restores the sign-in and its badges, and routes links and push notices. */
export async function onLaunch() {
  lockPortrait()
  // our choice: these sites embed no foreign frames and redirect only to one another
  limitFramesTo([$mConfig.hostUrl, $mConfig.baseUrl, $mConfig.consoleUrl, $mConfig.subSiteUrl])
  const { platform } = systemInfo()
  // Bars are as high as the phone's own.
  document.documentElement.style.setProperty('--bar', platform === 'android' ? '50px' : '43px')
  onHardwareBack(() => {
    if (!useStack().pressBack()) quitApp()
  })
  onAppLink((address) => {
    const route = ownRoute(address)
    if (route) $mRouter.push({ route })
    else toast('页面不存在或已下线')
  })
  // A shared link can open any page.
  watch(
    useStack().all,
    (pages, before = []) => {
      for (const page of pages) if (!before.includes(page)) keepPromoCode(page)
    },
    { immediate: true },
  )
  // Going back from another site, or from a later start of the app, may show this one as it was left.
  addEventListener('pageshow', ({ persisted }) => {
    if (!persisted) return
    // Unlike another tab, this one also follows a visitor who has signed in meanwhile.
    if (!sameId(storage.get<UserInfo>('userInfo')?.id, $mStore.userInfo.id)) return startAnew()
    onShow()
    useStack().current.value?.emit('show')
  })
  storage.remove('isStuffServiceList')
  const token = $mStore.accessToken
  for (const event of ['click', 'receive'] as const)
    onPush(event, (content) => openNotice(readJson(content, null), event))

  try {
    if (token) await verify(token)
    if (!$mStore.hasLogin) return
    $mStore.setCartNum(storage.get('cartNum') ?? 0)
    $mStore.setNotifyNum(storage.get('notifyNum') ?? 0)
    // our choice: a push id belongs to the member who signed in with it last
    await $http.quiet.post(bindingEquipment, {
      token,
      oauth_client: platform,
      oauth_client_user_id: await pushClientId(),
    })
  } catch (failure) {
    // The member stays signed in and the next start tries again.
    passOver(failure)
  }
}

async function verify(token: string) {
  const { data } = await $http.quiet.post<{ token?: boolean }>(verifyAccessToken, { token })
  // The user may have signed in again before the response.
  if (!data?.token && $mStore.accessToken === token) $mStore.logout()
}

/** Hides the page at once, because it may show a former member's records. */
function startAnew() {
  document.documentElement.hidden = true
  location.reload()
}

/** Runs at the start and whenever the app returns to the foreground. */
export function onShow() {
  // The member may have signed out in another browser tab, and somebody else may have signed in. If
  // it is the same member again, the page stays, with what they were typing.
  const { id } = $mStore.userInfo
  if (id && !sameId(storage.get<UserInfo>('userInfo')?.id, id)) return startAnew()
  // The old token ended with the sign-out. The page in view goes on with the new one, as it does after
  // a sign-in of this tab.
  const token = storage.get<string>('accessToken') ?? ''
  if (id && token !== $mStore.accessToken) {
    $mStore.accessToken = token
    useStack().current.value?.emit('show')
  }
  if (!$mWebsocket.conncted) $mWebsocket.initWebsocket()
  initConfigList()
}
