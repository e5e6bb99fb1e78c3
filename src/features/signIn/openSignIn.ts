import { useStack } from '@/kit'
import { $mRouter } from '@/utils'

const SIGN_IN = '/pages/public/logintype'

/** Leads to the sign-in page: back to it when it lies below, so that to and fro piles up no pages. */
export function openSignIn() {
  if (useStack().below.value?.entry.path === SIGN_IN) $mRouter.back()
  else $mRouter.push({ route: SIGN_IN })
}
