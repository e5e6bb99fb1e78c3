import {
  closeOrderRefundApply,
  orderCustomerRefundClose,
  orderDelete,
  orderTakeDelivery,
} from '@/api/member'
import { orderClose } from '@/api/shop'
import { useBusy } from '@/composables'
import { confirm, withQuery } from '@/kit'
import { $http, $mHelper, $mRouter, int } from '@/utils'
import { delay } from '@/utils/delay'
import type { OrderKind } from './kinds'
import { lineQuery } from './linkedLine'
import type { LineAction, OrderAction } from './rules'
import type { Order, OrderLine } from './types'

export interface OrderActionOptions {
  kind: OrderKind
  /** reloads the page after an action */
  reload: () => unknown
  /** the page shows a single order and closes when that is deleted */
  single?: boolean
  /** how many milliseconds the toast stays before the list reloads */
  pause?: number
  /** opens the form for changing prices, for staff */
  updatePrice?: (order: Order) => unknown
}

const open = (route: string, query: object) => $mRouter.push({ route, query })

/** The handlers for the buttons of an order and its lines. Only one request runs at a time. */
export function useOrderActions({
  kind,
  reload,
  single,
  pause = 0,
  updatePrice,
}: OrderActionOptions) {
  const { pages, side } = kind
  const { run } = useBusy()
  const leave = () => $mRouter.back() || $mRouter.redirectTo({ route: pages.list })

  async function tell(text: string, returned: (told: string) => Promise<boolean>, next = reload) {
    $mHelper.toast(text)
    if (pause) await delay(pause)
    if (await returned('')) await next()
  }

  const handleOrderClose = ({ id }: Order) =>
    run(async (returned) => {
      await $http.act(orderClose, { id })
      await tell('订单取消成功', returned)
    })

  const handleOrderDelete = ({ id }: Order) =>
    run(async (returned) => {
      await $http.delete(withQuery(orderDelete, { id }))
      await tell('订单删除成功', returned, single ? leave : reload)
    })

  const handleOrderTakeDelivery = ({ id }: Order) =>
    run(async (returned) => {
      await $http.act(orderTakeDelivery, { id })
      if (side !== 'buyer') return tell('确认收货成功', returned)
      if (!(await returned('确认收货成功'))) return
      const rates = await confirm('确认收货成功, 是否立即去评价?')
      reload()
      if (rates) open('/pages/order/evaluation/evaluation', { order_id: id })
    })

  const operations: Record<OrderAction, (order: Order) => unknown> = {
    close: handleOrderClose,
    delete: handleOrderDelete,
    delivery: handleOrderTakeDelivery,
    detail: ({ id }) => open(pages.detail, { id }),
    evaluation: ({ id }) => open('/pages/order/evaluation/evaluation', { order_id: id }),
    friendPay: ({ id }) => open('/pages/order/friendPay', { id }),
    invoice: () => open('/pages/set/invoice/invoice', { source: 1 }),
    // The result page shows the group only if it gets the group's id. The order does not say who pays
    // it, and a seller must not sign the buyer's contract.
    pay: ({ id, wholesale_id }) =>
      open('/pages/user/money/pay', {
        order_id: id,
        type: int(wholesale_id) ? 'wholesale' : undefined,
        is_seller: side === 'buyer' ? undefined : 1,
      }),
    price: (order) => updatePrice?.(order),
    shipping: ({ id }) => open('/pages/order/shipping/shipping', { id }),
  }
  const handleOrderOperation = (order: Order, action: OrderAction) => operations[action](order)

  const handleCloseOrderRefundApply = ({ id, order_status }: OrderLine) =>
    run(async (returned) => {
      if (!(await confirm('取消退款后将无法再次提交申请，是否继续取消退款?'))) return
      const url = int(order_status) === 4 ? orderCustomerRefundClose : closeOrderRefundApply
      await $http.post(url, { id })
      await tell('取消成功', returned)
    })

  /** Opens a page about one line. */
  const form = (route: string, fields?: object) => (line: OrderLine, order: Order) =>
    open(route, { ...lineQuery(kind, order, line), ...fields })
  const lineOperations: Record<LineAction, (line: OrderLine, order: Order) => unknown> = {
    evaluate: form('/pages/order/evaluation/evaluation'),
    evaluateAgain: form('/pages/order/evaluation/evaluation', { type: 'add' }),
    refund: form('/pages/order/refund/refund', { refundType: 1 }),
    refundShipped: form('/pages/order/refund/refund', { refundType: 2 }),
    refundCompleted: form('/pages/order/refund/refund', { refundType: 3 }),
    contract: (_, { id }) => open(pages.contract, { id }),
    sendBack: form('/pages/order/shipping/return'),
    cancelRefund: handleCloseOrderRefundApply,
  }
  const handleLineOperation = (order: Order, line: OrderLine, action: LineAction) =>
    lineOperations[action](line, order)

  return { handleOrderOperation, handleLineOperation }
}
