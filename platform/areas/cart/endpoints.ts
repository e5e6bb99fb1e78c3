/*
 * Keeps members' carts: adding, listing, changing and deleting lines, and listing the add-on
 * offers of the shops in a cart. A line stores ids and a quantity but no price, so prices and
 * availability are worked out from the current products and campaigns whenever the cart is read.
 * `checkLine` guards the changes to quantity or SKU before anything is written, while `whyLost`
 * explains why a stored line can no longer be bought. Add-ons and campaign offers have lines of
 * their own, told apart by `sameOffer`.
 */
import * as shop from '../../../src/api/shop'
import type { CartLine } from '../../../src/features/cart/lines'
import { linePrice, money, yuanText } from '../../amounts'
import { type AtLeast, add, findOrRefuse, type Module, now, refuse, remove, text } from '../../core'
import type { Db } from '../../db'
import { readIds } from '../../fields'
import { namedSale, salePrice, whyClosed } from '../campaigns/rules'
import { holdsCard } from '../members/rules'
import type { Member } from '../members/samples'
import { isOnSale, lowestPrice } from '../products/record'
import type { Product, Sku } from '../products/samples'
import type { CartItem } from './samples'

/**
 * Returns a new array, so callers can reverse it, or remove items from the table while looping
 * over it.
 */
const cartOf = (db: Db, member: Member) =>
  db.cartItems.filter((item) => item.member_id === member.id)

/**
 * Either part can be undefined, since a line may outlive its product or SKU.
 */
const parts = (db: Db, item: Pick<CartItem, 'product_id' | 'sku_id'>) => {
  const product = db.products.find((each) => each.id === item.product_id)
  return { product, sku: product?.sku.find((each) => each.id === item.sku_id) }
}

/**
 * Undefined for an ordinary line, and also once the offer is gone or no longer includes the
 * product.
 */
const addOnOf = (db: Db, item: CartItem) =>
  db.plusBuys
    .find((offer) => offer.id === item.plus_buy_id)
    ?.products.find((each) => each.product_id === item.product_id)

/**
 * Finds a campaign whatever its times or stock; `whyLost` leaves that judgement to `whyClosed`.
 */
const saleOf = (db: Db, item: CartItem) => db.campaigns.find(({ id }) => id === item.campaign_id)

type Offered = Pick<CartItem, 'plus_buy_id' | 'campaign_id'>
/** The same SKU at different prices is kept in separate lines. */
const sameOffer = (a: Offered, b: Offered) =>
  a.plus_buy_id === b.plus_buy_id && a.campaign_id === b.campaign_id

/** Why a product can only be bought directly: a line of the cart holds no day and no trip. */
function whyDirect({ is_plan, is_fleet }: Product): string {
  if (is_fleet) return '租车需选择行程，请直接购买'
  return is_plan ? '该商品需选择日期和时段，请直接购买' : ''
}

/** Why a line can no longer be bought, or an empty string if it can. */
function whyLost(db: Db, item: CartItem): string {
  // The first reason found wins, so the product is tested before its SKU, and the SKU before the
  // offer.
  const { product, sku } = parts(db, item)
  if (!product || !isOnSale(db, product)) return '商品已下架'
  if (!sku?.status) return '所选规格已失效'
  if (whyDirect(product)) return whyDirect(product)
  if (sku.stock < 1) return '已售罄'
  if (item.campaign_id) return whyClosed(saleOf(db, item))
  if (!item.plus_buy_id) return ''
  if (!addOnOf(db, item)) return '换购活动已结束'
  // An add-on needs a line from the same shop that is not an add-on and can itself be bought. The
  // recursion stops after one step, because lines without `plus_buy_id` return before they reach
  // this search.
  const bought = db.cartItems.some(
    (other) =>
      other.member_id === item.member_id &&
      other.merchant_id === item.merchant_id &&
      !other.plus_buy_id &&
      !whyLost(db, other),
  )
  return bought ? '' : '需与店内其他商品一起购买'
}

