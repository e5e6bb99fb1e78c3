/*
 * Loads a lottery and its list of wins as two separate records, and derives the page title, the
 * share data and the checkout label from the first. `useDraw` takes the returned object, sends
 * `asked` to draw and reloads both records afterwards. `toOrder` needs none of this state and
 * opens the checkout for a won coupon's product.
 */
import { computed, watch } from 'vue'
import { bigWheelActivityView, bigWheelRecordIndex } from '@/api/marketing'
import { usePagedList, useRecord, useShare } from '@/composables'
import { openCheckout } from '@/features/product/checkout'
import { onTitleButton, usePage, useQuery, withQuery } from '@/kit'
import { $http } from '@/utils'
import type { LotteryView, OrderTarget, Win } from './types'

/**
 * The lottery named in the page's query, with all winners or, with `isOwn`, the member's own
 * prizes.
 */
export function useLottery({ isOwn = false } = {}) {
  const page = usePage()
  const { id = 1, mchid: merchant_id = 0 } = useQuery<{ id: string; mchid: string }>()
  // `useDraw` also builds its draft key from this object, so a field added here changes that key,
  // the draw request and the list request.
  const asked = { activity_id: id, merchant_id }

  const view = useRecord<LotteryView>({
    load: () => $http.get(bigWheelActivityView, { id, merchant_id }),
  })
  const activity = computed(() => view.record.value?.activity)
  watch(activity, (shown) => {
    page.title.value = shown?.title || '大转盘'
  })

  const wins = usePagedList<Win>({
    load: () => $http.get(bigWheelRecordIndex, { ...asked, mode: isOwn ? 'all' : undefined }),
    size: Infinity,
    // A prize may have been used in the meantime.
    reloadOn: 'show',
  })

  const { share } = useShare(() => {
    // The activity is undefined until the view has loaded and can be null in the answer.
    if (!activity.value) return undefined
    const { title = '大转盘', description } = activity.value
    const link = withQuery('/pages/marketing/activity/lucky-wheel', { id, mchid: merchant_id })
    return { title, summary: description, link }
  })
  onTitleButton(share)

  return {
    asked,
    view,
    activity,
    wins,
    /** The label of the link to the checkout. */
    orderLabel: computed(() => view.record.value?.options?.url?.label || '去下单'),
  }
}

export type Lottery = ReturnType<typeof useLottery>

/**
 * Orders a quantity of 1, whichever product the coupon names.
 */
export const toOrder = ({ sku_id, merchant_id }: OrderTarget) =>
  openCheckout([{ merchant_id, item: { type: 'buy_now', data: { sku_id, num: 1 } } }], 'quick')
