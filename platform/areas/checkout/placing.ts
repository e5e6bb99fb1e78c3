/*
 * Turns a checkout into orders. `placeOrders` checks the baskets, then for each one drafts an
 * order, stores it and takes its goods; if a basket fails, the orders made so far are undone.
 * Points, coupon and preset are spent after the last basket has succeeded, then the cart is
 * cleared and the buyer is told to pay, or the order is settled if nothing is due. The `choose`
 * functions check the buyer's choices against what is offered now, and refuse by throwing.
 * `invoiceFor` is exported, so its checks can also be used outside a checkout.
 */
import { randomInt } from 'node:crypto'
import dayjs from 'dayjs'
import {
  type Amounts,
  hireFees,
  invoiceTax,
  pointCents,
  type ShippingType,
  split,
  total,
  usedPoints,
} from '../../amounts'
import { emit } from '../../area'
import { findOrRefuse, nextId, now, refuse, remove, text } from '../../core'
import type { Db } from '../../db'
import { addressName } from '../addresses/record'
import type { Address } from '../addresses/samples'
import { takeSlot } from '../books/slots'
import { couponsFor, discountFor, typeOf } from '../coupons/rules'
import { carriersOf, deliveryKinds, deliveryOf, freightOf, localTimes } from '../delivery/rules'
import { balanceOf, changeAccount } from '../members/rules'
import type { Member } from '../members/samples'
import { justPlaced, payTime, receiveMoney, releaseLine, tellBuyer } from '../orders/rules'
import type { Order, OrderInvoice, OrderLine } from '../orders/samples'
import { kilometres, type Position } from '../regions/rules'
import {
  type Basket,
  type BasketLine,
  fillBaskets,
  giftsFor,
  goodsMoney,
  readItems,
} from './baskets'
import { contractsOf, freeHalls, marketingOf } from './preview'

declare module '../../area' {
  interface Events {
    /** An order was created from this basket. It is not paid yet. */
    orderPlaced: [order: Order, basket: Basket]
  }
}

/** An order number that starts with the date and cannot be guessed. */
export const serial = () =>
  dayjs().format('YYYYMMDDHHmmss') + String(randomInt(1e6)).padStart(6, '0')

/** Creates one order for each basket, or none if any of them fails. */
export function placeOrders(db: Db, member: Member, sent: unknown): Order[] {
  const items = readItems(sent)
  // This runs before anything is stored, so a refusal here needs no undoing. No `mode` is passed,
  // so a preset code has to come from the item's `options.presetting`.
  const baskets = fillBaskets(db, member, items)
  const addresses = db.addresses.filter((address) => address.member_id === member.id)
  // The first item's address is used for the orders of all shops in the checkout.
  const addressId = text(items[0].address_id)
  const address = addressId ? findOrRefuse(addresses, addressId, '收货地址不存在') : undefined
  // The orders of one checkout share this number, while each also gets its own `order_sn`.
  const trade = serial()
  const made: Order[] = []
  try {
    for (const basket of baskets) {
      const order = draft(db, member, basket, address, trade, made)
      // Record the order before taking its goods, so that the catch below also undoes one that
      // fails halfway. It must be in `db.orders` before the next draft, because new order and line
      // ids are derived from that table.
      made.push(order)
      db.orders.push(order)
      takeGoods(db, member, order, basket)
    }
  } catch (error) {
    for (const order of made) {
      for (const line of order.lines) releaseLine(db, order, line)
      remove(db.orders, order)
    }
    throw error
  }
  // This waits until every basket has succeeded, because the catch above gives back goods but not
  // points, coupons or presets.
  for (const [at, order] of made.entries()) {
    spend(db, member, order)
    emit(db, 'orderPlaced', order, baskets[at])
  }

  // Lines that were not bought from the cart give undefined here, which matches no cart item. The
  // items are compared by identity, so these must be the same objects as in `db.cartItems`.
  const bought = baskets.flatMap((basket) => basket.lines.map((line) => line.cartItem))
  db.cartItems = db.cartItems.filter((item) => !bought.includes(item))
  for (const order of made) {
    // With nothing to pay, the order is settled at once with a receipt of zero, instead of waiting
    // for a payment.
    if (order.pay) {
      tellBuyer(db, order, '订单已提交', `请在${payTime / 60}分钟内完成支付。`)
    } else {
      const nothing = { payer_id: member.id, balance: 0, outside: 0 }
      receiveMoney(db, order, nothing, order.point ? '积分兑换' : '无需支付')
    }
  }
  return made
}

