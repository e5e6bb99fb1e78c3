import { add, findOrRefuse, now } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import { orderFee } from '../orders/fees'
import { closeOrder } from '../orders/rules'
import type { Order } from '../orders/samples'
import { worksFor } from '../staff/rules'
import type { ArticleCate, Reading } from './samples'

export const readingRoute = ({ id }: Reading) => `/pages/article/articlepage/detail?id=${id}`

export const isOpenTo = (db: Db, reader: Member | null, cate: ArticleCate) =>
  !!cate.is_public || (!!reader && worksFor(db, reader, cate.merchant_id))

/** The articles and courses that this reader may see in lists. */
export const readingsFor = (db: Db, reader: Member | null) =>
  db.readings.filter(({ cate_id }) => isOpenTo(db, reader, findOrRefuse(db.articleCates, cate_id)))

/**
 * The reader's order for an article or course that was neither closed nor refunded, preferably a
 * paid one.
 */
export function orderFor(db: Db, reader: Member | null, reading: Reading) {
  const ids = db.readingOrders.filter((it) => it.reading_id === reading.id).map((it) => it.order_id)
  const orders = db.orders.filter(
    ({ id, member_id, order_status }) =>
      ids.includes(id) && member_id === reader?.id && order_status !== -4,
  )
  return orders.find(({ pay_time }) => pay_time) ?? orders.pop()
}

export const mayRead = (db: Db, reader: Member | null, reading: Reading) =>
  !reading.price || !!orderFor(db, reader, reading)?.pay_time

export function placeOrder(db: Db, buyer: Member, reading: Reading): Order {
  // Otherwise a buyer with two phones could pay twice.
  const earlier = orderFor(db, buyer, reading)
  if (earlier) closeOrder(db, earlier)
  const { merchant_id, title, cover: picture, price: amount } = reading
  const order = orderFee(db, buyer, {
    merchant_id,
    title,
    picture,
    amount,
    route: readingRoute(reading),
  })
  add(db.readingOrders, { order_id: order.id, reading_id: reading.id })
  return order
}

/** A paid course is available at once, so its order needs no delivery. */
export function handOver(db: Db, order: Order) {
  if (db.readingOrders.some(({ order_id }) => order_id === order.id))
    Object.assign(order, { order_status: 3, consign_time: now(), sign_time: now() })
}
