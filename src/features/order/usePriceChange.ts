import { watch } from 'vue'
import { authedOrderUpdatePrice } from '@/api/merchants'
import { type OneRecord, useDraft } from '@/composables'
import { withQuery } from '@/kit'
import { $http, fromCents, isAmount, keepTwoDecimal, toCents } from '@/utils'
import type { Order } from './types'

export interface PriceLine {
  id: number
  name: string
  money: string
  /** The line's present price, from which the change is measured. */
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

/** Saved untouched, this form changes nothing. */
const formOf = (order: Order): PriceAdjustmentForm => ({
  id: order.id,
  merchant_id: order.merchant_id,
  shipping_money: keepTwoDecimal(order.shipping_money),
  order_product_ids: order.product.map((line) => {
    const real_money = keepTwoDecimal(line.real_money ?? line.product_money)
    return {
      id: line.id,
      name: line.product_name,
      money: line.product_money,
      real_money,
      price: real_money,
      value: keepTwoDecimal(line.adjust_money),
    }
  }),
})

/** our choice: `value` is the change from the present price, so it is 0 for an untouched line. */
const changeOf = ({ price, real_money }: PriceLine) =>
  fromCents(toCents(price) - toCents(real_money))

/** Lines open with the earlier change as their `value`, which must not be made a second time. */
function updateChanges({ order_product_ids }: PriceAdjustmentForm) {
  for (const line of order_product_ids) line.value = changeOf(line)
}

export function handlePriceChange(form: PriceAdjustmentForm, line: PriceLine, price: string) {
  line.price = price
  updateChanges(form)
}

/**
 * Measures the open form from the order's present prices. They change under it when a colleague
 * saves, or when a save whose response was lost has been stored after all.
 */
function followPrices(form: PriceAdjustmentForm, order: Order) {
  for (const { id, money, real_money } of formOf(order).order_product_ids) {
    const line = form.order_product_ids.find((each) => each.id === id)
    if (!line || line.real_money === real_money) continue
    if (line.price === line.real_money) line.price = real_money
    Object.assign(line, { money, real_money })
    line.value = changeOf(line)
  }
}

/** The form in which staff give an order's lines and its freight new prices. */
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
    keepsEdits: true,
    guardsEdits: true,
  })
  watch(record, (order) => order && followPrices(draft.model.value, order))
  return { draft, updatePrice: (order: Order) => draft.open(formOf(order)) }
}