/** The order with the buyer's choices. Nothing is taken from the stock yet. */
function draft(
  db: Db,
  member: Member,
  basket: Basket,
  address: Address | undefined,
  out_trade_no: string,
  /** the earlier orders of the same checkout */
  others: Order[],
): Order {
  const { item, merchant, preset } = basket
  const shipping = chooseDelivery(db, basket, address)
  const { original, goods, rest, point } = goodsMoney(basket)

  const couponId = text(item.coupon_id)
  // Coupons are marked as used only after all drafts, so one chosen by an earlier order must be
  // excluded here. If two shops' items both send coupon 7, the second is refused and the whole
  // checkout fails.
  const coupons = couponsFor(db, member, basket).filter(
    (each) => !others.some((order) => order.coupon_id === each.id),
  )
  const coupon = couponId ? findOrRefuse(coupons, couponId, '优惠券不可用或已失效') : undefined
  const none = { discount: 0, weights: basket.lines.map(() => 0) }
  const off = coupon ? discountFor(db, coupon, basket) : none
  if (coupon && !off.discount) refuse(`不满足“${typeOf(db, coupon).title}”的使用条件`)

  // Points are also deducted later, so those of the earlier orders are counted here. With a
  // balance of 500, an earlier order of 200 and goods that cost 100 points, 500 - 300 = 200 remain
  // to offset money.
  const spent = others.reduce((sum, order) => sum + order.point, point)
  const held = balanceOf(db, member, 'integral') - spent
  if (held < 0) refuse('积分不足')
  // The first line's product decides this for the whole basket, and a preset order cannot be
  // reduced with points.
  const mayOffset = !preset && basket.lines[0].product.point_exchange_type === 1
  const points = mayOffset ? usedPoints(Number(item.use_point) || 0, held, goods, off.discount) : 0

  const invoice = chooseInvoice(db, member, basket)
  const trips = basket.lines.map(tripOf)
  // One fee for each basket line, with 0 where no car is hired, so that the positions match
  // `basket.lines`.
  const hire = trips.map((trip) => (trip ? trip.hour + trip.distance : 0))
  const amounts: Amounts = {
    original,
    goods,
    coupon: off.discount,
    point: points * pointCents,
    tax: invoice ? invoiceTax(Number(db.settings.order_invoice_tax) || 0, goods, off.discount) : 0,
    freight: freightOf(db, basket, shipping.shipping_type, address, item.company_id),
    hire: hire.reduce((sum, fee) => sum + fee, 0),
  }

  // Divide the discount among the lines, so that each refund returns the right amount.
  const cuts = split(off.discount, off.weights)
  // With lines of 6000 and 4000 cents and cuts of 600 and 400, the buyer still owes 5400 and 3600.
  const afterCoupon = basket.lines.map((line, at) => line.price.money - cuts[at])
  // The points are divided by what the coupon left of each line, so a line that the coupon paid
  // for completely has weight 0.
  const offsets = split(points, afterCoupon)
  // Line ids run on across orders. If the first is 31, two products and a gift get 31, 32 and 33.
  const firstLine = nextId(db.orders.flatMap((order) => order.lines))
  const lines = basket.lines.map((line, at) => ({
    ...orderLine(line, member),
    money: afterCoupon[at] - offsets[at] * pointCents + hire[at],
    point: line.price.point + offsets[at],
    fleet: trips[at],
  }))
  // Gift lines keep the zero `money` and `point` of `orderLine`, so they take no share of the
  // discount.
  const gifts = chooseGifts(db, basket).map((line) => orderLine(line, member))

  return {
    id: nextId(db.orders),
    order_sn: serial(),
    out_trade_no,
    member_id: member.id,
    merchant_id: merchant.id,
    type: item.type,
    order_type: 0,
    order_status: 0,
    amounts,
    pay: total(amounts),
    rest,
    receipts: [],
    payment_explain: '',
    marketing: marketingOf(db, basket),
    point: point + points,
    coupon_id: coupon?.id ?? 0,
    preset_id: preset?.id ?? 0,
    invoice,
    buyer_message: text(item.buyer_message).slice(0, 200),
    ...shipping,
    contract_count: contractsOf(db, basket),
    isfleet: lines.some((line) => line.fleet) ? 1 : 0,
    staff_id: 0,
    is_deleted: 0,
    lines: [...lines, ...gifts].map((line, at) => ({ ...line, id: firstLine + at })),
    ...justPlaced(),
  }
}

