/*
 * Builds the configuration blocks for three kinds of dating page: the portal's home, a
 * matchmaker's page and a store's page. The functions only read the database and return plain
 * data; the two larger ones share the announcements and the activity header through `common`. Most
 * links derive from a few fixed paths. The matchmaker's page depends most on its data, as blocks
 * shrink or vanish when a store, a certificate or a contact is absent.
 */
import type { IndexConfig } from '../../../src/features/portal/types'
import { art } from '../../art'
import type { Db } from '../../db'
import { entry, tile } from '../home/samples'
import type { Member } from '../members/samples'
import { trialCoupon } from '../persons/record'
import { shownOf } from '../persons/rules'
import type { Matchmaker } from '../persons/samples'

/**
 * Already contains a query string, so further parameters must be appended with `&`, as in
 * `${SINGLES}&type=certified`.
 */
const SINGLES = '/pages/dating/single?getType=all'
const ACTIVITIES = '/pages/dating/cate'

/**
 * Both pages spread this first, so a key they set themselves would replace the one from here.
 */
const common = (db: Db) => ({
  announce: db.announcements
    .filter(({ mode }) => mode === 'dating')
    .map(({ id, title }) => ({ id, title })),
  activityHeader: { icon: 'iconrili', title: '相亲活动', desc: '见面聊，更真实', url: ACTIVITIES },
})

/** The blocks of the portal's home page, as set up by the operator. */
export const portalBlocks = (db: Db): IndexConfig => ({
  ...common(db),
  topGrids: [
    [
      entry('单身会员', SINGLES),
      entry('相亲活动', ACTIVITIES),
      entry('红娘', '/pages/dating/matchmakers'),
      entry('实体店', '/pages/dating/merchant'),
      entry('邂逅', '/pages/dating/swiper'),
    ],
  ],
  adv: {
    dating_top: [
      ['周末相亲会 等你来', ACTIVITIES],
      ['红娘一对一牵线', '/pages/dating/matchmakers'],
    ].map(([title, jump_link], at) => ({
      id: at + 1,
      title,
      cover: art('banner', `dating-${at}`, { text: title }),
      jump_type: 'link',
      jump_link,
    })),
  },
  mainUrl: [
    tile('#fdeef0', '填写资料', '让缘分找到你', '/pages/user/userinfo/personinfo'),
    tile('#eef4fd', '实名认证', '更受信任', '/pages/user/userinfo/personVerify?from=person'),
    tile('#fdf6e9', '成为红娘', '牵线有收益', '/pages/user/account/tovip?type=3'),
  ],
  urls: [
    { title: '认证会员', subtitle: '身份已核验', url: `${SINGLES}&type=certified` },
    { title: '城市红娘', subtitle: '按城市查找', url: '/pages/dating/city' },
    { title: '生肖对照', subtitle: '属相与年龄', url: '/pages/dating/ziodacYear' },
  ],
  personHeader: { icon: 'iconcainixihuan', title: '单身会员', desc: '最新加入', url: SINGLES },
})

/** The blocks of a matchmaker's public page. */
export function matchmakerBlocks(
  db: Db,
  matchmaker: Matchmaker,
  viewer: Member | null,
): IndexConfig {
  // Read the public fields from `shown` and not from `matchmaker`: a contact absent here is
  // presented as not disclosed.
  const shown = shownOf(matchmaker)
  // Stays undefined if no merchant has this id. The entry for visiting the store and its badge are
  // then left out.
  const store = db.merchants.find(({ id }) => id === shown.merchant_id)
  // Counts each person assigned to the matchmaker, by the matchmaker's member id. With 3 the tag
  // reads "服务3位会员"; with 0 there is no tag at all.
  const served = db.persons.filter(({ matchmaker_id }) => matchmaker_id === shown.member_id).length
  const checked = (title: string) => ({ icon: 'iconv', title, color: '#1d8a55' })
  // Gives a list of one row. Without a value the row remains, with an empty `val` and the hint
  // "未公开", so a hidden phone number still shows as a line. The QR code differs: without a picture
  // its whole list is empty.
  const way = (label: string, val: string | undefined, hint: string) => [
    { label, val: val ?? '', hint: val ? hint : '未公开' },
  ]
  // In the first grid entry, `type` and `code` follow the spread so that they win over what
  // `entry` sets: this entry calls `popupContact` and has no page to open. The album's `status` is
  // 1 as soon as there is either an introduction or a cover. `viewer` matters only for the trial
  // coupon.
  return {
    ...common(db),
    topGrids: [
      [
        { ...entry('联系红娘', ''), type: 'function', code: 'popupContact' },
        entry('登记资料', '/pages/user/userinfo/personinfo'),
        entry('相亲活动', ACTIVITIES),
        entry('单身会员', SINGLES),
        ...(store ? [entry('到店面谈', `/pages/dating/store?mchid=${store.id}`)] : []),
      ],
    ],
    personHeader: { icon: 'iconcainixihuan', title: 'TA的会员', desc: '红娘当面聊过' },
    matchmakerOptions: {
      switch: 1,
      bedges: [{ title: '红娘' }],
      tag: served ? [{ title: `服务${served}位会员` }] : [],
      verify: [
        ...(shown.name_certified ? [checked('实名认证')] : []),
        ...(store ? [checked(store.title)] : []),
      ],
      coupon: trialCoupon(db, viewer),
      album: [
        {
          status: shown.introduce || shown.covers?.length ? 1 : 0,
          icon: 'icontupian',
          title: '红娘介绍',
          content: shown.introduce,
          images: shown.covers,
        },
      ],
    },
    contact: {
      title: `联系${shown.nickname || shown.realname}`,
      data: {
        phone: way('电话', shown.mobile, '点击拨打'),
        wechat: way('微信', shown.wechat, '点击复制'),
        qrcode: shown.resident_address ? way('二维码', shown.resident_address, '微信扫一扫') : [],
      },
    },
  }
}

/** Additional fields of a store's record for the dating channel. */
export const storeBlocks = (id: number, pictures: string[]) => ({
  viewSwiper: pictures,
  topGrids: [
    [
      entry('门店红娘', `/pages/dating/matchmakers?merchant_id=${id}`),
      entry('单身会员', `${SINGLES}&merchant_id=${id}`),
      entry('相亲活动', ACTIVITIES),
      entry('登记资料', '/pages/user/userinfo/personinfo'),
      entry('名片', `/pages/bedate/card?id=${id}`),
    ],
  ],
})
