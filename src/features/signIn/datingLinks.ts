import { withQuery } from '@/kit'
import { $mRouter, type Id } from '@/utils'
import { requireMember } from './requireMember'

export const PORTAL = '/pages/bedate/index'

export const personRoute = (amid?: Id) => withQuery('/pages/dating/discover/person', { amid })

/** Runs an action. On a matchmaker's page, which has a referral code, a visitor must sign in first. */
export const behindCode = (action: () => unknown, promoCode?: string) =>
  promoCode === undefined ? action() : requireMember(action, promoCode)

export const openRoute = (route?: string, promoCode?: string) =>
  route && behindCode(() => $mRouter.push({ route }), promoCode)
