import { authLogin } from '@/api/signIn'
import { storage, useStack } from '@/kit'
import type { OpenPage } from '@/kit/stack'
import { $http, $mHelper, $mRouter, $mStore, $mWebsocket, passOver } from '@/utils'
import { isOnTheWay } from '@/utils/helper'
import { newestOnly } from '@/utils/newestOnly'
import type { SignIn } from '@/utils/store'

/** An outside account that is not linked to a member yet. */
export interface OutsideProfile {
  nickname?: string
  [field: string]: unknown
}

/**
 * The outside account to link after the next sign-in, and the sign-in page that was opened for it.
 */
let waiting: { profile: OutsideProfile; client: string; page: OpenPage | null } | null = null

/**
 * Opens the sign-in page that links the outside account. When that page closes, the account is
 * forgotten.
 */
export function openBinding(profile: OutsideProfile, isApple: boolean, title?: string) {
  $mRouter.push({ route: '/pages/public/login', query: { title } })
  const page = useStack().current.value
  waiting = { profile, client: isApple ? 'apple' : 'wechatOP', page }
}

/** The outside account that a sign-in would link now. */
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
  // The member is signed in even if linking fails. `$http` has shown the error.
  $http.post(authLogin, body).catch(passOver)
}

const attempts = newestOnly()

/**
 * Every sign-in calls this before its request, and the returned function with the response. Only the
 * newest attempt counts, or a slow one could bring back an account that the member has given up.
 */
export function beginSignIn() {
  const isOutdated = attempts.begin()
  return (record: SignIn, greeting = '') => {
    if (!isOutdated()) finishSignIn(record, greeting)
  }
}

/**
 * Stores the record and returns the member to the page they came from. Whoever has left the sign-in
 * meanwhile stays where they are.
 */
function finishSignIn(record: SignIn, greeting: string) {
  // An incomplete record must not be stored, because no page could use it.
  if (!record?.access_token || !record.member) return $mHelper.toast('登录失败，请稍后重试')
  $mHelper.toast(greeting)
  const profile = waitingProfile()
  $mStore.login(record)
  if (profile && waiting) bind(profile, waiting.client)
  waiting = null
  storage.remove('promoCode')
  $mWebsocket.initWebsocket()
  const page = useStack().current.value
  if (isOnTheWay(page?.entry.path ?? '')) return $mHelper.returnFromLogin()
  storage.remove('backToPage')
  // The page in view loads what it has refused to the visitor, as after a return to it.
  page?.emit('show')
}
