import { watch } from 'vue'
import { authedOrderUpdatePrice } from '@/api/merchants'
import { useDraft } from '@/composables'
import { withQuery } from '@/kit'
import {
  $http,
  $mHelper,
  failWithToast,
  fromCents,
  int,
  isAmount,
  keepTwoDecimal,
  toCents,
} from '@/utils'
import { isDue } from './rules'
import type { Order, OrderLine } from './types'
import type { useOrder } from './useOrder'

export interface PriceLine {
  id: number
  name: string
  money: string
  /** The price from which the change is measured. */
  real_money: string
  price: string
  /** The earlier change. */
  value: string
}

export interface PriceAdjustmentForm {
  id: number
  merchant_id?: number
  order_product_ids: PriceLine[]
  shipping_money: string
}

const realMoney = ({ real_money, product_money }: OrderLine) => real_money ?? product_money

/**
 * The current price of a line. Some servers send it as `real_money`. Others send the price before
 * the staff's changes there, and the current one as `product_money`; the two then differ by
 * `adjust_money`.
 */
function presentPrice(line: OrderLine) {
  const { product_money, adjust_money } = line
  const isFirstPrice = toCents(product_money) - toCents(realMoney(line)) === toCents(adjust_money)
  return keepTwoDecimal(isFirstPrice ? product_money : realMoney(line))
}

/** The form for an order's prices. Saving it without edits changes nothing. */
const formOf = (order: Order): PriceAdjustmentForm => ({
  id: order.id,
  merchant_id: order.merchant_id,
  shipping_money: keepTwoDecimal(order.shipping_money),
  order_product_ids: order.product.map((line) => ({
    id: line.id,
    name: line.product_name,
    money: line.product_money,
    real_money: keepTwoDecimal(realMoney(line)),
    price: presentPrice(line),
    value: keepTwoDecimal(line.adjust_money),
  })),
})

/** our choice: `value` is the change from `real_money`. */
export const changeOf = ({ price, real_money }: PriceLine) =>
  fromCents(toCents(price) - toCents(real_money))

const refusalOf = ({ order_status }: Order) =>
  `订单已${int(order_status) < 0 ? '取消' : '付款'}，不能再改价`

/** The form with which staff change the prices of an order's lines and its freight. */
export function usePriceChange({ record, reload, read }: ReturnType<typeof useOrder<Order>>) {
  const draft = useDraft<PriceAdjustmentForm, PriceAdjustmentForm>({
    blank: () => ({ id: 0, order_product_ids: [], shipping_money: '0' }),
    async load() {
      const order = await read()
      if (order && !isDue(order)) failWithToast(refusalOf(order), 409)
      return order && formOf(order)
    },
    labels: { shipping_money: '运费', 'order_product_ids.*.price': '改后价格' },
    checks: ({ order_product_ids, shipping_money }) => [
      order_product_ids.some(({ price }) => !isAmount(price)) && '请填写正确的价格',
      !isAmount(shipping_money) && '请填写正确的运费',
    ],
    save(form) {
      const { id, merchant_id } = form
      // The form holds the earlier change as `value`. Sending that again would apply it twice.
      const order_product_ids = form.order_product_ids.map((line) => ({
        ...line,
        value: changeOf(line),
      }))
      const url = withQuery(authedOrderUpdatePrice, { id, merchant_id })
      return $http.put(url, { ...form, order_product_ids })
    },
    saved: '改价成功！',
    reload,
    guardsEdits: true,
  })
  watch(record, (order) => {
    if (!order || isDue(order) || !draft.isOpen.value) return
    draft.discard()
    $mHelper.toast(refusalOf(order))
  })
  // Prices change under the open form when a colleague saves, or when a save was stored whose response
  // was lost.
  watch(
    () => JSON.stringify(record.value && formOf(record.value)),
    () => record.value && draft.isOpen.value && draft.open(formOf(record.value)),
  )
  function updatePrice(order: Order) {
    // What was typed stays when the form is closed, so it opens as it was left.
    draft.isOpen.value = draft.isEdit.value
    draft.open(formOf(order))
  }
  return { draft, updatePrice }
}
