/*
 * Handles what a buyer, or the shop on the buyer's behalf, does with an existing order, from
 * listing and closing it to invoices and after-sales cases. A handler finds the order among those
 * the member bought or, where both sides may act, also sold, then checks its status and changes
 * the stored record in place. After-sales steps first pass through `lineOf`, which turns a line id
 * into a `Case`, and then move `refund_status`: `apply` sets 1, `withdraw` sets -2 and `sendBack`
 * turns 2 into 3.
 */
import * as api from '../../../src/api/member'
import * as shop from '../../../src/api/shop'
import { money } from '../../amounts'
import { type Call, findOrRefuse, type Module, mentions, now, refuse, text } from '../../core'
import { readPictures } from '../../fields'
import { invoiceFor } from '../checkout/placing'
import {
  inTab,
  isRefundable,
  isRunning,
  isUnshipped,
  lineRecord,
  orderRecord,
  soldRecord,
} from './record'
import { closeOrder, orderOf, sharedOrder, soldBy, tellBuyer, tellSeller } from './rules'
import type { Order, OrderLine } from './samples'

/** The amount to invoice. Refunds are left out. */
const invoicedCents = ({ pay, receipts }: Order) =>
  receipts.reduce((left, { paid, balance, outside }) => left - (paid - balance - outside), pay)

interface Case {
  order: Order
  line: OrderLine
}

