import { computed, ref } from 'vue'
import { productList } from '@/api/shop'
import { usePagedList } from '@/composables/usePagedList'
import type { ProductRow } from '@/features/product/types'
import type { Id } from '@/utils/values'

/**
 * Which tab of a home-like page is in view, and the products of its category. A category of the
 * header takes the home area's place; one of a position menu inside the layout shows there.
 */
export function useHomeTabs(productFields?: () => object) {
  /** 0 for the home area, below 0 a tab of the page's own, else a category */
  const currentCate = ref<Id>(0)
  const currentMenuCate = ref<Id>(0)
  const shownCate = computed(() => Number(currentCate.value) || Number(currentMenuCate.value))

  const products = usePagedList<ProductRow>({
    reloadOn: 'never',
    moreOn: 'call',
    pullDown: false,
    url: productList,
    query: () => ({ ...productFields?.(), cate_id: shownCate.value }),
  })

  return {
    currentCate,
    currentMenuCate,
    shownCate,
    products,
    restartProducts() {
      products.rows.value = []
      if (shownCate.value > 0) products.restart()
    },
  }
}
