import { computed } from 'vue'
import { customIndexList, merchantIndexList } from '@/api/shop'
import { useShare } from '@/composables'
import type { HomeAnswer } from '@/features/home/payload'
import { type HomeLikeOptions, useHomeLike } from '@/features/home/useHomeLike'
import { storage, withQuery } from '@/kit'
import { $http, asRecord, type Id, isEmptyRecord, passOver, sameId } from '@/utils'
import { sharePicture } from './shop'
import type { Shop } from './types'

/**
 * Requests a shop's payload, and its layout if the site uses layouts.
 * our choice: a shop's layout is requested with `merchant_id`, and is used only if it names that shop.
 */
export const shopLoader =
  (merchant_id: Id, fields: object = {}) =>
  async (page: number, decorated = false) => {
    const [answer, layout] = await Promise.all([
      $http.get<HomeAnswer>(merchantIndexList, {
        provinceId: storage.get('province_id') ?? '',
        cityId: storage.get('city_id') ?? '',
        areaId: storage.get('area_id') ?? '',
        merchant_id,
        page,
        ...fields,
      }),
      decorated
        ? $http.quiet.get<HomeAnswer>(customIndexList, { merchant_id }).catch(passOver)
        : undefined,
    ])
    const { merchant, decorate } = asRecord<HomeAnswer>(layout?.data)
    const data = { ...answer.data, ...(sameId(merchant?.id, merchant_id) && { decorate }) }
    // The shop's record may come without its id, which the links of the page need.
    if (!isEmptyRecord(data.merchant))
      Object.assign(data, { merchant: { ...data.merchant, id: data.merchant?.id ?? merchant_id } })
    return { ...answer, data }
  }

/** Shares a shop with a link to its front. */
export const useShopShare = (
  shop: () => Shop | undefined,
  { route = '/pages/store/index', summaryLength = 500 } = {},
) =>
  useShare(() => {
    const { id, title, description, logo } = shop() ?? {}
    if (!title) return undefined
    return {
      title,
      summary: (description ?? '').slice(0, summaryLength),
      picture: sharePicture(logo),
      link: withQuery(route, { mchid: id }),
    }
  })

export interface ShopHomeOptions
  extends Pick<HomeLikeOptions, 'tabs' | 'cards' | 'searchFields' | 'endsInOwnList'> {
  /** additional request parameters for the payload */
  fields?: object
}

/** The home-like page of a shop. */
export function useShopHome(merchantId: number, { fields, ...options }: ShopHomeOptions) {
  const home = useHomeLike({
    ...options,
    load: shopLoader(merchantId, fields),
    productFields: () => ({ merchant_id: merchantId }),
  })
  const shop = computed<Shop | undefined>(() => home.answer.value?.merchant)
  return { ...home, merchantId, shop }
}
