/*
 * Answers the request for a shop's public mini site and serves the music that plays with it. The
 * handler loads the shop, its restaurant record if there is one, and the booking named in the
 * query, then puts the page together from the helpers above it. The state of the booking steers
 * the result: an unknown or cancelled one is refused, an accepted one adds a receipt and the
 * ordering of dishes, and otherwise the page offers to book a room. The viewer may be null, in
 * which case the ordered dishes are withheld.
 */
import { html } from 'hono/html'
import { merchantShare } from '../../../src/api/merchants'
import type { MiniSite, ReceiptRow, SiteAnswer } from '../../../src/features/restaurant/types'
import { qrImage } from '../../../src/kit/device/qr'
import { art } from '../../art'
import { dayOf, type Module, refuse } from '../../core'
import type { Db } from '../../db'
import type { Plan } from '../bookings/plan'
import { film } from '../files/film'
import type { Member } from '../members/samples'
import type { Merchant } from '../shops/samples'
import { catesOf, isIn } from './menu'
import { tune } from './music'
import {
  bookingAt,
  dishesOf,
  dishPage,
  dishSheetsOf,
  isAccepted,
  isCalledOff,
  restaurantAt,
  roomsOf,
  shopOf,
  whyNoDishes,
} from './rules'

/**
 * Serves both as the route and, with "/api" in front, as the address that the page receives, so
 * the two can't drift apart.
 */
const MUSIC = '/restaurant/music.wav'

/**
 * Works for a shop without a restaurant record too, which gets a fallback text for its hours and
 * the gold style. The video is attached to the second picture, so a shop with fewer than two
 * pictures shows none.
 */
export function siteOf(db: Db, shop: Merchant) {
  const { title, environment, video, address_details, latitude, longitude, mobile } = shop
  const restaurant = restaurantAt(db, shop.id)
  return {
    merchant: {
      title,
      address_details,
      latitude: String(latitude),
      longitude: String(longitude),
      mobile,
      business_time: restaurant?.business_time ?? '请电话咨询',
      environment: environment.map((picture, at) => ({
        picture,
        name: `实景${at + 1}`,
        video_url: at === 1 ? video : '',
      })),
    },
    share: {
      title,
      pageTitle: title,
      disc: shop.description,
      logo: shop.logo,
      styleTemplate: restaurant?.style ?? 'gold',
      toggle: { scan: 1 },
      labels: { scan: '扫码点餐', foodOrder: '查看菜单', subscribe: '扫码关注本店' },
    },
  } satisfies SiteAnswer
}

/** Anybody with the link can open an invitation, so it shows only the hosts' surnames. */
function receiptOf(shop: Merchant, plan: Plan): ReceiptRow[] {
  // Index 0 keeps the first character of each name. A missing name gives an empty value, which the
  // filter below drops before joining.
  const hosts = [
    plan.member_name && `${plan.member_name[0]}先生`,
    plan.member2_name && `${plan.member2_name[0]}女士`,
  ]
  // The rows of the receipt appear in the order of these keys. An unknown number of guests leaves
  // its row in place with an empty value.
  const said = {
    预定人: hosts.filter(Boolean).join('、'),
    时间: `${dayOf(plan.date_time)} ${plan.ampm}`,
    席设: [plan.location, ...plan.table].join(' '),
    人数: plan.guest_no ? `${plan.guest_no}位` : '',
  }
  // The type tells what the value holds: plain text, an address to open on a map, or a list of at
  // most three pictures.
  return [
    ...Object.entries(said).map(([name, value]) => ({ name, value, type: 'text' })),
    { name: '地址', value: shop.address_details, type: 'openLoc' },
    { name: '环境', value: shop.environment.slice(0, 3), type: 'image' },
  ]
}

/**
 * A guest gets status 0, a request to sign in instead of the dishes, and no alert text. The list
 * of models is empty for everyone as long as nothing has been ordered.
 */
function dishOptions(db: Db, viewer: Member | null, plan: Plan): MiniSite['options'] {
  const lines = dishSheetsOf(db, plan).flatMap(({ list }) => list)
  // The html tag escapes the names and units put into it, so the joined text can be shown as HTML.
  const content = viewer
    ? lines.map(({ name, num, unit }) => html`<p>${name} × ${num}${unit}</p>`).join('')
    : '<p>登录后查看菜单</p>'
  return {
    foodList: {
      status: viewer ? 1 : 0,
      models: lines.length ? [{ title: '本次菜单', content }] : [],
    },
    reservation: {
      title: '在线点菜',
      url: dishPage(plan),
      alert: viewer ? whyNoDishes(db, viewer, plan) : '',
    },
  }
}

function optionsOf(db: Db, viewer: Member | null, shopId: number, plan?: Plan) {
  // With an accepted booking, a shop that has no restaurant record gets no options at all, even if
  // it has rooms.
  if (plan) return restaurantAt(db, shopId) && dishOptions(db, viewer, plan)
  const url = `/pages/public/order/customer_edit?mid=${shopId}`
  return roomsOf(db, shopId).length ? { reservation: { title: '在线预定', url } } : undefined
}

const kitchenStory = () => ({
  title: '主厨的话',
  content: '<p>鱼虾每天清晨到店，高汤当日现吊。如有忌口，点菜时请写在备注里。</p>',
  covers: ['fish', 'dumplings', 'prawns'].map((scene) => art('food', scene, { wide: true })),
  video: film,
  cover: art('hall', 'evening', { wide: true }),
})

export const siteModule: Module = ({ db, get }) => {
  get(merchantShare, ({ query, viewer, context }): MiniSite => {
    const shop = shopOf(db, query.id)
    const restaurant = restaurantAt(db, shop.id)
    // An oid that is missing, 0 or not a number counts as no booking, and the page opens normally.
    // The refusal below needs a real number.
    const booked = bookingAt(db, shop.id, query.oid)
    // Without the booking's rows, the page would say that the request has been submitted.
    if (Number(query.oid) && (!booked || isCalledOff(booked))) refuse('预定不存在或已取消', 404)
    // A booking that still waits for an answer is neither refused nor shown: plan stays undefined,
    // so there is no receipt and the option is to book a room.
    const plan = booked && isAccepted(booked) ? booked : undefined
    // Dishes without a cover, such as '米饭', and those that can be ordered only once stay off the
    // site. The categories below are worked out from this shorter list.
    const shown = dishesOf(db, shop.id).filter(({ cover, isSingle }) => cover && !isSingle)
    const { merchant, share } = siteOf(db, shop)
    // The request's own URL is the base, so the QR code holds a full address on the host that the
    // visitor used.
    const home = new URL(`/pages/store/index?mchid=${shop.id}`, context.req.url)
    return {
      merchant: { ...merchant, qrcode: qrImage(home.href) },
      share,
      merchant_config: { jump_url: restaurant ? `/pages/store/cook/select?mchid=${shop.id}` : '' },
      cates: catesOf(db, shown).map(({ id, title }) => ({
        id,
        title,
        products: shown
          .filter((dish) => isIn(db, dish, id))
          .map(({ title: name, cover, description, video }) => ({
            name,
            picture: cover,
            sketch: description,
            video_url: video,
          })),
      })),
      articles: restaurant ? [kitchenStory()] : [],
      slogan: restaurant?.slogan ?? null,
      music: { url: `/api${MUSIC}` },
      plan: plan && receiptOf(shop, plan),
      options: optionsOf(db, viewer, shop.id, plan),
    }
  })

  get(MUSIC, () => new Response(tune(), { headers: { 'content-type': 'audio/wav' } }))
}
