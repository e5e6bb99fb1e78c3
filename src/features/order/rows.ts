/*
 * Turns an order, its lines and its parcels into label and value rows for display, plus a timeline
 * of its history. Each builder writes its optional rows as conditions that yield false when they
 * fail and passes the list through `kept`, so the order of the array is the order on screen. The
 * side decides what is shown besides the data: buyers get pickup details, while shops and staff
 * also see an unused coupon or a shipping fee of zero. Nothing here requests data or changes the
 * order.
 */
import { type Fact, kept, money } from '@/components/fact-rows/fact'
import { invoiceKind } from '@/features/invoice/titles'
import { formatExactly, formatMoney, int, isOne, keepTwoDecimal } from '@/utils'
import type { Side } from './kinds'
import { filterShippingType, invoiceOf, pickupOf } from './rules'
import type { Marketing, Order, OrderLine, Parcel } from './types'

/**
 * Amounts arrive as strings, so "0.00" must be converted before the test, as it would be truthy. A
 * missing or unreadable amount becomes NaN and counts as not above 0.
 */
export const above0 = (amount: unknown) => Number(amount) > 0

export function orderFacts(order: Order, side: Side): Fact[] {
  const { point, point_money, payment_explain, company_name, coupon } = order
  // Decides between two exclusive rows: points are either the means of payment or a discount on
  // the money price, so one order never shows both.
  const byPoints = payment_explain === '积分兑换'
  const delivery = filterShippingType(order.shipping_type)
  const created = formatExactly(order.created_at)
  return kept([
    { label: '订单号', value: order.order_sn, copy: true },
    !!created && { label: '订单创建时间', value: created },
    (!!coupon?.title || side !== 'buyer') && {
      label: '优惠券',
      value: coupon?.title || '未使用优惠券',
    },
    !!delivery && { label: '配送方式', value: delivery },
    !!company_name && { label: '快递公司', value: company_name, mark: '司' },
    ...(side === 'buyer' ? pickupRows(order) : []),
    !byPoints &&
      above0(point_money) && {
        label: '积分抵扣',
        value: `已用${point || 0}积分抵用${point_money}元`,
        mark: '减',
      },
    byPoints && point > 0 && { label: '积分下单', value: `消耗了${point}积分`, mark: '减' },
  ])
}

/**
 * Needs both a filled pickup record and shipping type 2. The code is shown only until the goods
 * are handed over; then the status takes its place.
 */
function pickupRows(order: Order): Fact[] {
  const pickup = pickupOf(order)
  if (!pickup || int(order.shipping_type) !== 2) return []
  const { name, address, contact, mobile, pickup_code, pickup_status } = pickup
  return [
    { label: '自提点', value: `${name} [地址:${address}] ` },
    { label: '联系人员:', value: `${contact} 电话:${mobile}`, phone: mobile },
    isOne(pickup_status)
      ? { label: '自提状态', value: '已自提', large: true }
      : { label: '自提码', value: pickup_code, large: true },
  ]
}

/** A discount as a row. `free` is the label of something that was free instead of reduced. */
export function marketingRow(entry: Marketing, free = '运费'): Fact {
  const { marketing_type, marketing_name } = entry
  if (marketing_type === 'full_mail') return { label: free, value: marketing_name, accent: true }
  const off = Number(entry.discount_money) || 0
  // The shop may also have raised the price.
  const change = `${off < 0 ? '+' : '-'}${formatMoney(Math.abs(off))}`
  // Points keep their own sign, since they are a gift: "50" gives 50积分. Money is inverted, since
  // it is taken off: "5" gets a minus, "-5" a plus.
  const value = marketing_type === 'give_point' ? `${off}积分` : change
  return { label: marketing_name, value, accent: true }
}

export function feeRows(order: Order, side: Side): Fact[] {
  const { shipping_money, tax_money, fleet_over_money } = order
  const marketingDetail = order.marketingDetail ?? []
  const invoice = invoiceOf(order)
  // The free shipping discount already produces a row labelled 运费, so the fee row would repeat it.
  const isShippingMoneyShow = !marketingDetail.some((each) => each.marketing_type === 'full_mail')
  const goods = keepTwoDecimal(order.product_original_money || order.product_money)
  return kept([
    { ...money(side === 'seller' ? '商品总价' : '总价', goods), accent: true },
    ...marketingDetail.map((entry) => marketingRow(entry)),
    isShippingMoneyShow &&
      (side !== 'buyer' || above0(shipping_money)) &&
      money('运费', shipping_money),
    !!invoice && {
      label: '开具发票',
      value: `电子发票 -${invoiceKind(invoice)}-${invoice.title} [ ${invoice.content} ]`,
    },
    above0(tax_money) && money('发票税费', tax_money),
    above0(fleet_over_money) && money('超标费(查出规定时间和距离的费用)', fleet_over_money),
    money('实付金额', order.pay_money),
    above0(order.final_payment_money) && money('尾款金额', order.final_payment_money),
  ])
}

/** The route and the additional fees of a hired vehicle. */
export const hireRows = (line: OrderLine): Fact[] =>
  kept([
    { label: '出发地址', value: line.fleet_from_name || '请选择地址', mark: '发' },
    { label: '目的地址', value: line.fleet_to_name || '请选择地址', mark: '至' },
    { label: '超时费', value: `${keepTwoDecimal(line.fleet_hour_fee)}元`, mark: '用' },
    !!line.fleet_distance_fee && {
      label: '超距费',
      value: `${line.fleet_distance_fee}元`,
      mark: '距',
    },
  ])

export const parcelRows = ({ buyer_name, express_no, express_company }: Parcel): Fact[] =>
  kept([
    !!buyer_name && { label: '收货人', value: buyer_name, mark: '收', accent: true },
    !!express_no && { label: '快递单号', value: express_no, mark: '单', copy: true },
    !!express_company && { label: '快递公司', value: express_company, mark: '司', accent: true },
  ])

/** The order's history, newest first. */
export function orderTimeLine(order: Order): { value: string; time: string }[] {
  // Listed in the order in which the steps normally happen. A paid order passes "0" as its closing
  // time, which drops that step below.
  const steps: [time: string, value: string][] = [
    [order.created_at, '订单创建'],
    [int(order.pay_time) ? '0' : order.close_time, '未付款订单关闭时间'],
    [order.pay_time, '订单支付'],
    [order.shipping_time, '买家要求发货'],
    [order.consign_time, '卖家发货'],
    [order.sign_time, '买家确认收货'],
    [order.finish_time, '订单完成'],
  ]
  // Reverses the fixed list without comparing times, so a new step must be inserted above at its
  // proper place.
  return steps
    .filter(([time]) => int(time))
    .map(([time, value]) => ({ value, time: formatExactly(time) }))
    .reverse()
}
