import type { Shop } from '../../../src/features/shop/types'
import { type AtLeast, mentions, text } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import { kilometres, type Position } from '../regions/rules'
import type { Merchant } from './samples'

type Query = Record<string, string>

type Placed = Pick<Merchant, 'province_id' | 'city_id' | 'area_id' | 'province' | 'city'>

/** Whether a shop or person is in the query's area. Without one, the whole country counts. */
export function inArea(place: Placed, query: Query): boolean {
  const picked = (
    [
      ['area_id', 'areaId'],
      ['city_id', 'cityId'],
      ['province_id', 'provinceId'],
    ] as const
  ).find((names) => names.some((name) => Number(query[name])))
  if (picked) return picked.some((name) => place[picked[0]] === Number(query[name]))
  // After automatic locating, the app sends names instead of ids. The city is used before the
  // province.
  const name = text(query.city) || text(query.province)
  return !name || name === place.city || name === place.province
}

/** The number of likes or follows of a record, and whether the viewer is among them. */
export function likes(db: Db, type: string, id: number, viewer: Member | null) {
  const all = db.collects.filter((each) => each.topic_type === type && each.topic_id === id)
  const mine = viewer && all.find((each) => each.member_id === viewer.id)
  return { collect_num: all.length, myCollect: mine ? { id: mine.id } : null }
}

/** A merchant with the fields that shop pages and lists read. */
export function merchantRecord(db: Db, merchant: Merchant, viewer: Member | null, from?: Position) {
  const { match_point, tags, phone_offer: _, cate_layout: __, ...open } = merchant
  const cate = db.merchantCates.find((each) => each.id === merchant.cate_id)
  return {
    ...open,
    ...likes(db, 'merchant', merchant.id, viewer),
    web_logo: merchant.logo,
    cate: cate && { id: cate.id, title: cate.title },
    grade: { match_point },
    keywords: { tag: tags },
    topSwiper: [
      ...(merchant.video ? [{ type: 'video', video: merchant.video, url: '', title: '视频' }] : []),
      ...merchant.environment.map((url, at) => ({ type: 'image', url, title: `实景${at + 1}` })),
    ],
    video_pic: merchant.environment[0],
    is_open_main_cate: 1,
    is_open_main_url: 1,
    data: {
      display: ['homeTitle', 'openLocation', 'merchantCate'],
      bg: '',
      tag: tags.map((title) => ({ title, status: 1 })),
      tel: [{ title: '联系商家', value: merchant.mobile }],
    },
    copyright_companyname: merchant.title,
    copyright_desc: `© ${merchant.title} 版权所有`,
    copyright_url: '',
    ...(from && merchant.latitude !== 0 && { distance: kilometres(from, merchant) }),
  } satisfies AtLeast<Shop>
}

/** The shops that match the query. If it contains a position, the nearest come first. */
export function findMerchants(db: Db, query: Query) {
  const cate = Number(query.m_cate_id) || 0
  const from = positionIn(query)
  const found = db.merchants.filter(
    (merchant) =>
      merchant.status &&
      (!cate || merchant.cate_id === cate) &&
      mentions(query.keyword, [merchant.title, ...merchant.tags].join(' ')) &&
      inArea(merchant, query),
  )
  return from ? found.sort((a, b) => kilometres(from, a) - kilometres(from, b)) : found
}

export function positionIn(query: Query): Position | undefined {
  const [longitude, latitude] = [Number(query.longitude), Number(query.latitude)]
  return longitude && latitude ? { longitude, latitude } : undefined
}
