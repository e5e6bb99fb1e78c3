/*
 * Turns stored products into the records that lists and product pages receive, and searches the
 * catalogue. `productRow` builds the short form and `productRecord` extends it, so both show the
 * same price and stock. Price, stock and the preselected SKU all come from `offered`, which leaves
 * out withdrawn SKUs. Stored prices are in yuan, while discounts are worked out in cents.
 * `findProducts` returns the stored objects themselves, so changing a result changes the database.
 */
import type { Product as ProductRecord, ProductRow } from '../../../src/features/product/types'
import { couponDiscount, memberPrice, money, toCents, yuanText } from '../../amounts'
import { type AtLeast, mentions, now, text } from '../../core'
import type { Db } from '../../db'
import { readIds } from '../../fields'
import { bookingsOn, isFree, slotsOf } from '../books/slots'
import { isListed, typeRecord } from '../coupons/rules'
import { evaluateStat } from '../evaluates/record'
import { holdsCard } from '../members/rules'
import type { Member } from '../members/samples'
import { inArea, likes } from '../shops/record'
import type { Merchant } from '../shops/samples'
import type { Product, ProductCate } from './samples'

/** The SKUs that can be bought, cheapest first. */
const offered = (product: Product) =>
  product.sku.filter((sku) => sku.status).sort((a, b) => a.price - b.price)

/**
 * SKUs at 500 and 800 with a withdrawn one at 300 give 500. A product with no SKU on offer gives
 * 0, which therefore does not mean free.
 */
export const lowestPrice = (product: Product) => offered(product)[0]?.price ?? 0
export const stockOf = (product: Product) =>
  offered(product).reduce((sum, sku) => sum + sku.stock, 0)

/** The SKU that is selected when a product page opens. */
const firstChoice = (product: Product) =>
  offered(product).find((sku) => sku.stock > 0) ?? offered(product)[0]

/**
 * The cast hides that `find` may return undefined. Callers that read the merchant's fields
 * directly need a product whose merchant exists; `isOnSale` allows for a missing one.
 */
export const merchantOf = (db: Db, product: Product) =>
  db.merchants.find((merchant) => merchant.id === product.merchant_id) as Merchant

/**
 * Both the product and its shop must be active, so disabling a shop withdraws all its products at
 * once.
 */
export const isOnSale = (db: Db, product: Product) =>
  !!product.product_status && !!merchantOf(db, product)?.status

/** 0 free, 1 with one booking, 2 or more busy or closed */
function busyness(db: Db, product: Product, day: string): number {
  const book = db.books.find((each) => each.id === product.plan_book_id)
  if (!book) return 0
  // Without a free slot the day is 2, however few bookings it has. Otherwise the number of
  // bookings is the mark, so three bookings and a free slot give 3.
  return slotsOf(db, book, day, 0).some(isFree) ? bookingsOn(db, book, day) : 2
}

/** The highest discount in cents on one piece that any member can get with a coupon. */
function couponOff(db: Db, product: Product): number {
  // Coupons are measured against the cheapest SKU, and the best one counts alone: discounts of 500
  // and 2000 cents give 2000. The 0 keeps the result from being -Infinity when there is no coupon.
  const price = toCents(lowestPrice(product))
  return Math.max(
    0,
    ...couponTypesOf(db, product)
      .filter((type) => !type.is_vip_only)
      .map((type) => couponDiscount(type, price)),
  )
}

/**
 * Coupon types of the product's shop that can be claimed by now. Range type 1 covers the whole
 * shop, and other types name their products. Those for VIPs are included for the product page, and
 * `couponOff` removes them.
 */
const couponTypesOf = (db: Db, product: Product) =>
  db.couponTypes.filter(
    (type) =>
      type.merchant_id === product.merchant_id &&
      isListed(type) &&
      type.get_start_time <= now() &&
      (type.range_type === 1 || type.product_ids.includes(product.id)),
  )

