import { storage } from '@/kit'
import type { Route } from '@/utils/router'

interface Remembered extends Route {
  query?: { promo_code?: string }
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
