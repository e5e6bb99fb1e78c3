import { watch } from 'vue'
import { orderItemsCreate } from '@/api/shop'
import { useResendGuard } from '@/composables'
import { refreshCartNum } from '@/features/member/cartNum'
import { ORDERED } from '@/features/order/rules'
import { $http, $mHelper, $mRouter, asRecord, HttpError, int, isOne } from '@/utils'
import { lostChoices, needsGift } from './block'
import { goodsOf, submission } from './handOff'
import type { Checkout } from './useCheckout'

/** The response to creating the orders. */
interface Made {
  /** The id of the order, or of the batch if there are several. */
  id: number | string
  out_trade_no: string
  pay_money: string
  wholesale_id: number | string
  orders?: { id: number; contract_count?: number }[]
}

/**
 * Creates the orders of a checkout, once, and opens the payment page. Before that, it tells the buyer
 * which of their choices are no longer offered.
 */
export function useSubmission(checkout: Checkout) {
  const updateCart = () => checkout.itemType === 'cart' && refreshCartNum()
  const guard = useResendGuard({
    reload: updateCart,
    // The same goods may be taken to another checkout, or this one reloaded, before the response comes.
    draftKey: `order ${goodsOf(checkout.handOff)}`,
    lookUp: {
      text: '查看订单',
      open: () => $mRouter.push({ route: '/pages/order/order', query: { state: -1 } }),
    },
  })

  async function create(body: object) {
    try {
      return asRecord<Made>((await guard(() => $http.post(orderItemsCreate, body))).data)
    } catch (failure) {
      // After a refusal the preview shows what is sold out or has a new price.
      const isRefused =
        failure instanceof HttpError && !failure.isUnanswered && !failure.needsMember
      if (isRefused) checkout.getOrderDetail()
      throw failure
    }
  }

  // Staff who prepare an order leave these choices to the customer.
  watch(
    () => checkout.blocks,
    (blocks, before) => {
      const lost = blocks.flatMap((block, at) => (before[at] ? lostChoices(before[at], block) : []))
      if (lost.length) $mHelper.toast(`所选${[...new Set(lost)].join('、')}已不可选，请重新确认`)
    },
  )

  const submit = () =>
    checkout.run(async (returned) => {
      const { preview, items, addressData, isFullPayment, fleet_info, figures } = checkout
      if (isOne(preview?.close_all_logistics)) return $mHelper.toast('物流配送暂未开启，请联系客服')
      if (!addressData?.id) return $mHelper.toast('请选择收货地址')
      if (items.some((item) => needsGift(item.preview)))
        return $mHelper.modal('您还没选赠送物品或服务', '', '知道了')
      const orders = submission(checkout.handOff, items, {
        address_id: addressData.id,
        isFullPayment,
        fleet_info,
        points: figures.map(({ use_point }) => use_point),
      })
      const made = await create({ items: JSON.stringify(orders) })
      updateCart()
      if (await returned(ORDERED)) payFor(made)
    })

  /** Replaces the checkout with the pay page, or with the result page if nothing is due. */
  function payFor({ id, out_trade_no, pay_money: money, wholesale_id, orders = [] }: Made) {
    const { itemType: type, isFullPayment: is_full_payment, amount } = checkout
    const only = orders.length === 1 ? orders[0] : undefined
    if (Number(money) <= 0) {
      const query = { type, order_id: only?.id ?? '', id: wholesale_id, out_trade_no }
      return $mRouter.redirectTo({ route: '/pages/user/money/success', query })
    }
    // A fee may have changed since it was shown.
    if (Number(money) !== Number(amount)) $mHelper.toast('订单金额已更新，请核对后再支付')
    const shared = { money, type, is_full_payment }
    const idsOf = (some: typeof orders) => some.map((each) => each.id).join(',') || undefined
    // our choice: the contracts of a batch are signed before it is paid, order by order.
    const contracts = idsOf(orders.filter((each) => int(each.contract_count) > 0))
    const query = only
      ? { order_id: only.id, ...shared, contract_count: only.contract_count }
      : { id: id || out_trade_no, ...shared, orders: idsOf(orders), contracts }
    $mRouter.redirectTo({ route: '/pages/user/money/pay', query })
  }

  return { submit }
}