function lineRecord(db: Db, member: Member, item: CartItem) {
  const { product, sku } = parts(db, item)
  const remark = whyLost(db, item)
  const campaign = saleOf(db, item)
  // The price is asked for one piece. A sale scales all SKUs alike: at 58 yuan for a product whose
  // lowest price is 100, a SKU of 120 yuan costs 12000 * 58 / 100 = 6960 cents.
  const terms = {
    type: 'cart',
    num: 1,
    card: holdsCard(member),
    addOn: addOnOf(db, item)?.price,
    sale: campaign && product && sku && salePrice(campaign, product, sku),
  } as const
  // The fallbacks let a line whose product or SKU is gone still appear among the unavailable ones,
  // where the member can delete it.
  return {
    id: item.id,
    merchant_id: item.merchant_id,
    product: { id: item.product_id },
    product_name: product?.name ?? '商品已删除',
    product_img: sku?.picture ?? product?.picture ?? '',
    sku_id: item.sku_id,
    sku_name: sku?.name ?? '',
    // the price that this member pays at the checkout
    sku: {
      price: money(product && sku ? linePrice(product, sku, terms).unit : 0),
      stock: sku?.stock ?? 0,
    },
    number: item.num,
    max_buy: product?.max_buy ?? 0,
    plus_buy_id: item.plus_buy_id,
    status: remark ? 0 : 1,
    remark,
  } satisfies AtLeast<CartLine>
}

/** A member's cart: the available lines grouped by shop, and the unavailable ones. */
function cartRecord(db: Db, member: Member) {
  const lines = cartOf(db, member)
    .reverse()
    .map((item) => lineRecord(db, member, item))
  const valid = lines.filter((line) => line.status)
  // Shops appear in the order of their first available line. Within a shop, `Math.sign` reduces
  // the offer ids to 0 or 1, and the sort is stable, so add-ons sink to the end and the other
  // lines keep their order.
  return {
    carts: [...new Set(valid.map((line) => line.merchant_id))].map((id) => {
      const { title, cover } = findOrRefuse(db.merchants, id)
      // List add-ons below the products that they are bought with.
      const items = valid
        .filter((line) => line.merchant_id === id)
        .sort((a, b) => Math.sign(a.plus_buy_id) - Math.sign(b.plus_buy_id))
      return { merchant: { id, title, cover }, status: 1, items }
    }),
    lose_efficacy: lines.filter((line) => !line.status),
  }
}

/**
 * Refuses a product or quantity that cannot be in a cart. `others` is the quantity in other lines.
 */
function checkLine(db: Db, product: Product, sku: Sku, num: number, others = 0) {
  if (!isOnSale(db, product) || !sku.status) refuse('该商品已下架')
  if (product.is_close_price) refuse('该商品请联系商家询价')
  if (whyDirect(product)) refuse(whyDirect(product))
  if (product.presell_price) refuse('预售商品请直接购买')
  if ([2, 4].includes(product.point_exchange_type)) refuse('积分商品请直接兑换')
  // Must come before the comparisons below: a quantity that is not a number becomes NaN, for which
  // they are all false.
  if (!Number.isInteger(num) || num < 1) refuse('请填写正确的数量')
  if (sku.stock < num)
    refuse(sku.stock > 0 ? `库存不足，仅剩${sku.stock}${product.unit}` : '已售罄')
  // The limit covers all SKUs of the product together, and 0 means no limit. With a limit of 5 and
  // 3 pieces in other lines, asking for 3 is refused because 6 exceeds 5.
  if (product.max_buy && num + others > product.max_buy)
    refuse(`每单限购${product.max_buy}${product.unit}`)
}

function findSku(db: Db, id: unknown) {
  // The request names just a SKU, so its product is found by searching the SKUs of all products.
  const product = db.products.find((each) => each.sku.some((sku) => String(sku.id) === text(id)))
  if (!product) refuse('商品不存在或已删除', 404)
  return { product, sku: findOrRefuse(product.sku, id) }
}

