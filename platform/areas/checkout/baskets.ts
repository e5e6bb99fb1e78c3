import dayjs from 'dayjs'
import { type ItemType, itemTypes, type LinePrice, linePrice, money, toCents } from '../../amounts'
import { findOrRefuse, fromJson, refuse, text } from '../../core'
import type { Db } from '../../db'
import { checkDeals, type Deal, dealFor } from '../campaigns/buying'
import type { CartItem } from '../cart/samples'
import { holdsCard } from '../members/rules'
import type { Member } from '../members/samples'
import type { Preset } from '../presets/samples'
import { isOnSale } from '../products/record'
import type { Product, Sku } from '../products/samples'
import type { Merchant } from '../shops/samples'

/**
 * One shop's part of the checkout, as the app sends it. The order request adds the buyer's choices.
 */
// biome-ignore lint/suspicious/noExplicitAny: each field is checked where it is read
export type Item = Record<string, any> & { type: ItemType }

export interface BasketLine {
  product: Product
  sku: Sku
  num: number
  price: LinePrice
  /** "YYYY-MM-DD" and the time part, for a service that is booked */
  day: string
  ampm: string
  /** spare tables */
  tables: number
  gift: boolean
  deal: Deal
  cartItem?: CartItem
  // biome-ignore lint/suspicious/noExplicitAny: the trip as the app measured it
  trip: Record<string, any>
}

/** One shop's part of a checkout, which becomes an order. */
export interface Basket {
  item: Item
  merchant: Merchant
  preset?: Preset
  /** gifts come last */
  lines: BasketLine[]
}

/** The request holds a list with one entry for each shop, or a single item. */
export function readItems(sent: unknown): Item[] {
  const value = fromJson(sent)
  const items = (Array.isArray(value) ? value : [value]).map((entry) => entry?.item ?? entry)
  if (!items.length || items.some((item) => typeof item !== 'object' || !item))
    refuse('订单数据有误，请重新选择商品')
  if (items.some((item) => !itemTypes.includes(item.type))) refuse('暂不支持这种下单方式')
  return items
}

function count(value: unknown): number {
  const number = Number(text(value))
  return Number.isInteger(number) ? number : refuse('请填写正确的数量')
}

interface Wish {
  // biome-ignore lint/suspicious/noExplicitAny: what the app sends is checked where it is read
  fields: Record<string, any>
  cartItem?: CartItem
  /** the price that the buyer was shown */
  seen?: unknown
}

/** Reads an item's `data`: one SKU, the ids of cart lines, or the SKUs of a package. */
function wishes(db: Db, member: Member, { type, data }: Item): Wish[] {
  if (type !== 'cart' && type !== 'combination') return [{ fields: fromJson(data) ?? {} }]
  const ids = [...new Set(String(data).split(','))]
  if (type === 'combination') return ids.map((sku_id) => ({ fields: { sku_id, num: 1 } }))
  const mine = db.cartItems.filter((each) => each.member_id === member.id)
  return ids.map((id) => {
    const cartItem = findOrRefuse(mine, id, '购物车已更新，请返回购物车重新结算')
    return { fields: cartItem, cartItem }
  })
}

/** The price shown to the buyer. The app sends it back, so that a changed price is noticed. */
export const seenPrice = ({ money: cost, point }: LinePrice) => `${money(cost)}+${point}`

/**
 * If staff have labelled the agreed sum as a deposit, the rest of the price is due later. Otherwise
 * the agreed sum is the whole price.
 */
export function presetPrice<Price extends Pick<LinePrice, 'money' | 'rest'>>(
  price: Price,
  { real_money, money_remark }: Preset,
): Price {
  const agreed = toCents(real_money)
  const isDeposit = /[定订]金/.test(money_remark)
  const rest = isDeposit ? Math.max(0, price.money + price.rest - agreed) : 0
  return { ...price, money: agreed, rest }
}

