/*
 * Answers the requests for the platform's home page, a shop's front page, a page laid out in
 * blocks and the search page. homePayload gathers the sections that platform and shop have in
 * common; platformHome and shopHome add their own to it, or return just the next products when a
 * later page is asked for. The block-layout request builds the same payload and adds `decorate`,
 * for which contentOf looks up the data of each block. Loading the platform's first page is more
 * than a read, because it hands welcome coupons to new members.
 */
import * as shop from '../../../src/api/shop'
import type { HomeAnswer } from '../../../src/features/home/payload'
import { yuanText } from '../../amounts'
import {
  type AtLeast,
  type Call,
  DAY,
  findOrRefuse,
  inShop,
  type Module,
  now,
  refuse,
} from '../../core'
import type { Db } from '../../db'
import { campaignRows, flashSales } from '../campaigns/record'
import { isListed, takeCoupon, typeRecord } from '../coupons/rules'
import type { Member } from '../members/samples'
import { storeBlocks } from '../portal/blocks'
import { cateTree } from '../products/endpoints'
import { findProducts, productRow } from '../products/record'
import type { Product } from '../products/samples'
import { slidePlace } from '../shopkeeping/samples'
import { merchantRecord } from '../shops/record'
import type { Merchant } from '../shops/samples'
import { type Block, tile } from './samples'

/** The welcome coupons for a member who registered in the last day and has no coupon yet. */
function welcome(db: Db, member: Member | null) {
  // A guest has no member record, so `isNew` becomes null and `types` stays empty.
  const isNew = member && member.created_at > now() - DAY
  // One coupon row of the member is enough to stop the gift, whatever state that coupon is in.
  const types =
    isNew && !db.coupons.some((coupon) => coupon.member_id === member.id)
      ? db.couponTypes.filter(
          (type) => type.is_public && type.is_show && !type.is_vip_only && !type.at_least,
        )
      : []
  // All records are made before the first coupon is taken, so the answer describes the types as
  // they were before the gift.
  const list = types.map((type) => typeRecord(db, type, member)).filter((type) => type.is_get)
  // takeCoupon gets the stored type, not the record, hence the lookup by id. The cast holds
  // because `list` has entries only when `isNew` was true, which rules out null.
  for (const { id } of list) takeCoupon(db, findOrRefuse(db.couponTypes, id), member as Member)
  return { total: list.length, list }
}

/**
 * Takes 0 for the platform's own announcements and leaves out those with a `mode` set.
 */
const announced = (db: Db, merchantId: number) =>
  db.announcements
    .filter((each) => each.merchant_id === merchantId && !each.mode)
    .map(({ id, title }) => ({ id, title }))

/**
 * The data of the platform's home page and of shop fronts. Later pages contain only `product_all`.
 */
function homePayload(db: Db, call: Call, query: Call['query'], merchantId = 0) {
  // `filter` is spread last, so it wins over the same key in the request: `{ merchant_id: '7' }`
  // with `{ is_new: '1' }` selects by both, while an `is_new` sent by the app is replaced.
  const rows = (filter: Record<string, string>) =>
    findProducts(db, { ...query, ...filter })
      .slice(0, 6)
      .map((each) => productRow(db, each))
  // Shop 0 means the platform. A shop's slides have a location of their own, yet they are returned
  // under the same `index_top` key.
  const place = merchantId ? slidePlace(merchantId) : 'index_top'
  return {
    cateList: { cate: cateTree(db, merchantId, 'index') },
    menuDisplay: db.display,
    adv: { index_top: db.adverts.filter((advert) => advert.location === place) },
    announce: announced(db, merchantId),
    popup_adv: db.adverts.find((advert) => advert.location === 'index_popup') ?? null,
    product_presell: findProducts(db, query)
      .filter((product) => product.presell_price > 0)
      .map((each) => productRow(db, each)),
    product_new: rows({ is_new: '1' }),
    product_recommend: rows({ is_recommend: '1' }),
    product_hot: rows({ is_hot: '1' }),
    guess_you_like: rows({ total_sales: 'desc' }),
    product_all: allProducts(db, call, query),
    search: db.storefront.search,
  } satisfies AtLeast<HomeAnswer>
}