/** A product for lists. Its calendar mark is for `day`. */
export function productRow(db: Db, product: Product, day = '') {
  const merchant = merchantOf(db, product)
  const price = lowestPrice(product)
  const off = couponOff(db, product)
  // `more_price_text` is set only when another SKU costs more than the cheapest: 500 and 800 set
  // it, two at 500 do not. A product on sale without stock has `status` 1 but `product_status` 0.
  return {
    id: product.id,
    name: product.name,
    sketch: product.sketch,
    picture: product.picture,
    video_url: product.video_url,
    tags: product.tags,
    merchant_id: product.merchant_id,
    merchant: { id: merchant.id, title: merchant.title },
    address_name: merchant.address_name,
    price: yuanText(price),
    more_price_text: offered(product).some((sku) => sku.price > price) ? '起' : '',
    market_price: yuanText(product.market_price),
    member_discount_price: money(memberPrice(toCents(price), product)),
    coupon_after_money: off ? money(toCents(price) - off) : '0.00',
    coupon_after_label: off ? '券后' : '',
    presell_price: yuanText(product.presell_price),
    presell_time: product.presell_time,
    is_open_presell: product.presell_price ? '1' : '0',
    point_exchange_type: product.point_exchange_type,
    point_exchange: product.point_exchange,
    stock: stockOf(product),
    unit: product.unit,
    sku_name: firstChoice(product)?.name ?? '',
    total_sales: product.total_sales,
    view: product.view,
    is_close_price: product.is_close_price,
    is_plan: String(product.is_plan),
    plan_book_id: product.plan_book_id,
    plan_status_type: { type: day && product.is_plan ? busyness(db, product, day) : 0 },
    /** 0: sold out or withdrawn, so the card is greyed out */
    product_status: isOnSale(db, product) && stockOf(product) > 0 ? 1 : 0,
    status: isOnSale(db, product) ? 1 : 0,
  } satisfies AtLeast<ProductRow>
}

/**
 * A double quote in the address would end the `src` attribute early, so it is percent-encoded.
 */
const asParagraph = (picture: string) =>
  `<p><img src="${picture.replaceAll('"', '%22')}" alt=""></p>`

/** A product for its own page and the option picker. */
export function productRecord(db: Db, product: Product, viewer: Member | null) {
  const merchant = merchantOf(db, product)
  const choice = firstChoice(product)
  // These two are taken out of the spread because the page gets them in another shape, as
  // `marketing` and `memberDiscount`.
  const { ladder, member_discount, ...open } = product
  // Group prices are shown only while the product has a wholesale campaign that has not ended;
  // otherwise each SKU reports 0.
  const hasGroups = db.campaigns.some(
    ({ type, product_id, end_time }) =>
      type === 'wholesale' && product_id === product.id && now() < end_time,
  )
  // The order matters. The row's formatted values, such as `is_plan` as a string, replace the
  // stored ones, and the fields below replace the row's, such as the fuller `merchant`. Moving
  // `open` down would bring the raw values back.
  return {
    ...open,
    ...productRow(db, product),
    ...likes(db, 'product', product.id, viewer),
    merchant: {
      id: merchant.id,
      title: merchant.title,
      cover: merchant.cover,
      address_name: merchant.address_name,
    },
    intro:
      product.intro + (product.add_covers_to_intro ? product.covers.map(asParagraph).join('') : ''),
    phone: merchant.mobile,
    sku: offered(product).map(({ status: _, ...sku }) => ({
      ...sku,
      price: yuanText(sku.price),
      wholesale_price: yuanText(hasGroups ? sku.wholesale_price : 0),
    })),
    sku_id: choice?.id ?? 0,
    is_stock_visible: String(product.is_stock_visible),
    memberDiscount:
      viewer && holdsCard(viewer) && member_discount ? { discount: member_discount } : [],
    memberInfo: memberInfo(viewer),
    marketing: ladder.length ? { ladder: { ...ladder[0], price: yuanText(ladder[0].price) } } : [],
    coupon_platform: 0,
    coupons: couponTypesOf(db, product).map((type) => typeRecord(db, type, viewer)),
    evaluateStat: evaluateStat(db, product.id),
    title: product.name,
    priceinfo: priceTable(product),
  } satisfies AtLeast<ProductRecord>
}

/** Whether the member has a card that lowers prices. */
export const memberInfo = (viewer: Member | null) => ({
  cardUsable: viewer && holdsCard(viewer) ? 1 : 0,
})