export const cartModule: Module = ({ db, get, post }) => {
  /** The quantity of a product in the member's other lines. */
  const others = (member: Member, product: Product, but?: CartItem) =>
    cartOf(db, member)
      .filter((item) => item.product_id === product.id && item !== but)
      .reduce((sum, item) => sum + item.num, 0)

  post(shop.cartItemCreate, (call) => {
    const me = call.me()
    const { product, sku } = findSku(db, call.body.sku_id)
    const plus_buy_id = Number(call.body.plus_buy_id) || 0
    // An add-on takes precedence: a campaign sent along with it is ignored. Otherwise a named sale
    // must be open, or the request is refused here.
    const campaign_id = plus_buy_id ? undefined : namedSale(db, product, call.body)?.id
    const line = cartOf(db, me).find(
      (item) => item.sku_id === sku.id && sameOffer(item, { plus_buy_id, campaign_id }),
    )
    // Adding again raises the quantity of the matching line; a missing `num` counts as 1. The line
    // is left out of `others` because its pieces are already in this total.
    const num = (line?.num ?? 0) + Number(call.body.num ?? 1)
    checkLine(db, product, sku, num, others(me, product, line))
    // A draft that `whyLost` can judge like a stored line. It enters the table only after the
    // checks, and not at all if a matching line exists.
    const wish: CartItem = {
      id: 0,
      member_id: me.id,
      merchant_id: product.merchant_id,
      product_id: product.id,
      sku_id: sku.id,
      num,
      plus_buy_id,
      campaign_id,
      create_at: now(),
    }
    if (plus_buy_id) {
      if (num > 1) refuse('换购商品每单限购一件')
      const why = whyLost(db, wish)
      if (why) refuse(why)
    }
    if (line) line.num = num
    return { id: line?.id ?? add(db.cartItems, wish).id }
  })

  get(shop.cartItemCount, ({ viewer }) => (viewer ? cartOf(db, viewer).length : 0))
  get(shop.cartItemList, (call) => cartRecord(db, call.me()))

  post(shop.cartItemUpdateNum, (call) => {
    const me = call.me()
    const line = findOrRefuse(cartOf(db, me), call.body.id)
    const { product, sku } = findSku(db, line.sku_id)
    // The number sent replaces the line's quantity, unlike in creation, where it is added.
    const num = Number(call.body.num)
    if (line.plus_buy_id && num !== 1) refuse('换购商品每单限购一件')
    checkLine(db, product, sku, num, others(me, product, line))
    line.num = num
  })

  post(shop.cartItemUpdateSku, (call) => {
    const me = call.me()
    const line = findOrRefuse(cartOf(db, me), call.body.id)
    const { product, sku } = findSku(db, call.body.sku_id)
    if (product.id !== line.product_id) refuse('请选择同一商品的规格')
    // After the change, this line could duplicate another one with the same SKU and offer, so the
    // two are merged.
    const twin = cartOf(db, me).find(
      (item) => item !== line && item.sku_id === sku.id && sameOffer(item, line),
    )
    const num = line.num + (twin?.num ?? 0)
    // The twin's pieces are already in `num`, so they are taken out of `others`. With 2 here, 3 in
    // the twin and 1 of another SKU, `num` is 5 and `others` is 4 - 3 = 1, which makes 6 in total.
    checkLine(db, product, sku, num, others(me, product, line) - (twin?.num ?? 0))
    Object.assign(line, { sku_id: sku.id, num })
    // Removed after the check, so a refusal leaves both lines as they were.
    if (twin) remove(db.cartItems, twin)
  })

  post(shop.cartItemDel, (call) => {
    const ids = readIds(call.body.ids)
    // Looping over the member's own lines means that ids from other carts have no effect.
    for (const item of cartOf(db, call.me())) {
      if (ids.includes(String(item.id))) remove(db.cartItems, item)
    }
  })
  post(shop.cartItemClear, (call) => {
    // With `lose_status` 1 just the unavailable lines go; with any other value the member's whole
    // cart is emptied.
    const onlyLost = Number(call.body.lose_status) === 1
    const lines = cartOf(db, call.me()).filter((item) => !onlyLost || whyLost(db, item))
    for (const item of lines) remove(db.cartItems, item)
  })

  // The add-on offers of the shops in the member's cart.
  get(shop.plusBuyIndex, (call) => {
    // A shop's offers are listed as soon as one of its products is in the cart, even if that line
    // is unavailable.
    const mine = cartOf(db, call.me())
    return db.plusBuys
      .filter((offer) => mine.some((item) => item.merchant_id === offer.merchant_id))
      .map((offer) => ({
        id: offer.id,
        merchant_id: offer.merchant_id,
        name: offer.name,
        select_num: mine.filter((item) => item.plus_buy_id === offer.id).length,
        productBuy: offer.products.flatMap(({ product_id, price }) => {
          const product = db.products.find((each) => each.id === product_id)
          // The empty array makes `flatMap` drop a product that is not on sale, while its offer
          // stays in the list.
          if (!product || !isOnSale(db, product)) return []
          const { id, name, picture } = product
          return {
            id,
            name,
            picture,
            plus_buy_discount: yuanText(price),
            price: yuanText(lowestPrice(product)),
          }
        }),
      }))
  })
}
