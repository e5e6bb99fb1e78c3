import { computed } from 'vue'
import type { Cate } from '@/features/category/types'
import { onPullDown, onReachBottom, usePage } from '@/kit'
import { $mRouter } from '@/utils/router'
import { $mStore } from '@/utils/store'
import type { Id } from '@/utils/values'
import { type HomeAreaOptions, useHomeArea } from './useHomeArea'
import { useHomeTabs } from './useHomeTabs'

export interface HomeLikeOptions extends HomeAreaOptions {
  /** what a category's list asks for besides the category */
  productFields?: () => object
  /** where the search box leads besides the search's own record */
  searchFields?: object
  /** the header's tabs for these categories; those below 0 are the page's own */
  tabs?: (cates: Cate[]) => Cate[]
  /** the standard home ends in a list of the page's own, and its products are not paged */
  endsInOwnList?: boolean
  /** how the page's product grids are drawn */
  cards?: { mode?: 'admin'; isShowStore?: 0 }
}

export const HOME_TAB: Cate = { id: 0, title: '首页' }
const homeAndCates = (cates: Cate[]) => (cates.length ? [HOME_TAB, ...cates] : [])

/** A page with the shop's header over a home area: joins that area, the tabs and the page's gestures. */
export function useHomeLike(options: HomeLikeOptions) {
  const { tabs = homeAndCates, searchFields, cards, endsInOwnList } = options
  const page = usePage()
  const { replace, ...area } = useHomeArea(options)
  const { payload, allProducts, isDecorated } = area
  const { currentCate, currentMenuCate, shownCate, products, restartProducts } = useHomeTabs(
    options.productFields,
  )

  /** the home area was out of view while the shopper's area changed */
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
    // The layout has no list of all products.
    else if (!shownCate.value && !isDecorated.value && !endsInOwnList) allProducts.more()
  })

  return {
    ...area,
    cards,
    categoryList: computed(() =>
      $mStore.globalConfig.isOpenIndexCate && payload.value ? tabs(payload.value.cates) : [],
    ),
    hotSearchDefault: computed(() => payload.value?.search.hot_search_default || '请输入关键字'),
    /** the products of the category in view */
    products,
    currentCate,
    currentMenuCate,

    /** Shows a tab of the header in place of the home area; 0 leads back. */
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