function priceTable(product: Product): string {
  const rows = offered(product).map(
    (sku) => `<tr><td>${sku.name || '标准'}</td><td>￥${yuanText(sku.price)}</td></tr>`,
  )
  // An entry whose condition fails is 0 or false and is filtered out below. A `member_discount` of
  // 0 adds no note, while 5 adds the sentence about 5%.
  const notes = [
    product.member_discount && `持会员卡再减${product.member_discount}%。`,
    product.presell_price && `预售定金￥${yuanText(product.presell_price)}，余款在服务前付清。`,
    product.is_fleet &&
      `含${product.distance_limit}公里、${product.hour_limit}小时；超出每${product.distance}公里${yuanText(product.distance_price)}元，每小时${yuanText(product.hour_price)}元。`,
    product.point_exchange_type > 1 && `每${product.unit}可用${product.point_exchange}积分。`,
  ]
  return [
    `<table><tr><th>规格</th><th>价格</th></tr>${rows.join('')}</table>`,
    ...notes.filter(Boolean).map((note) => `<p>${note}</p>`),
  ].join('')
}

/** The ids of a category and all its subcategories. */
export function withBelow(cates: readonly ProductCate[], id: number): number[] {
  // Follows `pid` downwards to any depth. In the sample trees, 202 has the children 203, 204 and
  // 205, so the result is 202, 203, 204, 205. The parents must not form a loop, or the calls would
  // not end.
  return [
    id,
    ...cates.filter((cate) => cate.pid === id).flatMap((cate) => withBelow(cates, cate.id)),
  ]
}

/**
 * Zero and unreadable entries are dropped, so a list of only these counts as no filter.
 */
const ids = (list: unknown) => readIds(list).filter(Number).map(Number)

type Query = Record<string, string>

const flags = ['is_new', 'is_recommend', 'is_hot', 'is_plan'] as const

/** The products on sale that match the query, in the requested order. */
export function findProducts(db: Db, query: Query): Product[] {
  // Each category parameter that holds ids becomes one set with all the subcategories. A product
  // must be in every set, but one match within a set is enough. Parameters without ids are removed
  // first, since an empty set would exclude everything.
  const chosen = [query.cate_id, query.platform_cate_id]
    .filter((list) => ids(list).length)
    .map((list) => new Set(ids(list).flatMap((id) => withBelow(db.productCates, id))))
  const brands = ids(query.brand_id)
  const words = text(query.keyword).split(/\s+/).filter(Boolean)
  const merchantId = Number(query.merchant_id) || 0
  // A missing or zero maximum becomes Infinity, which means no upper limit.
  const [least, most] = [Number(query.min_price) || 0, Number(query.max_price) || Infinity]

  // `filter` makes a new array, so the sorting below leaves the order of `db.products` alone.
  const found = db.products.filter((product) => {
    const merchant = merchantOf(db, product)
    // Each search word may match a different text: one can be in the product's name and another in
    // the shop's title or a tag.
    const texts = [product.name, product.sketch, merchant.title, ...product.tags].join(' ')
    const price = lowestPrice(product)
    return (
      isOnSale(db, product) &&
      // A shop's own page lists all its products, whatever the shopper's area.
      (merchantId ? product.merchant_id === merchantId : inArea(merchant, query)) &&
      chosen.every((set) => set.has(product.cate_id) || set.has(product.platform_cate_id)) &&
      (!brands.length || brands.includes(product.brand_id)) &&
      words.every((word) => mentions(word, texts)) &&
      flags.every((flag) => query[flag] !== '1' || product[flag]) &&
      (query.is_open_member_discount !== '1' || product.member_discount > 0) &&
      price >= least &&
      price <= most
    )
  })

  // Anything other than "asc" sorts in descending order. The sort is stable, so products with
  // equal values keep their table order.
  const by = (value: (product: Product) => number, order: string) =>
    found.sort((a, b) => (order === 'asc' ? value(a) - value(b) : value(b) - value(a)))
  // If both orders are requested, the price wins. With neither, the table order stays.
  if (query.price) return by(lowestPrice, query.price)
  if (query.total_sales) return by((product) => product.total_sales, query.total_sales)
  return found
}
