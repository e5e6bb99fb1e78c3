import { orderClose } from '@/api/shop'
import type { PagedList } from '@/composables'
import { usePageShown } from '@/kit'
import { $http, $mHelper, int, passOver, sameId, secondsUntil } from '@/utils'
import { delay } from '@/utils/delay'
import type { Order } from './types'

/**
 * How many milliseconds after the countdown has reached 0 an order has certainly expired. This phone's
 * clock may be some seconds ahead of the server's.
 */
const GRACE = 6500

/**
 * Closes orders whose countdown ended on this page. The list is reloaded first, because the buyer
 * may have paid at the last moment. Orders that had already expired when the page opened are left
 * to the server, because this phone's clock may be wrong.
 */
export function useOrderExpiry({ rows, reload }: PagedList<Order>) {
  const isShown = usePageShown()
  const ended = new Set<Order>()

  /** Whether the list was reloaded and the order is still unpaid. */
  const isExpired = (order: Order) => {
    const fresh = rows.value.find(({ id }) => sameId(id, order.id))
    if (!fresh || fresh === order) return false
    return int(fresh.order_status) === 0 && secondsUntil(fresh.close_time) <= 0
  }

  async function closeEnded() {
    const orders = [...ended]
    ended.clear()
    // A covered page reloads when it is shown again.
    if (!isShown.value) return
    await reload()
    const expired = orders.filter(isExpired)
    if (!expired.length) return
    try {
      for (const { id } of expired) await $http.quiet.get(orderClose, { id })
      $mHelper.toast('订单取消成功')
      await delay(500)
    } catch (failure) {
      passOver(failure)
    }
    await reload()
  }

  return function timeUp(order: Order) {
    if (!ended.size) setTimeout(closeEnded, GRACE)
    ended.add(order)
  }
}