export const ordersModule: Module = ({ db, get, post, del }) => {
  const myOrders = (call: Call) =>
    call
      .mine(db.orders)
      .filter((order) => !order.is_deleted)
      .reverse()
  const shared = (call: Call, id: unknown = call.query.id) => sharedOrder(db, call.me(), id)
  /** Notifies the buyer when the shop acts on their behalf. */
  const tellIfShop = (call: Call, order: Order, deed: string) => {
    if (order.member_id !== call.me().id)
      tellBuyer(db, order, `商家已代您${deed}`, `订单号：${order.order_sn}`)
  }

  const matches = (order: Order, keyword: string) => {
    const shopName = db.merchants.find((each) => each.id === order.merchant_id)?.title ?? ''
    const names = order.lines.map((line) => line.product_name)
    return mentions(keyword, order.order_sn, shopName, ...names)
  }

  get(api.orderList, (call) => {
    const { synthesize_status, keyword } = call.query
    // Filtering comes before paging, so that a page is cut from the matching orders only. An empty
    // `synthesize_status` lets every order through.
    const found = myOrders(call).filter(
      (order) => inTab(order, text(synthesize_status)) && matches(order, text(keyword)),
    )
    return call.page(found).map((order) => orderRecord(db, order))
  })
  get(api.orderDetail, (call) => {
    const order = shared(call, call.query.id ?? call.query.order_id)
    // The buyer's view wins if the member also runs the shop. Anyone else who got past
    // `sharedOrder` is on the selling side and gets the record without the pickup code.
    return order.member_id === call.me().id ? orderRecord(db, order) : soldRecord(db, order)
  })

  get(shop.orderClose, (call) => closeOrder(db, shared(call)))
  del(api.orderDelete, (call) => {
    const order = shared(call)
    if (order.order_status !== -4) refuse('只能删除已关闭的订单')
    // Deleting an order hides it only from the caller's own lists, the buyer's or the shop's.
    if (order.member_id === call.me().id) order.is_deleted = 1
    // This is not an `else`: a member who bought from their own shop sets both flags with one
    // request.
    if (soldBy(db, call.me()).includes(order)) order.is_shop_deleted = 1
  })
  get(api.orderTakeDelivery, (call) => {
    const order = shared(call)
    if (order.order_status !== 2) refuse('该订单暂不能确认收货')
    order.order_status = 3
    // `passTime` counts the seven days until the order finishes from this time.
    order.sign_time = now()
    tellIfShop(call, order, '确认收货')
  })

  post(api.orderInvoiceCreate, (call) => {
    // `orderOf` finds only the caller's own purchases, so the shop cannot request an invoice for a
    // buyer here.
    const order = orderOf(db, call.me(), call.body.order_id)
    if (order.invoice) refuse('该订单已申请开票')
    // Money is still due at 0 and 202, and -4 is closed. For a `pay` of 10000 and a receipt with
    // `paid` 10000, `balance` 2000 and `outside` 5000, 3000 was refunded and 7000 can be invoiced.
    // At zero there is nothing left to invoice.
    if (!invoicedCents(order) || [0, 202, -4].includes(order.order_status))
      refuse('该订单暂不能开票')
    // Staff cannot settle a rental that already has an invoice.
    if (order.rental && !order.rental.settled) refuse('请在还车结账后申请开票')
    order.invoice = invoiceFor(db, call.me(), call.body.invoice_id, call.body.invoice_content)
  })
  get(api.orderInvoiceList, (call) =>
    call.page(myOrders(call).filter((order) => order.invoice)).map((order) => ({
      ...order.invoice,
      id: order.id,
      order_id: order.id,
      order_sn: order.order_sn,
      tax_money: money(invoicedCents(order)),
    })),
  )

  // Each shipped line is listed as a parcel of its own.
  get(shop.orderProductExpressDetails, (call) => {
    const order = shared(call)
    const data = order.lines.flatMap((line) => {
      if (!line.parcel) return []
      const { company, express_no, trace } = line.parcel
      return [
        {
          order_product: lineRecord(order, line),
          buyer_name: order.receiver?.realname ?? '',
          express_no,
          express_company: company,
          shipping_type: company ? '1' : '0',
          trace,
        },
      ]
    })
    return { count: data.length, data }
  })

  /** An order line that the member has bought or sold, with its order. */
  const lineOf = (call: Call, isCompleted: boolean): Case => {
    const id = text(call.body.id)
    // An unknown line id leaves `holder` undefined, and the next call then refuses it like an
    // order that belongs to others.
    const holder = db.orders.find((each) => each.lines.some((line) => String(line.id) === id))
    const order = sharedOrder(db, call.me(), holder?.id)
    if ((order.order_status === 4) !== isCompleted) refuse('订单状态已变化，请刷新后重试')
    return { order, line: findOrRefuse(order.lines, id) }
  }

  const apply = (call: Call, { order, line }: Case) => {
    const { body } = call
    // A line can enter a new case from 0 or -3, but not after a withdrawal, which leaves it at -2.
    const open = [0, -3].includes(line.refund_status) && !line.gift_flag
    const isBuyer = order.member_id === call.me().id
    // The day of a booked service limits only the buyer. The shop can still apply for them after
    // that day, as long as the line is unshipped.
    const before = isBuyer ? isRefundable(order, line) : isUnshipped(order, line)
    const after = !!line.parcel && [2, 3].includes(order.order_status)
    const completed = order.order_status === 4 && !line.is_virtual
    if (!open || !(before || after || completed)) refuse('该商品暂不能申请售后')
    const isReturn = text(body.refund_type) === '2'
    if (isReturn && before) refuse('商品还未发货，只能申请退款')
    // The pictures are read before the line changes, so a failure here leaves `refund_status` as
    // it was.
    const pictures = readPictures(body.refund_evidence)
    line.refund_status = 1
    line.refund = {
      refund_type: isReturn ? '2' : '1',
      refund_reason: text(body.refund_reason),
      refund_explain: text(body.refund_explain),
      refund_evidence: pictures,
      refund_shipping_company: '',
      refund_shipping_code: '',
      answer: '',
      created_at: now(),
    }
    tellSeller(db, order, 'refund', '买家申请售后')
    tellIfShop(call, order, '申请售后')
  }
  const withdraw = (call: Call, { order, line }: Case) => {
    // Unlike the other two steps, this one is closed to the shop, even on the buyer's behalf.
    if (order.member_id !== call.me().id) refuse('请由买家取消售后申请', 403)
    if (!isRunning(line) && line.refund_status !== -1) refuse('没有可以取消的售后申请')
    line.refund_status = -2
  }
  const sendBack = (call: Call, { order, line }: Case) => {
    if (line.refund_status !== 2 || !line.refund) refuse('商家还未要求退回商品')
    // Both fields are checked before anything is stored, so a half-filled form changes nothing.
    const company = text(call.body.refund_shipping_company) || refuse('请输入快递公司')
    const code = text(call.body.refund_shipping_code) || refuse('请输入快递单号')
    Object.assign(line.refund, { refund_shipping_company: company, refund_shipping_code: code })
    line.refund_status = 3
    tellSeller(db, order, 'refund', '买家已寄回商品')
    tellIfShop(call, order, '填写退货信息')
  }
  // Each step has one endpoint for running orders and another for completed ones.
  for (const [step, running, completed] of [
    [apply, api.orderRefundApply, api.orderCustomerRefundApply],
    [withdraw, api.closeOrderRefundApply, api.orderCustomerRefundClose],
    [sendBack, api.orderProductSalesReturn, api.orderCustomerSalesReturn],
  ] as const) {
    post(running, (call) => step(call, lineOf(call, false)))
    post(completed, (call) => step(call, lineOf(call, true)))
  }
}
