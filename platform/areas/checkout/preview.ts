/*
 * Builds the data of the checkout page from priced baskets, one per shop. previewOf is the entry
 * point: it has previewBlock assemble each shop's block and then adds the totals that span all
 * shops. A block combines the basket's amounts, gifts, delivery kinds, coupons, free halls and
 * contract need, most of them worked out by the rules of other areas. Nothing is stored here. Sums
 * are added up as cents, and money turns them into text only when they are put into the result.
 */
import type {
  BlockPreview,
  MerchantBlock,
  Preview,
  PreviewLine,
} from '../../../src/features/checkout/types'
import { maxPoints, money, pointCents } from '../../amounts'
import type { AtLeast } from '../../core'
import type { Db } from '../../db'
import { addressRecord } from '../addresses/record'
import type { Address } from '../addresses/samples'
import { isRoom } from '../bookings/plan'
import { isFree, slotsOf } from '../books/slots'
import { templateOf } from '../contracts/drafting'
import { couponRecord, couponsFor } from '../coupons/rules'
import {
  carriersOf,
  deliveryKinds,
  deliveryOf,
  freightOf,
  isFreeDelivery,
  localTimes,
} from '../delivery/rules'
import type { Member } from '../members/samples'
import type { Marketing } from '../orders/samples'
import { worksFor } from '../staff/rules'
import { type Basket, type BasketLine, giftsFor, goodsMoney, seenPrice } from './baskets'

/** The free halls of the shop. A banquet may use any of them, or several together. */
export function freeHalls(db: Db, basket: Basket) {
  // Only a table product with a chosen day counts. Its day and ampm decide which halls are free,
  // and later table lines are ignored.
  const feast = basket.lines.find((line) => line.day && line.product.is_table)
  if (!feast) return []
  // A hall qualifies if it belongs to this shop, is a location but not a room, and its slot for
  // the chosen part of that day is free.
  return db.books.filter(
    (book) =>
      book.merchant_id === basket.merchant.id &&
      book.is_location &&
      !isRoom(book) &&
      slotsOf(db, book, feast.day).some((slot) => slot.n === feast.ampm && isFree(slot)),
  )
}

export function marketingOf(db: Db, basket: Basket): Marketing[] {
  // The rest is still to be paid, so it must not count as a saving. With an original price of
  // 10000 cents, goods of 3000 and a rest of 6000, the discount shown is 1000 cents, not 7000.
  const { original, goods, rest } = goodsMoney(basket)
  const points = givenPoints(basket)
  const saved = original - goods - rest
  const rows: (Marketing | false)[] = [
    isFreeDelivery(db, basket) && {
      marketing_type: 'full_mail',
      marketing_name: `满${deliveryOf(db, basket).free_from}元包邮`,
      discount_money: '0.00',
    },
    saved > 0 && {
      marketing_type: 'discount',
      marketing_name: basket.preset ? '预设优惠' : '活动优惠',
      discount_money: money(saved),
    },
    points > 0 && {
      marketing_type: 'give_point',
      marketing_name: '下单送积分',
      discount_money: String(points),
    },
  ]
  // Each benefit that doesn't apply has left false in its place, so a basket without benefits
  // gives an empty list.
  return rows.filter((row) => row !== false)
}

/**
 * Points are granted per unit: a product that gives 5 points adds 15 for a quantity of 3. Gifts
 * from giftsFor are separate from the basket's lines and add nothing.
 */
const givenPoints = ({ lines }: Basket) =>
  lines.reduce((sum, line) => sum + line.product.give_point * line.num, 0)

/**
 * Serves bought lines and gifts alike, with gift_flag telling them apart. A variant with an empty
 * picture shows the product's picture.
 */
const previewLine = ({ product, sku, num, price, day, ampm, gift }: BasketLine) =>
  ({
    product_id: product.id,
    product_name: product.name,
    product_picture: sku.picture || product.picture,
    sku_id: sku.id,
    sku_name: sku.name,
    price: money(price.unit),
    num,
    product_original_money: money(price.original),
    gift_flag: gift ? 1 : 0,
    point_exchange_type: String(product.point_exchange_type),
    isplan: product.is_plan,
    planDate: day,
    planTime: ampm,
  }) satisfies PreviewLine

/**
 * Needs at least one line in the basket, because is_prize is read from the first one. The address
 * may be undefined and is passed on to freightOf as it is.
 */