/**
 * Cuts the page out before making rows, so productRow runs just for the products that are sent.
 */
const allProducts = (db: Db, call: Call, query: Call['query']) =>
  call.page(findProducts(db, query)).map((each) => productRow(db, each))

/**
 * Without a `page` the number is NaN, and NaN > 1 is false, so the request counts as the first
 * page.
 */
const isLaterPage = (call: Call) => Number(call.query.page) > 1

/**
 * `query` can differ from the call's own: the block-layout request passes one without the
 * shopper's area. The page number is still read from `call`.
 */
function platformHome(db: Db, call: Call, query = call.query) {
  // Returning here also keeps welcome from running again while the member scrolls.
  if (isLaterPage(call)) return { product_all: allProducts(db, call, query) }
  const { main_cate, main_url, share } = db.storefront
  return {
    ...homePayload(db, call, query),
    product_wholesale: campaignRows(db, 'wholesale', query).map((row) => ({
      ...row,
      wholesale_price: row.marketing_price,
    })),
    main_cate,
    main_url,
    share,
    coupons: welcome(db, call.viewer),
  } satisfies AtLeast<HomeAnswer>
}

function shopHome(db: Db, call: Call, merchant: Merchant) {
  const { id, title, description, logo } = merchant
  // A shop's page does not depend on the shopper's area.
  const query = { merchant_id: String(id) }
  // Uses the shop's query too, so that page 2 continues the list that page 1 began.
  if (isLaterPage(call)) return { product_all: allProducts(db, call, query) }
  // The base of the shop's category links. For shop 7 and category 12 the link ends in
  // `?mchid=7&ccid=12`.
  const cates = `/pages/store/category/category?mchid=${id}`
  // The shop's keys follow the shared payload. Store blocks are added to `merchant` for the source
  // page `dating-store`; otherwise the spread of `false` adds nothing.
  return {
    ...homePayload(db, call, query, id),
    merchant: {
      ...merchantRecord(db, merchant, call.viewer),
      ...(call.query.sourcePage === 'dating-store' && storeBlocks(id, merchant.environment)),
    },
    articleCate: inShop(db.articleCates, id),
    main_cate: cateTree(db, id, 'index').map((cate) => ({
      img: cate.cover,
      text: cate.title,
      url: `${cates}&ccid=${cate.id}`,
    })),
    main_url: [
      tile('#fdeef0', '全部商品', '在线预订', cates),
      tile('#eef4fd', '店铺公告', '活动与通知', `/pages/public/notice/notice?merchant_id=${id}`),
    ],
    coupons: { total: 0, list: [] },
    redInfo: { activity: db.storefront.greetings[id] ?? null },
    share: { share_title: title, share_desc: description, share_link: '', share_cover: logo },
  } satisfies AtLeast<HomeAnswer>
}