/** Takes the stock and books the time parts. Refuses if anything is no longer available. */
function takeGoods(db: Db, member: Member, order: Order, basket: Basket) {
  // Gifts are among these lines, so they are checked against the stock and use it up as well.
  for (const line of order.lines) {
    const product = findOrRefuse(db.products, line.product_id)
    const sku = findOrRefuse(product.sku, line.sku_id)
    // The stock of a booked service is available again on every date, while sold goods are gone.
    const taken = line.is_plan ? bookedOf(db, line) : 0
    // For a service with stock 3 and 2 pieces already booked in that time part, 1 more fits and 2
    // are refused.
    if (sku.stock < taken + line.num) refuse(`“${product.name}”库存不足`, 409)
    // Set this after counting, because `bookedOf` would otherwise count the line itself: the order
    // is already in `db.orders`. Set it before booking, so that a line that fails at its second
    // hall is already marked when `placeOrders` releases it.
    line.held = 1
    if (!line.is_plan) {
      sku.stock -= line.num
      continue
    }
    const halls = product.is_table ? chooseHalls(db, basket) : []
    // Without a chosen hall, the product's own book is used. With several combined halls, one slot
    // is taken in each.
    const bookIds = halls.length ? halls.map((hall) => hall.id) : [product.plan_book_id]
    for (const book_id of bookIds) {
      const plan = takeSlot(db, {
        book_id,
        day: line.planDate,
        ampm: line.planTime,
        // A banquet takes one hall for all its tables, but three cars take three places.
        places: product.is_table ? 1 : line.num,
        member_id: member.id,
        order_id: order.id,
        member_name: member.realname || member.nickname,
        member_phone: member.mobile,
        location: line.location,
      })
      // Note each slot as soon as it is taken. If the next hall fails, the line still names the
      // slots to give back.
      line.plan_ids.push(plan.id)
    }
    // The halls' titles replace the member's own location on the line.
    if (halls.length) line.location = halls.map((hall) => hall.title).join('、')
  }
}

/** How many pieces of the same SKU are booked for the same date and time part. */
const bookedOf = (db: Db, { sku_id, planDate, planTime }: OrderLine) =>
  db.orders
    .flatMap((order) => order.lines)
    .filter((line) => line.held && line.sku_id === sku_id)
    .filter((line) => line.planDate === planDate && line.planTime === planTime)
    .reduce((sum, line) => sum + line.num, 0)

/**
 * Uses up what the order was drafted with. Writing the order's id to the preset is what makes
 * `presetOf` refuse its code next time.
 */
function spend(db: Db, member: Member, order: Order) {
  if (order.point) changeAccount(db, member, 'integral', -order.point, '订单使用')
  const coupon = db.coupons.find((each) => each.id === order.coupon_id)
  if (coupon) Object.assign(coupon, { use_order_id: order.id, use_time: now() })
  const preset = db.presets.find((each) => each.id === order.preset_id)
  if (preset) preset.order_id = order.id
}

