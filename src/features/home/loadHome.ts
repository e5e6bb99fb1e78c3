import { customIndexList, indexList } from '@/api/shop'
import { $http, passOver } from '@/utils/http'
import { type HomeAnswer, readHomePayload } from './payload'

/**
 * Requests the platform's home. The products in a layout's response are those of the whole country,
 * so a site that has no layout gets the standard payload in its place.
 */
export async function loadHome(fields: object, decorated: boolean) {
  const layout =
    decorated && (await $http.quiet.get<HomeAnswer>(customIndexList, fields).catch(passOver))
  if (layout && readHomePayload(layout.data).blocks.length) return layout
  return $http.get<HomeAnswer>(indexList, fields)
}
