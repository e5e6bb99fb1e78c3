import { watch } from 'vue'
import { authedOrderUpdatePrice } from '@/api/merchants'
import { type OneRecord, useDraft } from '@/composables'
import { withQuery } from '@/kit'
import { $http, fromCents, isAmount, keepTwoDecimal, toCents } from '@/utils'
import type { Order, OrderLine } from './types'

export interface PriceLine {
  id: number
  name: string
  money: string
  /** The price from which the change is measured. */
  real_money: string
  price: string
  value: string
}

export interface PriceAdjustmentForm {
  id: number
  merchant_id?: number
  order_product_ids: PriceLine[]
  shipping_money: string
}

/**
 * The current price of a line. Some servers send it as `real_money`. Others send the price before
 * the staff's changes there, and the current one as `product_money`; the two then differ by
 * `adjust_money`.
 */
function presentPrice({ product_money, real_money = product_money, adjust_money }: OrderLine) {
  const isFirstPrice = toCents(product_money) - toCents(real_money) === toCents(adjust_money)
  return keepTwoDecimal(isFirstPrice ? product_money : real_money)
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
    real_money: keepTwoDecimal(line.real_money ?? line.product_money),
    price: presentPrice(line),
    value: keepTwoDecimal(line.adjust_money),
  })),
})

/** our choice: `value` is the change from `real_money`. */
const changeOf = ({ price, real_money }: PriceLine) =>
  fromCents(toCents(price) - toCents(real_money))

/**
 * Recalculates the changes of all lines. The form opens with the earlier change as `value`, and
 * sending that again would apply it twice.
 */
function updateChanges({ order_product_ids }: PriceAdjustmentForm) {
  for (const line of order_product_ids) line.value = changeOf(line)
}

export function handlePriceChange(form: PriceAdjustmentForm, line: PriceLine, price: string) {
  line.price = price
  updateChanges(form)
}

/**
 * Updates the open form when the order's prices change, except for prices that staff have edited.
 * They change when a colleague saves, or when a save with a lost response was stored after all.
 */
function followPrices(
  form: PriceAdjustmentForm,
  before: PriceAdjustmentForm,
  now: PriceAdjustmentForm,
) {
  if (form.shipping_money === before.shipping_money) form.shipping_money = now.shipping_money
  for (const { id, money, real_money, price } of now.order_product_ids) {
    const line = form.order_product_ids.find((each) => each.id === id)
    const old = before.order_product_ids.find((each) => each.id === id)
    if (!line || !old || (old.real_money === real_money && old.price === price)) continue
    if (line.price === old.price) line.price = price
    Object.assign(line, { money, real_money })
    line.value = changeOf(line)
  }
}

/** The form with which staff change the prices of an order's lines and its freight. */
export function usePriceChange({ record, reload }: OneRecord<Order | null>) {
  const draft = useDraft<PriceAdjustmentForm>({
    blank: () => ({ id: 0, order_product_ids: [], shipping_money: '0' }),
    checks: ({ order_product_ids, shipping_money }) => [
      order_product_ids.some(({ price }) => !isAmount(price)) && '请填写正确的价格',
      !isAmount(shipping_money) && '请填写正确的运费',
    ],
    save(form) {
      updateChanges(form)
      const { id, merchant_id } = form
      return $http.put(withQuery(authedOrderUpdatePrice, { id, merchant_id }), form)
    },
    saved: '改价成功！',
    reload,
    guardsEdits: true,
  })
  let latest: PriceAdjustmentForm | undefined
  watch(record, (order) => {
    if (!order) return
    const now = formOf(order)
    if (latest) followPrices(draft.model.value, latest, now)
    latest = now
  })
  return { draft, updatePrice: (order: Order) => draft.open(formOf(order)) }
}
