import { advList } from '@/api/common'
import { $http, asList, passOver } from '@/utils'
import { delay } from '@/utils/delay'
import type { Advert } from '@/utils/links'

/** Milliseconds that categories wait for the advert above them. */
const PATIENCE = 800

/**
 * Asks for the advert above a category's content; the result waits for it, but only a moment.
 * One that came after the content would push it away under the finger.
 */
export function askAdvert(fields: object): () => Promise<Advert | undefined> {
  const asking = $http.quiet
    .get<{ cate_top?: Advert[] }>(advList, { ...fields, location: 'cate_top' })
    .then(({ data }) => asList<Advert>(data?.cate_top)[0], passOver)
  return () => Promise.race([asking, delay(PATIENCE)])
}
