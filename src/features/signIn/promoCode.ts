import { storage } from '@/kit'
import type { OpenPage } from '@/kit/stack'
import { isOnTheWay } from '@/utils/helper'
import type { Route } from '@/utils/router'

interface Remembered extends Route {
  query?: { promo_code?: string }
}

/** The older page of an activity, whose links carry no promo code of ours. */
const OLDER_ACTIVITY = '/pages/dating/detail'

/**
 * Stores the promo code of the link that opened a page, for the registration. `launch.ts` calls it for
 * every page. The pages of the sign-in choose their code themselves.
 */
export function keepPromoCode({ entry: { path }, query }: OpenPage) {
  if (query.promo_code && !isOnTheWay(path) && path !== OLDER_ACTIVITY)
    storage.set('promoCode', query.promo_code)
}

/**
 * The referral code in the query of the page to which the visitor will return after the sign-in.
 */
export const rememberedPromoCode = () => storage.get<Remembered>('backToPage')?.query?.promo_code

/**
 * The code of the promoter who invited this visitor: from the remembered page, from the query, or
 * the last one stored.
 */
export const findPromoCode = (query: { promo_code?: string }) =>
  rememberedPromoCode() || query.promo_code || storage.get<string>('promoCode') || ''
