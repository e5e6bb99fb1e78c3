import { toast } from '../dialogs'
import type { Point } from './geocoder'
import { openLayer } from './layer'

/** Shows a place on a map, with a button that opens a navigation app. */
export async function openPlace(
  place: Point & { name?: string; address?: string; scale?: number },
) {
  const { latitude, longitude } = place
  // A place without coordinates is stored as 0, 0.
  const isKnown = [latitude, longitude].every(Number.isFinite) && (latitude || longitude)
  if (!isKnown) toast('暂无位置信息')
  else await openLayer(() => import('./PlaceMap.vue'), { place })
}
