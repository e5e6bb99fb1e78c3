import { storage } from '@/kit'
import type { Route } from '@/utils/router'

interface Remembered extends Route {
  query?: { promo_code?: string }
}

/** The code of the promoter whose link led to the page that the visitor will come back to. */
export const rememberedPromoCode = () => storage.get<Remembered>('backToPage')?.query?.promo_code

/** The promoter who brought this visitor: the remembered page's, the link's, or the last one known. */
export const findPromoCode = (query: { promo_code?: string }) =>
  rememberedPromoCode() || query.promo_code || storage.get<string>('promoCode') || ''
