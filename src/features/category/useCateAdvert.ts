import { shallowRef } from 'vue'
import { advList } from '@/api/common'
import { $http, asList, passOver } from '@/utils'
import type { Advert } from '@/utils/links'

/** Milliseconds that categories wait for the advert above them. */
const PATIENCE = 800

/** The advert above a category's content. It comes with that content or not at all: it would push it. */
export function useCateAdvert(fields?: object) {
  const advert = shallowRef<Advert>()
  if (!fields) return { advert, ready: async () => {} }

  let arrived: Advert | undefined
  const asking = $http.quiet
    .get<{ cate_top?: Advert[] }>(advList, { ...fields, location: 'cate_top' })
    .then(({ data }) => {
      arrived = asList<Advert>(data?.cate_top)[0]
    }, passOver)
  async function ready() {
    await Promise.race([asking, new Promise((resolve) => setTimeout(resolve, PATIENCE))])
    advert.value = arrived
  }
  return { advert, ready }
}
