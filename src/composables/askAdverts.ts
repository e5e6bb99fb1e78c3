import { advList } from '@/api/common'
import { $http, asList, passOver } from '@/utils'
import { briefly } from '@/utils/delay'
import type { Advert } from '@/utils/links'

/** Requests the adverts above a page's content. The returned function waits briefly for them. */
export function askAdverts(location: string, fields: object = {}): () => Promise<Advert[]> {
  const asking = $http.quiet
    .get<Record<string, Advert[]>>(advList, { ...fields, location })
    .then(({ data }) => asList<Advert>(data?.[location]), passOver)
  return async () => (await briefly(asking)) ?? []
}
