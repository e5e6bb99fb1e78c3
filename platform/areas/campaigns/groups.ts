import type { GroupOrder, GroupRow, GroupView } from '../../../src/features/campaign/types'
import { money, yuanText } from '../../amounts'
import { add, DAY, findOrRefuse, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import { notify } from '../members/rules'
import type { Member } from '../members/samples'
import { closeOrder, refundLine } from '../orders/rules'
import type { Order } from '../orders/samples'
import { productRecord } from '../products/record'
import type { Product } from '../products/samples'
import type { Campaign, Group, Place } from './samples'

/** How long a group waits to fill up. */
const groupTime = DAY

const held = (group: Group) => group.places.filter(({ state }) => state !== 'closed')
const paid = (group: Group) => group.places.filter(({ state }) => state === 'paid')

/** A group exists for others once its leader has paid. */
export const hasBegun = (group: Group) => group.places[0].state !== 'unpaid'

export const groupOf = (db: Db, order: Order) =>
  db.groups.find(({ places }) => places.some(({ order_id }) => order_id === order.id))

function tell(db: Db, group: Group, places: Place[], what: string, title: string, more = '') {
  const { name } = findOrRefuse(db.products, group.product_id)
  const notice = { title, content: `“${name}”${more}`, target_id: group.id }
  for (const { member_id } of places)
    notify(db, member_id, { ...notice, target_type: `order_wholesale_${what}` })
}

/** The group that the member wants to join, or undefined to open a new one. */
export function groupToJoin(db: Db, member: Member, product: Product, id: unknown) {
  if (!text(id)) return undefined
  const group = findOrRefuse(db.groups, id, '拼团不存在')
  if (group.product_id !== product.id) refuse('拼团与商品不符')
  if (group.state === 3) refuse('该拼团已结束', 409)
  if (held(group).some(({ member_id }) => member_id === member.id)) refuse('您已在该团中', 409)
  if (!hasBegun(group)) refuse('团长还未付款，请稍后再试', 409)
  if (group.state === 2 || held(group).length >= group.total_number) refuse('该团已满员', 409)
  return group
}

/** Reserves a place in a group until the order is paid or closed. */
export function takePlace(db: Db, order: Order, campaign: Campaign, joined?: Group) {
  const { member_id } = order
  const group =
    joined ??
    add(db.groups, {
      campaign_id: campaign.id,
      product_id: campaign.product_id,
      member_id,
      total_number: campaign.num,
      state: 1,
      // Nobody can join once the campaign is over.
      end_time: Math.min(now() + groupTime, campaign.end_time),
      places: [],
    })
  const [{ sku_id, num, money }] = order.lines
  group.places.push({ member_id, order_id: order.id, sku_id, num, money, state: 'unpaid' })
}

function placeOf(db: Db, order: Order) {
  const group = groupOf(db, order)
  const place = group?.places.find(({ order_id }) => order_id === order.id)
  return group && place ? ([group, place] as const) : []
}

export function payPlace(db: Db, order: Order) {
  const [group, place] = placeOf(db, order)
  if (!group || place?.state !== 'unpaid') return
  place.state = 'paid'
  const missing = group.total_number - paid(group).length
  if (missing <= 0) {
    group.state = 2
    tell(db, group, paid(group), 'accomplish', '拼团成功', '已满员，商家将尽快发货。')
  } else if (place === group.places[0])
    tell(db, group, [place], 'open', '开团成功', `还差${missing}人，快邀请好友参团吧。`)
  else tell(db, group, paid(group), 'join', '有新成员参团', `还差${missing}人。`)
}

export function leavePlace(db: Db, order: Order) {
  const [group, place] = placeOf(db, order)
  if (!group || !place) return
  place.state = 'closed'
  if (group.state === 1 && !held(group).length) group.state = 3
}

/** Closes groups that did not fill up in time, and refunds their members. */
export function closeGroups(db: Db) {
  for (const group of db.groups) {
    if (group.state !== 1 || group.end_time > now()) continue
    group.state = 3
    tell(db, group, paid(group), 'close', '拼团未成功', '未能在规定时间内满员，款项将原路退回。')
    for (const place of held(group)) {
      const order = db.orders.find(({ id }) => id === place.order_id)
      if (!order) place.state = 'closed'
      else if (place.state === 'unpaid') closeOrder(db, order)
      else refundLine(db, order, order.lines[0])
    }
  }
}

export function groupRow(db: Db, group: Group) {
  const leader = findOrRefuse(db.members, group.member_id)
  const product = findOrRefuse(db.products, group.product_id)
  const sku = product.sku.find(({ id }) => id === group.places[0].sku_id)
  return {
    id: group.id,
    state: String(group.state),
    member_nickname: leader.nickname,
    member_head_portrait: leader.head_portrait,
    product_id: product.id,
    product_picture: product.picture,
    product_name: product.name,
    price: yuanText(sku?.wholesale_price ?? 0),
    end_time: group.end_time,
    total_number: group.total_number,
    number: paid(group).length,
  } satisfies GroupRow
}

export function groupView(db: Db, group: Group, viewer: Member | null) {
  const product = findOrRefuse(db.products, group.product_id)
  const sku = product.sku.find(({ id }) => id === group.places[0].sku_id)
  return {
    ...groupRow(db, group),
    members: group.places.map(({ member_id, state }, at) => ({
      id: at + 1,
      member_id,
      member: { head_portrait: findOrRefuse(db.members, member_id).head_portrait },
      pay_status: state === 'paid' ? 1 : 0,
      order_status: { unpaid: 0, paid: 1, closed: -4 }[state],
    })),
    product: { ...productRecord(db, product, viewer), sku_id: sku?.id, sku_name: sku?.name },
  } satisfies GroupView
}

export function groupOrder(db: Db, group: Group, place: Place) {
  const product = findOrRefuse(db.products, group.product_id)
  return {
    ...groupRow(db, group),
    sku_name: product.sku.find(({ id }) => id === place.sku_id)?.name,
    point_exchange_type: product.point_exchange_type,
    product_money: money(place.money),
    point: product.point_exchange * place.num,
    num: place.num,
  } satisfies GroupOrder
}
