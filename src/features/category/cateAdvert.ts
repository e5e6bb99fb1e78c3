import { advList } from '@/api/common'
import { $http, asList, passOver } from '@/utils'
import { delay } from '@/utils/delay'
import type { Advert } from '@/utils/links'

/** The maximum time in milliseconds to wait for an advert. */
const PATIENCE = 800

/**
 * Requests the advert above a category's content. The returned function waits for it only briefly,
 * because an advert that appears later would move the content under the user's finger.
 */
export function askAdvert(fields: object): () => Promise<Advert | undefined> {
  const asking = $http.quiet
    .get<{ cate_top?: Advert[] }>(advList, { ...fields, location: 'cate_top' })
    .then(({ data }) => asList<Advert>(data?.cate_top)[0], passOver)
  return () => Promise.race([asking, delay(PATIENCE)])
}
