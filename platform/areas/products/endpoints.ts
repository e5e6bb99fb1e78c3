/*
 * Answers the shop's requests for product lists, product pages, calendars, categories and brands,
 * and logs visits through referral links. Searching and formatting are left to `findProducts`,
 * `productRow` and `productRecord`, so the handlers mostly choose a filter and wrap the result.
 * Opening a product page also changes data: it counts the view and, for a signed-in member, emits
 * `productViewed`.
 */
import dayjs from 'dayjs'
import * as shop from '../../../src/api/shop'
import { emit } from '../../area'
import { add, findOrRefuse, type Module, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import { askedDay } from '../bookings/calendar'
import { monthMarks, slotsOf } from '../books/slots'
import { campaignTerms } from '../campaigns/rules'
import type { Member } from '../members/samples'
import { postRecord } from '../posts/record'
import { findProducts, isOnSale, memberInfo, merchantOf, productRecord, productRow } from './record'
import type { Product, ProductCate } from './samples'

declare module '../../area' {
  interface Events {
    /** A member has opened a product's page. */
    productViewed: [product: Product, member: Member]
  }
}

/** A branch of the category tree, with the fields that every category page reads. */
export interface CateBranch extends Pick<ProductCate, 'id' | 'title' | 'cover'> {
  child: CateBranch[]
}

/** The category tree of the platform, or of a merchant, for the home page or the category page. */
export function cateTree(db: Db, merchantId = 0, page: 'index' | 'cate' = 'cate'): CateBranch[] {
  // Only an explicit 0 hides a category; a missing flag counts as shown. `page` selects which of
  // the two block flags is read.
  const shown = db.productCates.filter(
    (cate) =>
      cate.merchant_id === merchantId && cate.status !== 0 && cate[`${page}_block_status`] !== 0,
  )
  // Builds each branch by calling itself with the category's id. A visible category below a hidden
  // parent is never reached, so hiding a parent hides its whole branch.
  const below = (parent: number): CateBranch[] =>
    shown
      .filter(({ pid }) => pid === parent)
      .map(({ id, title, cover }) => ({ id, title, cover, child: below(id) }))
  return below(0)
}

export const productsModule: Module = ({ db, get, post }) => {
  get(shop.productList, (call) =>
    call
      .page(findProducts(db, call.query))
      .map((each) => productRow(db, each, call.query.plan_date)),
  )
  // No day is passed here, so the calendar mark of these rows stays 0.
  get(shop.merchantProductList, (call) => ({
    models: call.page(findProducts(db, call.query)).map((each) => productRow(db, each)),
  }))
  get(shop.guessYouLikeList, () => ({
    models: findProducts(db, { is_hot: '1' })
      .slice(0, 6)
      .map((each) => productRow(db, each)),
    display: 1,
  }))

  get(shop.productDetail, ({ query, viewer }) => {
    const product = findOrRefuse(db.products, query.id, '商品不存在或已删除')
    // Refusals come before the counter and the event, so a failed request leaves no trace in
    // either.
    if (!isOnSale(db, product)) refuse('该商品已下架', 404)
    // Raised before the record is built, so the reply already includes this view.
    product.view += 1
    if (viewer) emit(db, 'productViewed', product, viewer)
    // Posts with type 0 are left out here even when their author is looking.
    const posts = db.articles.filter((each) => each.type && each.product_id === product.id)
    // The campaign's terms are spread after the product's record and replace fields of the same
    // name.
    return {
      ...productRecord(db, product, viewer),
      ...campaignTerms(db, product, query),
      articles: posts.map((each) => postRecord(db, each, viewer)),
    }
  })
  get(shop.memberCardInfo, (call) => ({ memberInfo: memberInfo(call.me()) }))

  get(shop.getProductPlan, ({ query }) => {
    const product = findOrRefuse(db.products, query.id)
    const book = findOrRefuse(db.books, product.plan_book_id, '该商品暂无档期')
    const day = askedDay(query)
    // A month search returns the marks of `searchMonth` and no slots. Otherwise the reply has the
    // slots of the day and the marks of its month, written without a leading zero: 8 March 2025
    // gives "2025-3".
    const ofMonth = query.searchType === 'month'
    const { phone_offer, mobile } = merchantOf(db, product)
    return {
      selected: monthMarks(db, book, ofMonth ? query.searchMonth : dayjs(day).format('YYYY-M')),
      plan: ofMonth ? [] : slotsOf(db, book, day),
      ...(phone_offer && { private: { is_private: 1, text: phone_offer, phone: mobile } }),
    }
  })

  get(shop.productCate, ({ query }) => cateTree(db, Number(query.merchant_id) || 0))
  get(shop.productCateCustom, ({ query }) => {
    // A missing or zero id means the platform, whose tree `cateTree` returns by default when it
    // gets undefined. An unknown shop is refused.
    const merchant = Number(query.merchant_id)
      ? findOrRefuse(db.merchants, query.merchant_id, '店铺不存在')
      : undefined
    const { cateLayouts, cateTitles, main_cate, main_url, extra_urls } = db.storefront
    const type = merchant?.cate_layout ?? cateLayouts.type
    const shareData = merchant && {
      title: merchant.title,
      desc: merchant.description,
      cover: merchant.logo,
    }
    // Id 0 works as "all" because `findProducts` drops zero ids and then does not filter by
    // category.
    const all = { id: 0, title: '全部', cover: merchant?.logo, child: [] }
    return {
      config: { ...cateTitles, extra_urls, type, type2: cateLayouts.type2 },
      list: cateTree(db, merchant?.id),
      main_cate,
      main_url,
      // On pages that list products beside the categories, the first entry selects all products.
      options: merchant && { shareData, ...(type.endsWith('product') && { allDefault: all }) },
    }
  })

  get(shop.brandIndex, ({ query }) => {
    const products = findProducts(db, { merchant_id: text(query.merchant_id) })
    // A brand appears only if the search returns one of its products, so one with nothing on sale
    // is missing.
    return db.brands.filter((brand) => products.some((product) => product.brand_id === brand.id))
  })

  // Logs which products a member opened through referral links. The body maps "p_" and a product's
  // id to the referral code, which may be empty.
  post(shop.upPromoLog, (call) => {
    const me = call.me()
    for (const [key, code] of Object.entries(call.body)) {
      const product = db.products.find((each) => key === `p_${each.id}`)
      const promoter = db.members.find((each) => each.promo_code === code)
      // Unknown products, unknown codes and the member's own code are skipped, not refused, so the
      // other entries are still logged. The comparison is by identity and relies on `call.me()`
      // returning the object held in `db.members`.
      if (!product || !promoter || promoter === me) continue
      add(db.promoterVisits, {
        member_id: me.id,
        product_id: product.id,
        promo_code: promoter.promo_code,
        create_at: now(),
      })
    }
    return true
  })
}
