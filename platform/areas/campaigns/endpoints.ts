import * as shop from '../../../src/api/shop'
import type { Combination, OfferRow } from '../../../src/features/campaign/types'
import { money, toCents, yuanText } from '../../amounts'
import { type AtLeast, type Call, findOrRefuse, type Module } from '../../core'
import { findProducts, isOnSale, lowestPrice, productRecord, productRow } from '../products/record'
import { bargainView, cut, startBargain } from './bargains'
import { groupOrder, groupRow, groupView, hasBegun } from './groups'
import { campaignRows, flashSales } from './record'
import type { Campaign } from './samples'

export const campaignsModule: Module = ({ db, get, post }) => {
  /** A campaign's product list. `priceName` is the field that holds the campaign's price. */
  const offers = (type: Campaign['type'], priceName: string) => (call: Call) =>
    call.page(campaignRows(db, type, call.query)).map(
      ({ num, sales, marketing_price, ...product }) =>
        ({
          product_id: product.id,
          num,
          sales,
          product: { ...product, [priceName]: marketing_price },
        }) satisfies AtLeast<OfferRow>,
    )
  get(shop.wholesaleProductIndex, offers('wholesale', 'wholesale_price'))
  get(shop.bargainProductIndex, offers('bargain', 'bargain_price'))
  get(shop.discountProductIndex, offers('discount', 'discount_price'))

  get(shop.groupBuyIndex, (call) =>
    call.page(findProducts(db, call.query).filter(({ ladder }) => ladder.length)).map(
      (product) =>
        ({
          product_id: product.id,
          max_num: product.max_buy,
          ladder: { price: yuanText(product.ladder[0].price) },
          product: productRow(db, product),
        }) satisfies AtLeast<OfferRow>,
    ),
  )

  get(shop.secKillProduct, ({ query }) => {
    const { dates, date: today } = flashSales(db, query)
    const day = dates.find(({ date }) => date === (query.date || today))
    return {
      dates: dates.map(({ date, title }) => ({ date, text: title })),
      date: day?.date ?? today,
      list: day?.list ?? [],
    }
  })

  get(shop.miniProgramLiveIndex, (call) =>
    call.page(db.liveRooms.filter((room) => room.live_status === call.query.live_status)),
  )

  get(shop.combinationView, ({ query, viewer }) => {
    const found = db.combinations.find(({ id }) => String(id) === query.id)
    if (!found) return []
    const products = found.product_ids.map((id) => findOrRefuse(db.products, id))
    return {
      price: yuanText(found.price),
      original_price: money(products.reduce((sum, each) => sum + toCents(lowestPrice(each)), 0)),
      combinationProduct: products.map((product) => ({
        status: isOnSale(db, product) ? 1 : 0,
        product: { ...productRecord(db, product, viewer), remark: '商品已下架' },
      })),
    } satisfies AtLeast<Combination>
  })

  get(shop.wholesaleIndex, (call) => {
    const { state, product_id } = call.query
    const groups = db.groups
      .filter((group) => hasBegun(group) && (!state || group.state === Number(state)))
      .filter((group) => !product_id || group.product_id === Number(product_id))
    return call.page(groups.reverse()).map((group) => groupRow(db, group))
  })
  get(shop.wholesaleView, ({ query, viewer }) => {
    const group = db.groups.find(({ id }) => String(id) === query.id)
    return group ? groupView(db, group, viewer) : []
  })
  get(shop.myWholesaleIndex, (call) => {
    const me = call.me()
    const rows = db.groups.flatMap((group) => {
      const place = group.places.filter(({ member_id }) => member_id === me.id).pop()
      // Hide groups that the member has left, unless the whole group was closed.
      return place && (place.state !== 'closed' || group.state === 3) ? { group, place } : []
    })
    return call.page(rows.reverse()).map(({ group, place }) => groupOrder(db, group, place))
  })

  post(shop.bargainLaunchCreate, (call) => ({
    id: startBargain(db, call.me(), call.body.product_id, call.body.sku_id).id,
  }))
  get(shop.bargainLaunchView, ({ query, viewer }) => {
    const bargain = db.bargains.find(({ id }) => String(id) === query.id)
    return bargain ? bargainView(db, bargain, viewer) : []
  })
  get(shop.bargainLaunchIndex, (call) =>
    call.page(call.mine(db.bargains).reverse()).map((each) => bargainView(db, each, call.viewer)),
  )
  post(shop.bargainPartakeCreate, (call) => {
    const friend = call.me()
    const bargain = findOrRefuse(db.bargains, call.body.launch_id, '砍价不存在')
    return { bargain_money: money(cut(db, bargain, friend)) }
  })
}
