/*
 * Turns stored orders into the records that are sent to buyers and shops, and holds the status
 * tests that decide what can be refunded, reviewed or listed in a tab. `orderRecord` builds the
 * buyer's view with `lineRecord` for each line, and `soldRecord` reworks that result for the shop.
 * The tabs and their badges share the same tests, so a change to one of these shows in both.
 * Nothing here changes an order.
 */
import dayjs from 'dayjs'
import type {
  OrderLine as LineRecord,
  Order as OrderRecord,
} from '../../../src/features/order/types'
import { money } from '../../amounts'
import { type AtLeast, now } from '../../core'
import type { Db } from '../../db'
import { groupOf } from '../campaigns/groups'
import { isPayable, lineTotals } from './rules'
import type { Marketing, Order, OrderLine } from './samples'

const deliveryNames = { 1: '物流配送', 2: '买家自提', 4: '本地配送', 5: '买家到店' }

/**
 * At 0 nothing has been paid yet, and at 202 the deposit of a presale has been paid but not the
 * rest.
 */
const isDue = (order: Order) => order.order_status === 0 || order.order_status === 202

/** Whether a refund request is still open. */
export const isRunning = ({ refund_status }: OrderLine) => [1, 2, 3].includes(refund_status)

/** Paid goods can be refunded until they are shipped. */
export const isUnshipped = (order: Order, line: OrderLine) =>
  order.order_status === 1 && !order.rental && !line.parcel

/** For a booked service, the buyer's time for a refund also ends on its day. */
export const isRefundable = (order: Order, line: OrderLine) =>
  isUnshipped(order, line) && (!line.is_plan || dayjs(line.planDate).unix() > now())

/** A more precise status where the standard text for a paid order would be misleading. */
function statusText(order: Order): string {
  // An empty result makes `orderRecord` leave out `status_text` altogether.
  if (order.order_status !== 1) return ''
  if (order.rental) return '租用中'
  if (order.shipping_type === 2) return '待自提'
  return order.shipping_type === 5 ? '待服务' : ''
}

export function lineRecord(order: Order, line: OrderLine) {
  const { fleet, parcel, refund } = line
  // This stays undefined until a rental is settled. A fee of 0 is a valid result, which is why the
  // test below compares with undefined. With a `pay` of 19900 and a fee of 500, the text names 500
  // as kept and 19400 as returned.
  const fee = order.rental?.settled?.fee
  return {
    id: line.id,
    product_id: line.product_id,
    sku_id: line.sku_id,
    product_name: line.product_name,
    product_picture: line.product_picture,
    sku_name: line.sku_name,
    num: line.num,
    gift_flag: line.gift_flag,
    product_order_type: line.product_order_type,
    order_id: order.id,
    price: money(line.price),
    product_money: money(line.money),
    product_original_money: money(line.original),
    point_exchange_type: String(line.point_exchange_type),
    order_status: String(order.order_status),
    // The standard text "refunded" would suggest that the whole deposit was returned.
    ...(fee !== undefined && { status_text: `扣款${money(fee)}，退回${money(order.pay - fee)}` }),
    shipping_status: parcel ? '1' : '0',
    refund_status: String(line.refund_status),
    refundable: isRefundable(order, line) ? 1 : 0,
    is_evaluate: String(line.is_evaluate),
    is_virtual: String(line.is_virtual),
    isplan: line.is_plan,
    planDate: line.planDate,
    planTime: line.planTime,
    location: line.location,
    is_table: String(line.is_table),
    table_num: line.table_num,
    is_table_money: String(line.is_table_money),
    is_fleet: fleet ? '1' : '0',
    fleet_from_name: fleet?.from ?? '',
    fleet_to_name: fleet?.to ?? '',
    fleet_hour_fee: money(fleet?.hour ?? 0),
    fleet_distance_fee: money(fleet?.distance ?? 0),
    contract_id: line.contract_id ?? 0,
    route: order.rental
      ? `/pages/cycle/order?id=${line.id}&t=2`
      : (line.route ?? `/pages/product/product?id=${line.product_id}`),
    ref_text: refund?.answer ? `商家回复：${refund.answer}` : '',
  } satisfies AtLeast<LineRecord>
}

/** A line for friends and reviews, which only name what was paid for it. */
export const withoutPrice = ({ price: _, ...line }: ReturnType<typeof lineRecord>) => line

/** The discounts from campaigns and the shop's price changes. */
function marketingOf({ marketing, lines }: Order): Marketing[] {
  // Price cuts are stored as negative numbers, so the sign is turned below: changes of -300 and
  // -200 appear as a discount of 500. Changes that cancel each other out add no entry.
  const change = lines.reduce((sum, line) => sum + (line.adjust ?? 0), 0)
  if (!change) return marketing
  return [
    ...marketing,
    { marketing_type: 'discount', marketing_name: '商家改价', discount_money: money(-change) },
  ]
}

