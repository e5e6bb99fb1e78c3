import { $mHelper } from '@/utils/helper'
import { $mStore } from '@/utils/store'

/** Runs what only a member may do; a visitor is sent to sign in and comes back to this page. */
export function requireMember<T>(action: () => T): T | undefined {
  if ($mStore.hasLogin) return action()
  $mHelper.backToLogin()
  return undefined
}
