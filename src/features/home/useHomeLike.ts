import { computed } from 'vue'
import type { Cate } from '@/features/category/types'
import { onPullDown, onReachBottom, usePage } from '@/kit'
import { $mRouter } from '@/utils/router'
import { $mStore } from '@/utils/store'
import type { Id } from '@/utils/values'
import { type HomeAreaOptions, useHomeArea } from './useHomeArea'
import { useHomeTabs } from './useHomeTabs'

export interface HomeLikeOptions extends HomeAreaOptions {
  /** additional request parameters for a category's products */
  productFields?: () => object
  /** additional query parameters for the search page */
  searchFields?: object
  /** creates the header's tabs from the categories; negative ids are the page's own tabs */
  tabs?: (cates: Cate[]) => Cate[]
  /** the standard layout ends with a list of the page itself, so that all products are not paged */
  endsInOwnList?: boolean
  /** the settings of the page's product grids */
  cards?: { mode?: 'admin'; isShowStore?: 0 }
}

export const HOME_TAB: Cate = { id: 0, title: '首页' }
const homeAndCates = (cates: Cate[]) => (cates.length ? [HOME_TAB, ...cates] : [])

/**
 * A home-like page: combines the home area, the header's tabs, and the gestures for reloading and
 * loading more.
 */
export function useHomeLike(options: HomeLikeOptions) {
  const { tabs = homeAndCates, searchFields, cards, endsInOwnList } = options
  const page = usePage()
  const { replace, ...area } = useHomeArea(options)
  const { payload, allProducts, isDecorated } = area
  const { currentCate, currentMenuCate, shownCate, products, restartProducts } = useHomeTabs(
    options.productFields,
  )

  /** true if the area was changed while the home area was hidden */
  let isStale = false
  function reloadHome() {
    isStale = false
    return replace()
  }

  onPullDown(async () => {
    await Promise.all([
      !currentCate.value && allProducts.reload(),
      shownCate.value > 0 && products.reload(),
    ])
  })
  onReachBottom(() => {
    if (shownCate.value > 0) products.more()
    // The server's layout has no list of all products.
    else if (!shownCate.value && !isDecorated.value && !endsInOwnList) allProducts.more()
  })

  return {
    ...area,
    cards,
    categoryList: computed(() =>
      $mStore.globalConfig.isOpenIndexCate && payload.value ? tabs(payload.value.cates) : [],
    ),
    hotSearchDefault: computed(() => payload.value?.search.hot_search_default || '请输入关键字'),
    /** the products of the selected category */
    products,
    currentCate,
    currentMenuCate,
    shownCate,

    /** Selects a tab of the header. Tab 0 shows the home area again. */
    tabClick({ id }: { id: Id }) {
      currentCate.value = id
      page.scrollTo(0, false)
      restartProducts()
      if (!id && isStale) reloadHome()
    },
    tabPositionMenuClick({ id }: { id: Id }) {
      currentMenuCate.value = id
      restartProducts()
    },
    /** Reloads after the shopper's area has changed. A hidden home tab reloads when it is shown. */
    reload() {
      page.scrollTo(0)
      if (currentCate.value) isStale = true
      else reloadHome()
      restartProducts()
    },
    retry: reloadHome,
    navToSearch() {
      const data = payload.value?.search ?? {}
      $mRouter.push({ route: '/pages/public/search/search', query: { ...searchFields, data } })
    },
  }
}

export type HomeLike = ReturnType<typeof useHomeLike>