function previewBlock(db: Db, member: Member, basket: Basket, address: Address | undefined) {
  const { item, merchant, preset, lines } = basket
  const { original, goods, rest, point } = goodsMoney(basket)
  const { gifts, max } = giftsFor(db, basket)
  const delivery = deliveryOf(db, basket)
  // The first kind is the one whose freight is shown at the start, so the order of this list
  // matters.
  const kinds = deliveryKinds(db, basket)
  const halls = freeHalls(db, basket)
  // Preselects the hall that a product is tied to. Searching the free halls only means that a hall
  // already taken leaves the selection empty.
  const hall = halls.find((book) => lines.some((line) => line.product.plan_book_id === book.id))
  // Unlike in freeHalls, no day is needed here, so a table product without a day still sets
  // istable while no halls are offered.
  const feast = lines.find((line) => line.product.is_table)
  // Splitting an empty setting gives one empty string. Without the filter, invoices would be shown
  // as open with a blank choice.
  const contents = (db.settings.order_invoice_content ?? '').split(',').filter(Boolean)
  const works = worksFor(db, member, merchant.id)
  // Gives halls the name and value pairs used both for the main list and for the halls that can be
  // combined with one. With three free halls, each offers the other two.
  const asOption = ({ title, id }: (typeof halls)[number]) => ({ name: title, value: id })
  // A preset order already has an agreed price, so no points can be used on it. The full payment
  // adds the rest back to the goods, whereas product_money holds the goods alone.
  return {
    merchant: { id: merchant.id, pid: merchant.id, title: merchant.title, cover: merchant.cover },
    // Staff can turn this checkout into a preset order for a customer, but not if it comes from
    // their cart. A package cannot be one either, since the agreed price is for a single product.
    ...(works &&
      !['cart', 'combination'].includes(item.type) && { operation: [{ label: '预设订单' }] }),
    ...(preset && { default: { preSetting: { moneyLabel: '预设优惠' } } }),
    preview: {
      products: [...lines, ...gifts].map(previewLine),
      preview: {
        product_money: money(goods),
        product_original_money: money(original),
        shipping_money: money(freightOf(db, basket, kinds[0] ?? 5, address, '')),
        point,
        // The app sends these options back unchanged, so the order knows what the buyer was shown.
        options: {
          prices: lines.map((line) => seenPrice(line.price)),
          presetting: preset?.code ?? '',
          is_prize: lines[0].deal.prize ? 1 : 0,
          plan_book_list: {
            books: halls.map((book) => ({
              ...asOption(book),
              multi: { books: halls.filter((other) => other !== book).map(asOption) },
              multi_selected: { id: [], name: [] },
            })),
            selected: hall?.id ?? '',
            selected_name: hall?.title ?? '',
          },
          gift: {
            is_contain_gift: gifts.length ? 1 : 0,
            max_gift: max,
            selected_ids: [],
            selected_names: [],
            gift_list: { ids: gifts.map((line) => line.product.id) },
          },
        },
      },
      is_open_logistics: kinds.includes(1) ? 1 : 0,
      is_logistics: kinds.length ? 1 : 0,
      company: carriersOf(db, basket).map(({ id, title }) => ({ id, title })),
      pickup_point_config: {
        buyer_self_lifting: kinds.includes(2) ? '1' : '0',
        list: delivery.pickup,
        pickup_point_freight: money(freightOf(db, basket, 2, address, '')),
      },
      local_distribution_config: {
        is_delivery_shop: kinds.includes(4) ? '1' : '0',
        list: kinds.includes(4) ? localTimes(db, basket) : [],
      },
      max_use_point: preset ? 0 : maxPoints(goods),
      point_config: { convert_rate: pointCents / 100 },
      coupons: couponsFor(db, member, basket).map((coupon) => couponRecord(db, coupon, member)),
      invoice: { order_invoice_tax: db.settings.order_invoice_tax, list: contents },
      invoice_is_open: contents.length ? 1 : 0,
      marketing_details: marketingOf(db, basket),
      isfleet: lines.some((line) => line.product.is_fleet) ? 1 : 0,
      isplan: lines.some((line) => line.product.is_plan) ? 1 : 0,
      istable: feast ? 1 : 0,
      table: feast?.tables ?? 0,
      isTableMoney: feast?.product.is_table_money ?? 0,
      contract_count: contractsOf(db, basket),
      full_payment: money(goods + rest),
    },
  } satisfies AtLeast<MerchantBlock<BlockPreview>>
}

/**
 * Gives 1 or 0 rather than a count per line, since draftFor creates a single contract that covers
 * all the lines concerned.
 */
export function contractsOf(db: Db, { preset, lines }: Basket) {
  // A preset order brings its own contract, so its products' templates aren't consulted. It needs
  // both the flag and a contract that already exists.
  if (preset) return preset.need_contract && preset.contract_id ? 1 : 0
  return lines.some(({ product }) => templateOf(db, product)) ? 1 : 0
}

/** The data of the checkout page, with one block for each shop. */
export function previewOf(db: Db, member: Member, baskets: Basket[], address: Address | undefined) {
  // Delivery counts as free only if it is free for every shop.
  const free = baskets.every((basket) => isFreeDelivery(db, basket))
  // Each shop's limit is worked out from its own goods and then added up, as the points are
  // limited per shop.
  const most = baskets.reduce((sum, basket) => sum + maxPoints(goodsMoney(basket).goods), 0)
  const point = baskets.reduce((sum, basket) => sum + goodsMoney(basket).point, 0)
  // The top-level marketing details are filled only when delivery is free everywhere, and come
  // from the first basket. A missing or non-numeric close_all_logistics setting becomes 0.
  return {
    items: baskets.map((basket) => previewBlock(db, member, basket, address)),
    address: address && addressRecord(address),
    close_all_logistics: Number(db.settings.close_all_logistics) || 0,
    is_full_mail: free ? 1 : 0,
    marketing_details: free ? marketingOf(db, baskets[0]) : [],
    max_use_point: most,
    preview: { point },
  } satisfies AtLeast<Preview<BlockPreview>>
}
