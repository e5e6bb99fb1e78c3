/*
 * Gives the operator a list of waiting applications and the two decisions on them. Approval
 * creates the shop from the application's fields, gives it a first slide if there is a banner, and
 * links the member to it. Either decision changes the state, which takes the application off the
 * list, and notifies the applicant.
 */
import type { Action, View } from '../../area'
import { add, findOrRefuse, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import { notify } from '../members/rules'
import { placeOf } from './rules'
import { type ShopApplication, slidePlace } from './samples'

const waiting = (db: Db) => db.shopApplications.filter(({ state }) => state === 2)
/**
 * The search covers waiting applications only, so one that has been decided can't be approved
 * again and open a second shop.
 */
const toReview = (db: Db, id: string) => findOrRefuse(waiting(db), id, '没有这份待审核的申请')

function openShop(db: Db, application: ShopApplication) {
  const { title, description, logo, banner, cate_id, mobile, environment, address_details } =
    application
  // The shop must be added first, because the slide and the member below need its id. The list of
  // environment pictures is copied, so later edits to the shop don't reach into the application.
  const shop = add(db.merchants, {
    title,
    description,
    logo,
    cover: banner || logo,
    cate_id,
    type: 1,
    type_id: 0,
    status: 1,
    certification_status: '0',
    ...placeOf(application.area_id),
    address_details,
    latitude: 0,
    longitude: 0,
    mobile,
    qq: '',
    match_point: 0,
    tags: application.hangye ? [application.hangye] : [],
    environment: [...environment],
    video: '',
    phone_offer: '',
    cate_layout: 'one_product',
    create_at: now(),
  })
  // In the app, slides can be edited but not added, so a new shop starts with its cover as one.
  if (banner)
    add(db.adverts, {
      location: slidePlace(shop.id),
      title,
      cover: banner,
      jump_type: '',
      jump_link: '',
      updated_at: now(),
    })
  // This link makes the member the owner. From then on applying again is refused, and their
  // standing is read from the shop.
  findOrRefuse(db.members, application.member_id).merchant_id = shop.id
}

export const actions: Action[] = [
  {
    title: '通过入驻申请',
    fields: { id: '申请编号' },
    run(db, { id }) {
      const application = toReview(db, id)
      application.state = 1
      openShop(db, application)
      notify(db, application.member_id, {
        title: '入驻申请已通过',
        content: `“${application.title}”已开通，请到商户中心发布商品。`,
      })
    },
  },
  {
    title: '拒绝入驻申请',
    fields: { id: '申请编号', reason: '原因' },
    run(db, { id, reason }) {
      const application = toReview(db, id)
      // An empty reason is refused before the state changes, so the application goes on waiting.
      application.refusal_cause = text(reason) || refuse('请填写原因')
      // Any state but 2 lets the member apply again.
      application.state = -1
      notify(db, application.member_id, {
        title: '入驻申请未通过',
        content: application.refusal_cause,
      })
    },
  },
]

export const views: View[] = [
  {
    title: '待审核的入驻申请',
    heads: ['编号', '会员', '称呼', '手机号', '介绍'],
    rows: (db) =>
      waiting(db).map((each) => [
        each.id,
        each.member_id,
        each.title,
        each.mobile,
        each.description,
      ]),
  },
]