function chooseDelivery(db: Db, basket: Basket, address: Address | undefined) {
  const { item } = basket
  const kinds = deliveryKinds(db, basket)
  // A basket without delivery kinds gets 5, whatever the app sent. Otherwise a missing value
  // becomes NaN, which is not among the kinds and is refused below.
  const shipping_type = (kinds.length ? Number(item.shipping_type) : 5) as ShippingType
  if (kinds.length && !kinds.includes(shipping_type)) refuse('请选择配送方式')
  if (!address && (shipping_type === 1 || shipping_type === 4)) refuse('请选择收货地址')

  const point =
    shipping_type === 2
      ? findOrRefuse(deliveryOf(db, basket).pickup, item.pickup_id, '请选择自提点')
      : undefined
  // The time has to equal one of the currently offered texts, made of the day, a space and the
  // part's `explain`. A time that has since dropped out of the offer is refused.
  const time = shipping_type === 4 ? text(item.distribution_time_out) : ''
  const times = localTimes(db, basket).flatMap(({ day, time: parts }) =>
    parts.map((part) => `${day} ${part.explain}`),
  )
  if (shipping_type === 4 && !times.includes(time)) refuse('请重新选择配送时间')
  const offered = carriersOf(db, basket)
  // An unknown or missing company falls back to the first one offered. The title is read only for
  // shipping type 1, so that type needs at least one carrier, while the others work with none.
  const carrier = offered.find((each) => String(each.id) === text(item.company_id)) ?? offered[0]
  return {
    shipping_type,
    company_name: shipping_type === 1 ? carrier.title : '',
    distribution_time_out: time,
    receiver: address && shipping_type !== 2 ? receiverOf(address) : null,
    pickup: point
      ? {
          name: point.name,
          address: point.address,
          contact: point.contact,
          mobile: point.mobile,
          pickup_code: String(randomInt(1e6)).padStart(6, '0'),
          pickup_status: 0 as const,
        }
      : null,
  }
}

function chooseInvoice(db: Db, member: Member, { item }: Basket): OrderInvoice | null {
  // Without an invoice title there is no invoice, and `draft` then charges no tax.
  if (!text(item.invoice_id)) return null
  return invoiceFor(db, member, item.invoice_id, item.invoice_content)
}

/**
 * The details for an invoice: one of the member's invoice titles and one of the platform's
 * contents.
 */
export function invoiceFor(db: Db, member: Member, id: unknown, content: unknown): OrderInvoice {
  // Searching only the member's own titles means that another member's id is refused like an
  // unknown one.
  const titles = db.invoices.filter((invoice) => invoice.member_id === member.id)
  const { type, title, duty_paragraph } = findOrRefuse(titles, id, '发票抬头不存在')
  const contents = (db.settings.order_invoice_content ?? '').split(',')
  const chosen = text(content)
  // The check for an empty choice is needed: if the setting is empty, splitting it gives a list
  // with one empty string, which an empty choice would match.
  if (!chosen || !contents.includes(chosen)) refuse('请选择发票类型')
  return { type, title, duty_paragraph, content: chosen, created_at: now() }
}

function chooseGifts(db: Db, basket: Basket): BasketLine[] {
  const { gifts, max } = giftsFor(db, basket)
  const ids: unknown[] = basket.item.options?.gift?.selected_ids ?? []
  // Filtering the offered gifts, not the sent ids, means that an id that is not on offer is
  // ignored.
  const chosen = gifts.filter((line) => ids.some((id) => text(id) === String(line.product.id)))
  // Where gifts are available, the buyer has to pick at least one. The upper limit is the sum over
  // the matching offers.
  if (gifts.length && !chosen.length) refuse('您还没选赠送物品或服务')
  if (chosen.length > max) refuse(`只能选${max}样赠品`)
  return chosen
}

