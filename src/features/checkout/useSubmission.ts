import { orderItemsCreate } from '@/api/shop'
import { refreshCartNum } from '@/features/cart/cartNum'
import { confirm, usePageShown } from '@/kit'
import { $http, $mHelper, $mRouter, HttpError, isOne } from '@/utils'
import { needsGift } from './block'
import { submission } from './handOff'
import type { Checkout } from './useCheckout'

/** What the server answers when it has made the orders. */
interface Made {
  /** the order, or all of them by their trade number */
  id: number | string
  out_trade_no: string
  pay_money: string
  wholesale_id: number | string
  orders: { id: number; contract_count: number }[]
}

/** Turns the buyer's checkout into orders, once, and goes on to paying them. */
export function useSubmission(checkout: Checkout) {
  const isShown = usePageShown()

  async function create(body: object): Promise<Made | undefined> {
    try {
      return (await $http.post<Made>(orderItemsCreate, body)).data
    } catch (failure) {
      if (!(failure instanceof HttpError)) throw failure
      if (!failure.isUnanswered) {
        // Sold out or dearer by now: the page shows how things stand.
        checkout.getOrderDetail()
        throw failure
      }
    }
    // The same request again brings the orders that it may have made already.
    const again = await confirm('没有收到答复，订单可能已经提交。', {
      ok: '重试',
      no: '查看订单',
    })
    if (again) return create(body)
    $mRouter.redirectTo({ route: '/pages/order/order', query: { state: 0 } })
  }

  const submit = () =>
    checkout.run(async () => {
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
      if (!made) return
      if (checkout.itemType === 'cart') refreshCartNum()
      if (isShown.value) payFor(made)
      else $mHelper.toast('订单已提交，请在“我的订单”中支付')
    })

  /** The page gives way to paying, or to the result where nothing is due. */
  function payFor({ id, out_trade_no, pay_money: money, wholesale_id, orders }: Made) {
    const { itemType: type, isFullPayment: is_full_payment, amount } = checkout
    const only = orders.length === 1 ? orders[0] : undefined
    if (Number(money) <= 0) {
      const query = { type, order_id: only?.id ?? '', id: wholesale_id, out_trade_no }
      return $mRouter.redirectTo({ route: '/pages/user/money/success', query })
    }
    // A fee may have changed since it was shown.
    if (Number(money) !== Number(amount)) $mHelper.toast('订单金额已更新，请核对后再支付')
    const shared = { money, type, is_full_payment }
    const query = only
      ? { order_id: only.id, ...shared, contract_count: only.contract_count }
      : { id: id || out_trade_no, ...shared }
    $mRouter.redirectTo({ route: '/pages/user/money/pay', query })
  }

  return { submit }
}
