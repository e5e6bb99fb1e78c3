/*
 * Turns the page's query into a shop's home page: the shop id goes into the requests, the search
 * and the share link. When the shop first arrives, it gives the page its title and the query may
 * choose a tab.
 */
import { computed, watch } from 'vue'
import type { Cate } from '@/features/category/types'
import { HOME_TAB } from '@/features/home/useHomeLike'
import { storage, usePage, useQuery } from '@/kit'
import { $mStore, int, sameId } from '@/utils'
import { type ShopHomeOptions, useShopHome, useShopShare } from './useShopHome'

/**
 * The query `tab=-1` passes this id to `tabClick`, as -2 does for the next tab.
 */
export const POSTS_TAB: Cate = { id: -1, title: '最新动态' }
export const INFO_TAB: Cate = { id: -2, title: '商家信息' }
const allTabs = (cates: Cate[]) => [HOME_TAB, POSTS_TAB, INFO_TAB, ...cates]

/** The front of the shop named in the page's query. `<ShopFront>` renders it. */
export function useShopFront({ tabs = allTabs, fields, endsInOwnList }: ShopHomeOptions = {}) {
  const page = usePage()
  const query = useQuery<{ mchid: string; promo_code: string; tab: string }>()
  // `useShopRecord` falls back to this id on pages whose query names no shop.
  if (query.mchid) storage.set('mchid', query.mchid)
  const merchantId = query.mchid ? int(query.mchid) : 1

  const home = useShopHome(merchantId, {
    tabs,
    endsInOwnList,
    fields: { pcode: query.promo_code ?? '', ...fields },
    searchFields: { merchant_id: merchantId },
    cards: { isShowStore: 0 },
  })
  // Runs once, so a later reload does not take the visitor back to the tab from the link.
  watch(
    home.shop,
    (shop) => {
      if (shop?.title) page.title.value = shop.title
      if (int(query.tab)) home.tabClick({ id: int(query.tab) })
    },
    { once: true },
  )

  return {
    ...home,
    ...useShopShare(() => home.shop.value, { route: page.entry.path }),
    /** the member's own shop, if it is this one */
    merchantData: computed(() => {
      const { merchant } = $mStore.userInfo
      return merchant && sameId(merchant.id, merchantId) ? merchant : undefined
    }),
  }
}

export type ShopFrontState = ReturnType<typeof useShopFront>
