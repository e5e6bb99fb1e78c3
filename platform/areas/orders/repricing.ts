/*
 * Changes the price of an order that still has money due, either line by line with its freight or
 * as one new total. Both ways end in `changePrices`, which takes a signed change in cents for each
 * line, finishes its checks before it writes, and then tells the buyer and emits `orderRepriced`.
 */
import { split, toCents } from '../../amounts'
import { emit } from '../../area'
import { type Call, refuse, text } from '../../core'
import type { Db } from '../../db'
import { readList, typedCents } from '../../fields'
import { lineTotals, tellBuyer } from './rules'
import type { Order } from './samples'

function needOpenPrice(order: Order) {
  if (order.order_status !== 0 && order.order_status !== 202)
    refuse('只能修改待付款订单的价格', 409)
  if (order.rental) refuse('单车押金不能改价')
}

/** Changes the prices of an order's lines and its freight. */
export function reprice(db: Db, order: Order, { order_product_ids, shipping_money }: Call['body']) {
  needOpenPrice(order)
  const sent = readList<Record<string, unknown>>(order_product_ids)
  const totals = lineTotals(order)
  const changes = order.lines.map((line, at) => {
    const entry = sent.find((each) => text(each?.id) === String(line.id))
    if (!entry) return 0
    // `value` is the difference to the current price, whereas `shipping_money` below is the new
    // freight itself.
    const change = toCents(text(entry.value))
    if (totals[at] + change < 0) refuse('请填写正确的价格')
    return change && line.gift_flag ? refuse('赠品不能改价') : change
  })
  const freight = typedCents(shipping_money, '请填写正确的运费') - order.amounts.freight
  if (freight || changes.some(Boolean)) changePrices(db, order, changes, freight)
}

/** Changes an order's total to `cents`. The difference is divided among the lines by price. */
export function setTotal(db: Db, order: Order, cents: number) {
  needOpenPrice(order)
  const totals = lineTotals(order)
  const goods = totals.reduce((sum, each) => sum + each, 0)
  // `pay` and `rest` together are the whole price. With a `pay` of 10000, no rest, and lines of
  // 6000 and 3000, a new total of 9100 gives -900, divided into -600 and -300.
  const change = cents - order.pay - order.rest
  // Without any goods value there are no proportions to divide the change by.
  if (!goods) refuse('请在订单中修改价格')
  if (goods + change < 0) refuse('总款不能低于运费和税费')
  changePrices(db, order, split(change, totals), 0)
}

/** The deposit of a presale stays the same, and the rest of the price changes. */
function changePrices(db: Db, order: Order, changes: number[], freight: number) {
  const goods = changes.reduce((sum, change) => sum + change, 0)
  const [toRest, toPay] = order.rest ? [goods, freight] : [0, goods + freight]
  if (toPay && order.order_status === 202) refuse('已付定金的订单不能修改运费')
  if (order.rest && order.rest + toRest <= 0) refuse('改后价格须高于定金')
  if (order.order_status === 0 && order.pay + toPay <= 0) refuse('改价后应付金额须大于0')

  // The old totals must be taken before the loop, because they depend on `line.money` and
  // `order.rest`, which both change below.
  const before = lineTotals(order)
  for (const [at, line] of order.lines.entries()) {
    line.adjust = (line.adjust ?? 0) + changes[at]
    // In a presale `money` is the line's part of the deposit, so the change reaches the line only
    // through `rest`.
    if (!order.rest) line.money += changes[at]
  }
  order.amounts.goods += goods - toRest
  order.amounts.freight += freight
  order.pay += toPay
  order.rest += toRest
  tellBuyer(db, order, '商家修改了订单价格', `订单号：${order.order_sn}`)
  emit(db, 'orderRepriced', order, before)
}
