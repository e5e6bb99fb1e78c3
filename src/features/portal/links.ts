import type { Area } from '@/features/area/areas'
import { requireMember } from '@/features/signIn/requireMember'
import { withQuery } from '@/kit'
import { $mRouter, type Id } from '@/utils'

export const PORTAL = '/pages/bedate/index'

export const personRoute = (amid?: Id) => withQuery('/pages/dating/discover/person', { amid })

/** On a matchmaker's page, which has their code, a visitor signs in first; elsewhere anybody may. */
export const behindCode = (action: () => unknown, promoCode?: string) =>
  promoCode === undefined ? action() : requireMember(action, promoCode)

export const openRoute = (route?: string, promoCode?: string) =>
  route && behindCode(() => $mRouter.push({ route }), promoCode)

/** The area under the names by which the portal's homes ask for it. */
export const areaQuery = (it: Area) => ({
  provinceId: it.province_id,
  cityId: it.city_id,
  areaId: it.area_id,
  loc_type: it.is_menual,
  province: it.province,
  city: it.city,
  area: it.area,
})
