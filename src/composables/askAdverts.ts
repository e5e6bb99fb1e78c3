import { advList } from '@/api/common'
import { $http, asList, passOver } from '@/utils'
import { delay } from '@/utils/delay'
import type { Advert } from '@/utils/links'

/** The maximum time in milliseconds to wait for adverts. */
const PATIENCE = 800

/**
 * Requests the adverts above a page's content. The returned function waits for them only briefly,
 * because adverts that appear later would move the content under the user's finger.
 */
export function askAdverts(location: string, fields: object = {}): () => Promise<Advert[]> {
  const asking = $http.quiet
    .get<Record<string, Advert[]>>(advList, { ...fields, location })
    .then(({ data }) => asList<Advert>(data?.[location]), passOver)
  return async () => (await Promise.race([asking, delay(PATIENCE)])) ?? []
}
