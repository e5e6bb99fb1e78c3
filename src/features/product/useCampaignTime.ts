import { computed } from 'vue'
import { useServerSeconds } from '@/composables/useSeconds'
import { int } from '@/utils/values'
import { type BuyMode, groupPrice, marketingOf } from './prices'
import type { Product } from './types'

/**
 * Why the campaign does not sell the product now. It is empty if it does, or if there is no
 * campaign.
 */
export function useCampaignTime(product: () => Product, mode: BuyMode = 'buy_now') {
  const terms = computed(() => marketingOf(product()))
  const toStart = useServerSeconds(() => terms.value.start_time)
  const toEnd = useServerSeconds(() => terms.value.end_time)

  /** True if the product came without the campaign's price. A bargain needs none to start. */
  function isWithdrawn() {
    if (mode === 'bargain' || Object.keys(terms.value).length) return false
    return mode !== 'wholesale' || !product().sku.some((sku) => groupPrice(product(), sku) != null)
  }

  return computed(() => {
    const { end_time, product_stock } = terms.value
    if (mode === 'buy_now') return ''
    if (isWithdrawn() || (int(end_time) && !toEnd.value)) return '活动已结束'
    if (toStart.value) return '即将开始'
    return (product_stock ?? '') === '' || int(product_stock) > 0 ? '' : '已抢完'
  })
}
