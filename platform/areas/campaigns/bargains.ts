import { randomInt } from 'node:crypto'
import type { BargainView } from '../../../src/features/campaign/types'
import { money, toCents } from '../../amounts'
import { add, DAY, findOrRefuse, now, refuse } from '../../core'
import type { Db } from '../../db'
import { notify } from '../members/rules'
import type { Member } from '../members/samples'
import type { Order } from '../orders/samples'
import { isOnSale } from '../products/record'
import type { Sku } from '../products/samples'
import { findCampaign, openCampaign, salePrice } from './rules'
import type { Bargain } from './samples'

/** How long friends may lower the price, and how long the owner may buy. */
const bargainTime = DAY

export const priceReached = ({ price, cuts }: Bargain) =>
  cuts.reduce((left, cut) => left - cut.money, price)
const surplus = (bargain: Bargain) => priceReached(bargain) - bargain.min

/** 1 running; 2 at the lowest price, or ordered; 3 closed. */
const stateOf = (bargain: Bargain) =>
  bargain.is_closed ? 3 : bargain.order_id || !surplus(bargain) ? 2 : 1

const isUnused = (bargain: Bargain) => !bargain.is_closed && !bargain.order_id

function tell(db: Db, bargain: Bargain, target_type: string, title: string, content: string) {
  notify(db, bargain.member_id, { title, content, target_type, target_id: bargain.id })
}

export function startBargain(db: Db, member: Member, productId: unknown, skuId: unknown) {
  const product = findOrRefuse(db.products, productId, '商品不存在或已删除')
  const sku = findOrRefuse(product.sku, skuId, '请选择规格')
  if (!isOnSale(db, product) || !sku.status) refuse('该商品已下架')
  const campaign = openCampaign(findCampaign(db, product, 'bargain'))
  return add(db.bargains, {
    campaign_id: campaign.id,
    member_id: member.id,
    product_id: product.id,
    sku_id: sku.id,
    price: toCents(sku.price),
    min: salePrice(campaign, product, sku),
    cuts: [],
    end_time: Math.min(now() + bargainTime, campaign.end_time),
    order_id: 0,
    is_closed: false,
  })
}

/**
 * Each friend lowers the price by 50 to 150 per cent of an equal share. The last one takes the
 * rest.
 */
export function cut(db: Db, bargain: Bargain, friend: Member): number {
  if (stateOf(bargain) !== 1) refuse('该砍价已结束', 409)
  if (friend.id === bargain.member_id) refuse('不能帮自己砍价，快喊好友来吧')
  if (bargain.cuts.some(({ member_id }) => member_id === friend.id)) refuse('您已经帮忙砍过了', 409)
  const friends = findOrRefuse(db.campaigns, bargain.campaign_id).num - bargain.cuts.length
  const left = surplus(bargain)
  const off = friends > 1 ? Math.ceil(((left / friends) * randomInt(50, 150)) / 100) : left
  bargain.cuts.push({ member_id: friend.id, money: off })
  const content = `${friend.nickname}帮您砍掉了${money(off)}元。`
  tell(db, bargain, 'order_bargain_friend_join', '好友帮您砍了一刀', content)
  return off
}

/** The member's own bargain on this SKU. Refuses if it can no longer be bought. */
export function bargainToBuy(db: Db, member: Member, id: unknown, sku: Sku, num: number) {
  const mine = db.bargains.filter((each) => each.member_id === member.id)
  const bargain = findOrRefuse(mine, id, '砍价不存在')
  if (bargain.sku_id !== sku.id || num !== 1) refuse('砍价与商品不符')
  if (!isUnused(bargain)) refuse(bargain.order_id ? '该砍价已下单' : '该砍价已结束', 409)
  return bargain
}

/** When an order closes unpaid, its bargain can be ordered again. */
export function releaseBargain(db: Db, order: Order) {
  for (const bargain of db.bargains) if (bargain.order_id === order.id) bargain.order_id = 0
}

export function closeBargains(db: Db) {
  for (const bargain of db.bargains) {
    if (!isUnused(bargain) || bargain.end_time > now()) continue
    bargain.is_closed = true
    tell(db, bargain, 'order_bargain_close', '砍价已结束', '活动时间已过，可以重新发起砍价。')
  }
}

export function bargainView(db: Db, bargain: Bargain, viewer: Member | null) {
  const product = findOrRefuse(db.products, bargain.product_id)
  const sku = product.sku.find(({ id }) => id === bargain.sku_id)
  return {
    id: bargain.id,
    state: String(stateOf(bargain)),
    baseMember: { nickname: findOrRefuse(db.members, bargain.member_id).nickname },
    product_id: product.id,
    merchant_id: product.merchant_id,
    end_time: bargain.end_time,
    bargain_money: money(bargain.price - bargain.min),
    surplus_money: money(surplus(bargain)),
    min_money: money(bargain.min),
    buy_status: viewer?.id === bargain.member_id && isUnused(bargain) ? 1 : 0,
    sku: {
      id: bargain.sku_id,
      name: sku?.name,
      picture: sku?.picture,
      price: money(bargain.price),
      baseProduct: { name: product.name, picture: product.picture },
    },
    partake: bargain.cuts.map((each) => {
      const { nickname, head_portrait } = findOrRefuse(db.members, each.member_id)
      return {
        bargain_money: money(each.money),
        partake: { member_nickname: nickname, member_head_portrait: head_portrait },
      }
    }),
  } satisfies BargainView
}
