import { computed, ref } from 'vue'
import { productList } from '@/api/shop'
import { usePagedList } from '@/composables/usePagedList'
import type { ProductRow } from '@/features/product/types'
import type { Id } from '@/utils/values'

/**
 * The selected tab of a home-like page and the products of its category. A category in the header
 * replaces the home area. A category in a menu block shows its products inside the block.
 */
export function useHomeTabs(productFields?: () => object) {
  /** 0 for the home area, negative for a tab of the page itself, otherwise a category's id */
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
