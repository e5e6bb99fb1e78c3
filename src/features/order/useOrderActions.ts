import { watch } from 'vue'
import {
  closeOrderRefundApply,
  orderCustomerRefundClose,
  orderDelete,
  orderTakeDelivery,
} from '@/api/member'
import { orderClose } from '@/api/shop'
import { useBusy } from '@/composables'
import { confirm, usePageShown, withQuery } from '@/kit'
import { $http, $mHelper, $mRouter, int } from '@/utils'
import { latePayments } from '@/utils/payment'
import type { LineAction, OrderAction } from './rules'
import type { Order, OrderLine } from './types'

export interface OrderActionOptions {
  /** shows what an action has changed */
  reload: () => unknown
  /** the page shows one order: deleting it closes the page */
  single?: boolean
  /** milliseconds in which the toast is read before a list moves */
  pause?: number
  /** the pages of an order and of its contract */
  detail?: string
  contract?: string
}

const open = (route: string, query: object) => $mRouter.push({ route, query })

/** What the buttons of an order and of its lines do. One request runs at a time. */
export function useOrderActions({
  reload,
  single,
  pause = 0,
  detail = '/pages/order/detail',
  contract = '/pages/article/contract/detail',
}: OrderActionOptions) {
  const { run } = useBusy()
  const isShown = usePageShown()
  const leave = () =>
    isShown.value && ($mRouter.back() || $mRouter.redirectTo({ route: '/pages/order/order' }))
  // A covered page loads anew when it is shown.
  watch(latePayments, () => isShown.value && reload())

  async function tell(text: string, next: () => unknown) {
    $mHelper.toast(text)
    if (pause) await new Promise((done) => setTimeout(done, pause))
    await next()
  }

  const handleOrderClose = ({ id }: Order) =>
    run(async () => {
      await $http.get(orderClose, { id })
      await tell('订单取消成功', reload)
    })

  const handleOrderDelete = ({ id }: Order) =>
    run(async () => {
      await $http.delete(withQuery(orderDelete, { id }))
      await tell('订单删除成功', single ? leave : reload)
    })

  const handleOrderTakeDelivery = ({ id }: Order) =>
    run(async () => {
      await $http.get(orderTakeDelivery, { id })
      const rates = await confirm('确认收货成功, 是否立即去评价?')
      reload()
      if (rates && isShown.value) open('/pages/order/evaluation/evaluation', { order_id: id })
    })

  const operations: Record<OrderAction, (order: Order) => unknown> = {
    close: handleOrderClose,
    delete: handleOrderDelete,
    delivery: handleOrderTakeDelivery,
    detail: ({ id }) => open(detail, { id }),
    evaluation: ({ id }) => open('/pages/order/evaluation/evaluation', { order_id: id }),
    friendPay: ({ id }) => open('/pages/order/friendPay', { id }),
    invoice: () => open('/pages/set/invoice/invoice', { source: 1 }),
    // The result page offers the group only when it is told of one.
    pay: ({ id, wholesale_id }) =>
      open('/pages/user/money/pay', {
        order_id: id,
        type: int(wholesale_id) ? 'wholesale' : undefined,
      }),
    shipping: ({ id }) => open('/pages/order/shipping/shipping', { id }),
  }
  const handleOrderOperation = (order: Order, action: OrderAction) => operations[action](order)

  const handleCloseOrderRefundApply = ({ id, order_status }: OrderLine) =>
    run(async () => {
      if (!(await confirm('取消退款后将无法再次提交申请，是否继续取消退款?'))) return
      const url = int(order_status) === 4 ? orderCustomerRefundClose : closeOrderRefundApply
      await $http.post(url, { id })
      await tell('取消成功', reload)
    })

  const refund = (refundType: number) => (data: OrderLine) =>
    open('/pages/order/refund/refund', { data, refundType })
  const lineOperations: Record<LineAction, (line: OrderLine, order: Order) => unknown> = {
    evaluate: (data) => open('/pages/order/evaluation/evaluation', { data }),
    evaluateAgain: (data) => open('/pages/order/evaluation/evaluation', { data, type: 'add' }),
    refund: refund(1),
    refundShipped: refund(2),
    refundCompleted: refund(3),
    contract: (_, { id }) => open(contract, { id }),
    sendBack: (data) => open('/pages/order/shipping/return', { data }),
    cancelRefund: handleCloseOrderRefundApply,
  }
  const handleLineOperation = (order: Order, line: OrderLine, action: LineAction) =>
    lineOperations[action](line, order)

  /**
   * The time to pay an order is over. On a page that is covered nothing happens: its buyer may be
   * paying right now, and the list is loaded anew at the return.
   */
  function timeUp(order: Order) {
    if (isShown.value) return handleOrderClose(order)
  }

  return { handleOrderOperation, handleLineOperation, timeUp }
}
