import { onShow, storage, usePage } from '@/kit'
import { $mHelper } from '@/utils/helper'
import { $mRouter } from '@/utils/router'
import { $mStore } from '@/utils/store'

/**
 * Runs what only a member may do; a visitor is sent to sign in and comes back to this page. On a
 * matchmaker's page they take that matchmaker's `promoCode` along.
 */
export function requireMember<T>(action: () => T, promoCode?: string): T | undefined {
  if ($mStore.hasLogin) return action()
  $mHelper.backToLogin(promoCode && 'matchmaker', promoCode)
  return undefined
}

/** A page for members only: a visitor signs in first, in its place, and then comes to it. */
export function useMemberPage() {
  const { entry, query } = usePage()
  onShow(() => {
    if ($mStore.hasLogin) return
    storage.set('backToPage', { route: entry.path, query })
    $mRouter.reLaunch({ route: '/pages/public/logintype' })
  })
}

/** Marks a page for visitors only, such as the sign-in. A member is sent to `route` instead. */
export function useVisitorPage(route = '/pages/index/index') {
  onShow(() => {
    if ($mStore.hasLogin) $mRouter.reLaunch({ route })
  })
}