/** An order as it is sent. Codes, times and amounts are strings. */
export function orderRecord(db: Db, order: Order) {
  const { amounts, receiver, invoice } = order
  const merchant = db.merchants.find((each) => each.id === order.merchant_id)
  const coupon = db.coupons.find((each) => each.id === order.coupon_id)
  // Without a coupon the id is undefined and no type matches, so the record gets no `coupon`
  // field.
  const couponType = db.couponTypes.find((each) => each.id === coupon?.type_id)
  const text = statusText(order)
  // One shipped line is enough to mark the whole order as shipped, while each line record carries
  // its own status.
  const shipped = order.lines.some((line) => line.parcel)
  // `pay_status` follows `pay_time`, which the first payment sets, so a presale counts as paid
  // after its deposit. `order_product_id` reads the first line, so an order must have at least
  // one.
  return {
    id: order.id,
    order_sn: order.order_sn,
    merchant_id: order.merchant_id,
    order_type: order.order_type,
    order_status: String(order.order_status),
    ...(text && { status_text: text }),
    pay_status: order.pay_time ? '1' : '0',
    shipping_status: shipped ? '1' : '0',
    shipping_type: String(order.shipping_type),
    shipping_explain: deliveryNames[order.shipping_type],
    payment_explain: order.payment_explain,
    product_original_money: money(amounts.original),
    product_money: money(amounts.goods - amounts.coupon),
    shipping_money: money(amounts.freight),
    tax_money: money(amounts.tax),
    point: order.point,
    point_money: money(amounts.point),
    fleet_over_money: money(amounts.hire),
    pay_money: money(order.pay),
    final_payment_money: money(order.rest),
    ...(couponType && { coupon: { title: couponType.title, create_order_id: 0 } }),
    marketingDetail: marketingOf(order),
    invoice: invoice ?? [],
    buyer_message: order.buyer_message,
    receiver_name: receiver?.realname ?? '',
    receiver_mobile: receiver?.mobile ?? '',
    receiver2_name: receiver?.realname2 ?? '',
    receiver2_mobile: receiver?.mobile2 ?? '',
    receiver_region_name: receiver?.address_name ?? '',
    receiver_address: receiver?.address_details ?? '',
    pickup: order.pickup ?? [],
    company_name: order.company_name,
    created_at: String(order.created_at),
    close_time: String(order.close_time),
    pay_time: String(order.pay_time),
    shipping_time: '0',
    consign_time: String(order.consign_time),
    sign_time: String(order.sign_time),
    finish_time: String(order.finish_time),
    is_evaluate: order.lines.some(isUnrated) ? '0' : '1',
    is_virtual: order.lines.every((line) => line.is_virtual) ? '1' : '0',
    ...(isDue(order) && { peer_pay: { status: 1 } }),
    options: {},
    merchant: merchant && { id: merchant.id, title: merchant.title, cover: merchant.logo },
    product: order.lines.map((line) => lineRecord(order, line)),
    contract_count: order.contract_count,
    payable: isPayable(order) ? 1 : 0,
    ref_text: '',
    wholesale_id: groupOf(db, order)?.id ?? '',
    staff_id: order.staff_id,
    isfleet: String(order.isfleet),
    order_product_id: order.lines[0].id,
  } satisfies AtLeast<OrderRecord>
}

/**
 * An order as the shop sees it. It leaves out the pickup code, which the buyer must show, and whether
 * the buyer may still ask for a refund.
 */
export function soldRecord(db: Db, order: Order) {
  const record = orderRecord(db, order)
  // Totals, record lines and order lines all keep the same order, so one index fits all three. For
  // a presale, `money` holds only the deposit's part: with lines at 1000 and 2000 and a rest of
  // 6000, the totals are 3000 and 6000.
  const totals = lineTotals(order)
  return {
    ...record,
    pickup: order.pickup ? { ...order.pickup, pickup_code: '' } : [],
    product: record.product.map(({ refundable: _, ...line }, at) => ({
      ...line,
      real_money: money(totals[at]),
      adjust_money: money(order.lines[at].adjust ?? 0),
    })),
  }
}

/** The filters of the order list's tabs, by the `synthesize_status` that each tab sends. */
const tabs: Record<string, (order: Order) => boolean> = {
  0: isDue,
  1: (order) => order.order_status === 1,
  2: (order) => order.order_status === 2,
  // This tab holds orders with a line still to be reviewed, whether received (3) or finished (4).
  // An order leaves it once no such line remains.
  3: (order) => order.lines.some((line) => isUnrated(line) && mayEvaluate(order, line)),
  // Withdrawn and completed refunds stay listed here, since only 0 means that no case was ever
  // opened.
  4: (order) => order.lines.some((line) => line.refund_status !== 0),
}
/**
 * An empty tab accepts every order, and a key without a filter accepts none.
 */
export const inTab = (order: Order, tab: string) => !tab || !!tabs[tab]?.(order)

/**
 * A line with an open or completed refund cannot be reviewed, but one whose request was withdrawn
 * (-2) can. Gifts are left out.
 */
const isRatable = (line: OrderLine) => !line.gift_flag && [0, -2, -3].includes(line.refund_status)
/**
 * The lines of fee orders carry 2 in `is_evaluate`, so they do not count as unrated.
 */
const isUnrated = (line: OrderLine) => !line.is_evaluate && isRatable(line)
/**
 * This does not look at `is_evaluate`, so a caller that wants only lines without a review must
 * test that too, as tab 3 does.
 */
export const mayEvaluate = (order: Order, line: OrderLine) =>
  [3, 4].includes(order.order_status) && isRatable(line)

/** The number of orders in each tab, for the badges of the "我的" tab. */
export function orderCounts(db: Db, memberId: number) {
  const mine = db.orders.filter((order) => order.member_id === memberId && !order.is_deleted)
  const count = (tab: string) => mine.filter((order) => inTab(order, tab)).length
  // The badge counts orders with a request in progress, so it can be lower than the number listed
  // in tab 4. An order with several such lines counts once.
  const cases = mine.filter((order) => order.lines.some(isRunning)).length
  return {
    unpaid: count('0'),
    paid: count('1'),
    shipped: count('2'),
    received: count('3'),
    refund: cases,
  }
}