/** The hall that the buyer chose for a banquet, and the other halls combined with it. */
function chooseHalls(db: Db, basket: Basket) {
  const { selected, books = [] } = basket.item.options?.plan_book_list ?? {}
  // With no halls returned, `takeGoods` books the product's own book instead.
  if (!selected) return []
  // biome-ignore lint/suspicious/noExplicitAny: the record comes from the app
  const entry = books.find((book: any) => text(book.value) === text(selected))
  // The ids become text before duplicates are removed, so 12 and "12" count as one hall and it is
  // not booked twice.
  const ids = [selected, ...(entry?.multi_selected?.id ?? [])].map(text)
  // The free halls are looked up again here, since one may have been taken after the buyer saw the
  // list.
  const free = freeHalls(db, basket)
  return [...new Set(ids)].map((id) => findOrRefuse(free, id, '所选现场已被预定，请重新选择'))
}

/**
 * The price of a hired car's trip. The distance is measured here and not taken from the request.
 */
function tripOf({ product, num, trip }: BasketLine): OrderLine['fleet'] {
  if (!product.is_fleet) return null
  const from = { longitude: Number(trip.from_longitude), latitude: Number(trip.from_latitude) }
  const to = { longitude: Number(trip.to_longitude), latitude: Number(trip.to_latitude) }
  // A missing coordinate becomes NaN and fails this test. An exact 0 counts as missing too.
  const isPlace = ({ longitude, latitude }: Position) =>
    longitude && latitude && Math.abs(longitude) <= 180 && Math.abs(latitude) <= 90
  if (!isPlace(from) || !isPlace(to)) refuse('请选择出发地和目的地')
  // The hours are kept between 2 and 8: 12 becomes 8, 1 becomes 2, and a missing or unreadable
  // value becomes 2.
  const hours = Math.min(8, Math.max(2, Number(trip.fleet_hour) || 2))
  return {
    from: text(trip.address_from_details),
    to: text(trip.address_to_details),
    ...hireFees(product, { km: kilometres(from, to), hours }, num),
  }
}

/**
 * The order keeps its own copy of the address, so a later edit by the member does not change where
 * it is sent.
 */
const receiverOf = (address: Address) => ({
  realname: address.realname,
  mobile: address.mobile,
  realname2: address.realname2,
  mobile2: address.mobile2,
  address_name: addressName(address),
  address_details: address.address_details + address.address_street_number,
})

/**
 * Copies the product's details into the order, with neutral values for what is settled later.
 * `draft` sets the id and, for bought lines, `money`, `point` and `fleet`; `takeGoods` fills in
 * `held` and `plan_ids`.
 */
function orderLine(line: BasketLine, member: Member): Omit<OrderLine, 'id'> {
  const { product, sku, num, price, day, ampm, tables, gift } = line
  // In `product_order_type` the first matching property wins: a hired car that is also booked by
  // date gets 3, not 2.
  return {
    product_id: product.id,
    sku_id: sku.id,
    product_name: product.name,
    product_picture: sku.picture || product.picture,
    sku_name: sku.name,
    num,
    price: price.unit,
    original: price.original,
    money: 0,
    point: 0,
    give_point: product.give_point * num,
    point_exchange_type: product.point_exchange_type,
    gift_flag: gift ? 1 : 0,
    product_order_type: product.is_logistics ? 1 : product.is_fleet ? 3 : product.is_plan ? 2 : 4,
    is_virtual: product.is_logistics ? 0 : 1,
    is_plan: product.is_plan,
    planDate: day,
    planTime: ampm,
    location: product.is_location_required ? member.location : '',
    plan_ids: [],
    is_table: product.is_table,
    table_num: tables,
    is_table_money: product.is_table_money,
    fleet: null,
    parcel: null,
    is_evaluate: 0,
    refund_status: 0,
    refund: null,
    held: 0,
  }
}
