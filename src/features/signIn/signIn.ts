import { authLogin } from '@/api/signIn'
import { storage, useStack } from '@/kit'
import type { OpenPage } from '@/kit/stack'
import { $http, $mHelper, $mRouter, $mStore, $mWebsocket, passOver } from '@/utils'
import type { SignIn } from '@/utils/store'

/** An account with an outside provider that no member has bound yet. */
export interface OutsideProfile {
  nickname?: string
  [field: string]: unknown
}

/** The profile that waits for the member who signs in, and the page that was opened for it. */
let waiting: { profile: OutsideProfile; client: string; page: OpenPage | null } | null = null

/** Opens the sign-in that binds the profile. It is forgotten with that page. */
export function openBinding(profile: OutsideProfile, isApple: boolean, title?: string) {
  $mRouter.push({ route: '/pages/public/login', query: { title } })
  const page = useStack().current.value
  waiting = { profile, client: isApple ? 'apple' : 'wechatOP', page }
}

/** The profile that a sign-in would bind now. */
export function waitingProfile(): OutsideProfile | undefined {
  if (waiting && !useStack().all.value.some((page) => page === waiting?.page)) waiting = null
  return waiting?.profile
}

function bind(profile: OutsideProfile, oauth_client: string) {
  const body = {
    ...profile,
    gender: profile.sex || profile.gender,
    oauth_client_user_id: profile.user || profile.openid || profile.openId,
    head_portrait: profile.headimgurl || profile.avatarUrl,
    oauth_client,
  }
  // The member is signed in either way; a refusal has been told.
  $http.post(authLogin, body).catch(passOver)
}

/** Every sign-in ends here: it stores the record and returns the member to the page they came from. */
export function finishSignIn(record: SignIn, greeting = '') {
  // Half a record would be stored as a sign-in that no page can use.
  if (!record?.access_token || !record.member) return $mHelper.toast('登录失败，请稍后重试')
  $mHelper.toast(greeting)
  const profile = waitingProfile()
  $mStore.login(record)
  if (profile && waiting) bind(profile, waiting.client)
  waiting = null
  storage.remove('promoCode')
  $mWebsocket.initWebsocket()
  $mHelper.returnFromLogin()
}