function lineOf(
  db: Db,
  member: Member,
  item: Item,
  { fields: wish, cartItem, seen }: Wish,
  preset?: Preset,
): BasketLine {
  const skuId = text(wish.sku_id)
  const product = db.products.find((each) => each.sku.some((sku) => String(sku.id) === skuId))
  if (!product) refuse('商品不存在或已下架', 404)
  const sku = findOrRefuse(product.sku, skuId)
  const { name } = product
  if (!isOnSale(db, product) || !sku.status) refuse(`“${name}”已下架`, 409)
  if (product.is_close_price) refuse(`“${name}”请联系商家询价`)

  const num = preset?.num ?? count(wish.num)
  if (num < 1) refuse('请选择购买数量')
  if (product.max_buy && num > product.max_buy) refuse(`“${name}”每单限购${product.max_buy}件`)
  if (sku.stock < num) refuse(sku.stock > 0 ? `“${name}”库存不足` : `“${name}”已售罄`, 409)

  const day = dayjs(text(wish.plan))
  const ampm = text(wish.ampm)
  if (product.is_plan && !(day.isValid() && ampm)) refuse(`请为“${name}”选择日期和时段`)
  if (product.is_location_required && !member.location) refuse('请输入举办地点')

  const tables = product.is_table ? count(wish.table) : 0
  if (tables < 0 || tables * product.table_rate > num) refuse(`“${name}”的备桌数过多`)

  const offer = db.plusBuys
    .find((each) => each.id === cartItem?.plus_buy_id)
    ?.products.find((each) => each.product_id === product.id)
  const deal = dealFor(db, member, item, { product, sku, num, cartItem })
  const priceOf = (full: boolean): LinePrice => {
    const terms = { type: item.type, num, tables, card: holdsCard(member), addOn: offer?.price }
    const price = linePrice(product, sku, { ...terms, ...deal, full })
    return preset ? presetPrice(price, preset) : price
  }
  // Compare with the deposit of a presale, even if the buyer then pays in full: the preview showed
  // that.
  if (seen !== undefined && seen !== seenPrice(priceOf(false)))
    refuse(`“${name}”的价格已变动，请返回重新下单`, 409)
  return {
    product,
    sku,
    num,
    price: priceOf(text(item.is_full_payment) === '1'),
    day: product.is_plan ? day.format('YYYY-MM-DD') : '',
    ampm: product.is_plan ? ampm : '',
    tables,
    gift: false,
    deal,
    cartItem,
    trip: wish.fleet_info ?? {},
  }
}

/** Finds a preset order by its code. It can be used only once, and not after its date. */
function presetOf(db: Db, code: string): Preset | undefined {
  if (!code) return
  const preset = db.presets.find((each) => each.code === code) ?? refuse('预设订单不存在', 404)
  if (preset.order_id) refuse('该预设订单已使用')
  if (isPast(preset)) refuse('该预设订单已过期')
  return preset
}
export const isPast = (preset: Preset) =>
  !!preset.date && dayjs(preset.date).isBefore(dayjs().startOf('day'))

/**
 * `mode` comes from the checkout page's link: "ps**" and a preset order's code, or "quick" for a
 * prize.
 */
export function fillBaskets(db: Db, member: Member, items: Item[], mode = ''): Basket[] {
  const baskets = items.map((item, at) => {
    const code = mode.startsWith('ps**') ? mode.slice(4) : text(item.options?.presetting)
    if (mode === 'quick') item.options = { ...item.options, is_prize: 1 }
    const preset = at ? undefined : presetOf(db, code)
    // Read the agreed products from the stored preset, because the customer could have edited the
    // link.
    const wished = wishes(db, member, preset ? readItems(preset.params)[0] : item)
    const lines = wished.map((wish, line) => {
      const seen = item.options?.prices?.[line]
      return lineOf(db, member, item, { ...wish, seen }, line ? undefined : preset)
    })
    const merchantIds = new Set(lines.map((line) => line.product.merchant_id))
    if (merchantIds.size > 1) refuse('不同商家的商品请分开下单')
    const merchant = findOrRefuse(db.merchants, lines[0].product.merchant_id, '店铺不存在')
    if (preset && preset.sku_id !== lines[0].sku.id) refuse('预设订单与商品不符')
    if (lines.every((line) => line.cartItem?.plus_buy_id)) refuse('换购商品需要与其他商品一起购买')
    return { item, merchant, preset, lines }
  })
  checkDeals(baskets)
  return baskets
}

/** The free gifts that come with the basket's products. */
export function giftsFor(db: Db, { lines }: Basket) {
  const offers = db.giftOffers.filter((offer) =>
    lines.some((line) => line.product.id === offer.product_id),
  )
  const nothing: LinePrice = { list: 0, unit: 0, original: 0, money: 0, rest: 0, point: 0 }
  const gifts = offers
    .flatMap((offer) => offer.gifts)
    .flatMap((id) => {
      const product = db.products.find((each) => each.id === id)
      const sku = product?.sku.find((each) => each.status && each.stock > 0)
      if (!product?.product_status || !sku) return []
      const line: BasketLine = {
        product,
        sku,
        num: 1,
        price: nothing,
        day: '',
        ampm: '',
        tables: 0,
        gift: true,
        deal: {},
        trip: {},
      }
      return [line]
    })
  return { gifts, max: gifts.length && offers.reduce((sum, offer) => sum + offer.max, 0) }
}

const sum = (lines: BasketLine[], field: 'original' | 'money' | 'rest' | 'point') =>
  lines.reduce((all, { price }) => all + price[field], 0)

/** The price of the goods, before the coupon, points and delivery that the buyer chooses. */
export const goodsMoney = (basket: Basket) => ({
  original: sum(basket.lines, 'original'),
  goods: sum(basket.lines, 'money'),
  rest: sum(basket.lines, 'rest'),
  point: sum(basket.lines, 'point'),
})
