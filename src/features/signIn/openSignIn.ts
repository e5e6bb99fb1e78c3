import { useStack } from '@/kit'
import { $mRouter } from '@/utils'

const SIGN_IN = '/pages/public/logintype'

/**
 * Opens the sign-in page. If it is the page below, it goes back to it, so that pages do not pile
 * up.
 */
export function openSignIn() {
  if (useStack().below.value?.entry.path === SIGN_IN) $mRouter.back()
  else $mRouter.push({ route: SIGN_IN })
}
