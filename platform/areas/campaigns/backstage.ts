import { money } from '../../amounts'
import type { Action, View } from '../../area'
import { findOrRefuse, now } from '../../core'
import type { Db } from '../../db'
import { fillBaskets } from '../checkout/baskets'
import { placeOrders } from '../checkout/placing'
import { deliveryOf } from '../delivery/rules'
import { receiveMoney } from '../orders/rules'
import { cut, priceReached } from './bargains'

const memberOf = (db: Db, id: unknown) => findOrRefuse(db.members, id, '会员不存在')
const groupOf = (db: Db, id: unknown) => findOrRefuse(db.groups, id, '拼团不存在')

/** A friend joins the group with the leader's choice, for pickup at the shop, and pays. */
export function friendJoins(db: Db, groupId: unknown, memberId: unknown) {
  const friend = memberOf(db, memberId)
  const { id, places } = groupOf(db, groupId)
  const item = {
    type: 'wholesale',
    wholesale_id: id,
    data: { sku_id: places[0].sku_id, num: 1 },
  } as const
  const [point] = deliveryOf(db, fillBaskets(db, friend, [item])[0]).pickup
  const [order] = placeOrders(db, friend, { ...item, shipping_type: 2, pickup_id: point?.id })
  receiveMoney(db, order, { payer_id: friend.id, balance: 0, outside: order.pay }, '微信支付')
}

export const actions: Action[] = [
  {
    title: '好友参团并付款',
    fields: { group: '拼团编号', member: '会员编号' },
    run: (db, { group, member }) => friendJoins(db, group, member),
  },
  {
    title: '拼团到期',
    fields: { group: '拼团编号' },
    run: (db, { group }) => Object.assign(groupOf(db, group), { end_time: now() }),
  },
  {
    title: '好友砍一刀',
    fields: { bargain: '砍价编号', member: '会员编号' },
    run: (db, { bargain, member }) =>
      cut(db, findOrRefuse(db.bargains, bargain, '砍价不存在'), memberOf(db, member)),
  },
]

export const views: View[] = [
  {
    title: '进行中的拼团',
    heads: ['编号', '商品', '成员'],
    rows: (db) =>
      db.groups
        .filter(({ state }) => state === 1)
        .map(({ id, product_id, places }) => [
          id,
          findOrRefuse(db.products, product_id).name,
          places.map(({ member_id }) => member_id).join('、'),
        ]),
  },
  {
    title: '砍价',
    heads: ['编号', '发起人', '现价'],
    rows: (db) => db.bargains.map((each) => [each.id, each.member_id, money(priceReached(each))]),
  },
]