/** The data that a layout block shows in addition to its settings. `query` selects the products. */
function contentOf(
  db: Db,
  { component }: Block,
  query: Call['query'],
  merchantId: number,
): unknown {
  // Filters first and cuts to six afterwards, so matches further down the list can still fill the
  // block. A number works as a filter result: 0 drops the product.
  const rows = (filter: (product: Product) => unknown) =>
    findProducts(db, query)
      .filter(filter)
      .slice(0, 6)
      .map((each) => productRow(db, each))
  // The names must equal those in the layouts. A block without a case, such as a line or a text,
  // gets an empty list.
  switch (component) {
    case 'QvHomeNotice':
      return announced(db, merchantId)
    case 'QvSwiperCategory':
      return cateTree(db, merchantId, 'index')
    // Shop 0 lists the coupons of all shops. The null member makes the records the same for every
    // visitor.
    case 'QvCoupon':
      return db.couponTypes
        .filter(
          (type) =>
            isListed(type) && type.is_show && (!merchantId || type.merchant_id === merchantId),
        )
        .map((type) => typeRecord(db, type, null))
    case 'QvHomeMplive':
      return db.liveRooms
    case 'QvHomeSecKill': {
      const { dates, list } = flashSales(db, query)
      return { dates: dates.map(({ date, title }) => ({ date, title })), list }
    }
    case 'QvProduct':
      return rows((product) => product.is_recommend)
    // The presale price takes the place of `marketing_price`, so the block can show it in the
    // usual price field.
    case 'QvHomePresale':
      return rows((product) => product.presell_price).map((row) => ({
        ...row,
        marketing_price: row.presell_price,
      }))
    // The filter lets through products with at least one ladder step, so `ladder[0]` exists. The
    // row is looked up again by id because the ladder is read from the product itself.
    case 'QvHomeGroup':
      return rows((product) => product.ladder.length).map((row) => {
        const { num, price } = findOrRefuse(db.products, row.id).ladder[0]
        return { ...row, num, marketing_price: yuanText(price) }
      })
    case 'QvHomeDiscount':
      return campaignRows(db, 'discount', query)
    case 'QvHomeWholesale':
      return campaignRows(db, 'wholesale', query)
    case 'QvHomeBargain':
      return campaignRows(db, 'bargain', query)
    case 'QvHomeSecKill2':
      return campaignRows(db, 'sec_kill', query)
    default:
      return []
  }
}

/** The carousel of a shop's layout shows the slides that the owner manages in the app. */
function withSlides(db: Db, { props }: Block, merchantId: number) {
  // Replaces the `list` saved in the layout and keeps the other settings, such as the height.
  const list = db.adverts
    .filter(({ location }) => location === slidePlace(merchantId))
    .map(({ cover, jump_link }) => ({ cover, link: { link_url: jump_link } }))
  return { props: { ...props, list } }
}

export const homeModule: Module = ({ db, get }) => {
  get(shop.indexList, (call) => platformHome(db, call))
  get(shop.merchantIndexList, (call) => {
    const merchant = findOrRefuse(db.merchants, call.query.merchant_id, '店铺不存在')
    // An unknown shop has already been refused above; this refuses a known one whose status is 0.
    if (!merchant.status) refuse('该店铺已停止营业', 404)
    return shopHome(db, call, merchant)
  })

  // A shop without a layout gets an empty response, and the app shows its standard page.
  get(shop.customIndexList, (call) => {
    // Does not refuse: with a missing or unknown id, `merchantId` becomes 0 and the platform's
    // layout is used. Query values are text, so the ids are compared as strings.
    const merchant = db.merchants.find((each) => String(each.id) === call.query.merchant_id)
    const merchantId = merchant?.id ?? 0
    // A layout does not depend on the shopper's area.
    const query = { merchant_id: String(merchantId) }
    // A missing id counts as 0 on both sides. No `id` therefore finds the home layout, and `id=1`
    // the activity page.
    const layout = db.decorations.find(
      (each) => each.merchant_id === merchantId && (each.id ?? 0) === (Number(call.query.id) || 0),
    )
    // Builds new objects, so the stored layout stays without `data`. The slides come after
    // `...block` because they must override its `props`.
    const component = (layout?.component ?? []).map((block) => ({
      ...block,
      ...(merchant && block.component === 'QvSwiper' && withSlides(db, block, merchantId)),
      data: contentOf(db, block, query, merchantId),
    }))
    // On a later page the payload shrinks to the products, but `decorate` is added all the same.
    const payload = merchant ? shopHome(db, call, merchant) : platformHome(db, call, query)
    return { ...payload, decorate: { component } }
  })

  get(shop.searchPage, () => ({ search: db.storefront.search }))
}
