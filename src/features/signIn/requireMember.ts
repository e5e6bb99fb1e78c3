import { onShow, storage, usePage } from '@/kit'
import { $mHelper } from '@/utils/helper'
import { $mRouter } from '@/utils/router'
import { $mStore } from '@/utils/store'

/**
 * Runs an action that needs a member. A visitor is sent to the sign-in and returns to this page. On
 * a matchmaker's page, the matchmaker's `promoCode` is remembered for the registration.
 */
export function requireMember<T>(action: () => T, promoCode?: string): T | undefined {
  if ($mStore.hasLogin) return action()
  $mHelper.backToLogin(promoCode && 'matchmaker', promoCode)
  return undefined
}

/** Call this on pages for members only. A visitor has to sign in first, and then the page opens. */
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
