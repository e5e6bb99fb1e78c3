/*
 * Lets an owner read and edit their own shop, move it to another mobile number and replace its
 * carousel pictures. The writing handlers take the shop from myShop instead of looking it up by a
 * sent id. A change of number takes two calls that share db.releasedMobiles: the first releases
 * the old number against a code, the second binds the new one.
 */
import { sliderPic, sliderPicUpdate } from '../../../src/api/merchantCentre'
import * as api from '../../../src/api/merchants'
import type { OwnShop } from '../../../src/features/shopkeeping/merchant'
import {
  type AtLeast,
  type Call,
  findOrRefuse,
  inShop,
  type Module,
  now,
  refuse,
  text,
} from '../../core'
import type { Db } from '../../db'
import { readPictures } from '../../fields'
import { menuOf } from '../../menus'
import { shopAccount } from '../accounts/record'
import { isMobile, mobileOf, useCode } from '../members/endpoints'
import { promoterRecord } from '../promoters/record'
import { likes } from '../shops/record'
import type { Merchant } from '../shops/samples'
import { unitOf } from '../stock/access'
import { placeOf, readDistrict } from './rules'
import { slidePlace } from './samples'

/**
 * Views are summed over all the shop's products, on sale or not. No viewer is passed to likes
 * because only the total is used.
 */
function statisticsOf(db: Db, { id }: Merchant) {
  const products = inShop(db.products, id)
  return [
    { name: '在售商品', value: products.filter((each) => each.product_status).length },
    { name: '订单', value: inShop(db.orders, id).length },
    { name: '商品浏览', value: products.reduce((sum, { view }) => sum + view, 0) },
    { name: '粉丝', value: likes(db, 'merchant', id, null).collect_num },
  ]
}

export const profileModule: Module = ({ db, get, post, put }) => {
  get(api.merchantInfo, (call) => {
    const shop = call.myShop()
    return {
      ...shop,
      state: shop.status,
      created_at: shop.create_at,
      merchant_account: shopAccount(db, shop.id),
      merchant_stat: statisticsOf(db, shop),
      menuList: menuOf(db, 'merchant', call.me()),
      display_config: db.display,
      promoter: promoterRecord(db, call.me()),
    } satisfies AtLeast<OwnShop>
  })

  get(api.merchantOne, (call) => ({ id: unitOf(db, call) }))

  // The app sends the whole record, but only the fields that the owner may change are read.
  put(api.merchantInfoUpdate, ({ myShop, query, body }) => {
    const shop = myShop()
    if (query.id !== String(shop.id)) refuse('只能修改自己的店铺', 403)
    // All values are read before Object.assign changes anything, so a refused mobile or district
    // leaves the shop as it was. The address_name is derived from the district: 南京市 and 鼓楼区 give
    // 南京市鼓楼区.
    Object.assign(shop, {
      mobile: text(body.mobile) || refuse('手机号不能为空'),
      ...placeOf(readDistrict(body)),
      environment: readPictures(body.environment),
      logo: text(body.logo),
      description: text(body.description),
      address_details: text(body.address_details),
      qq: text(body.qq),
      email: text(body.email),
    } satisfies Partial<Merchant>)
  })

  post(api.mobileReset, ({ myShop, body }) => {
    const { mobile } = myShop()
    useCode(db, mobile, ['reset-mobile'], body.code)
    db.releasedMobiles.add(mobile)
  })

  post(api.mobileBinding, ({ myShop, body }) => {
    const shop = myShop()
    const mobile = mobileOf(body.mobile)
    // Only a current number that passes isMobile has to be released first; any other can be
    // replaced directly.
    if (isMobile(shop.mobile) && !db.releasedMobiles.has(shop.mobile)) refuse('请先验证旧手机号码')
    useCode(db, mobile, ['binding-mobile'], body.code)
    // Uses up the release, so that it cannot serve a second change. This must precede the
    // assignment below, which overwrites the old number.
    db.releasedMobiles.delete(shop.mobile)
    shop.mobile = mobile
  })

  function slidesOf(call: Call) {
    const place = slidePlace(call.myShop().id)
    return db.adverts.filter(({ location }) => location === place)
  }
  get(sliderPic, (call) => call.page(slidesOf(call)))
  put(sliderPicUpdate, (call) => {
    // Searching only this shop's slides means that the id of another shop's slide is not found.
    const slide = findOrRefuse(slidesOf(call), call.query.id, '轮播图不存在')
    slide.cover = text(call.body.cover) || refuse('请选择图片')
    slide.updated_at = now()
  })
}
