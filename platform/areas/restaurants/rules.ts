import { toCents } from '../../amounts'
import { type Call, findOrRefuse, inShop, refuse, text } from '../../core'
import type { Db } from '../../db'
import { readList } from '../../fields'
import { isRoom, type Plan } from '../bookings/plan'
import type { Member } from '../members/samples'
import { worksFor } from '../staff/rules'
import { KITCHEN } from '../stock/steps'
import type { StoredDish } from './samples'

export const restaurantAt = (db: Db, shopId: unknown) =>
  db.restaurants.find(({ merchant_id }) => merchant_id === Number(shopId))

/** Added to the ids of dishes that are stock items, so that they differ from all other dishes. */
const ITEM_DISHES = 1_000_000

/**
 * Staff can add a dish as a stock item. If the item's category has the same name as a menu
 * category, the item is on the menu at its market price.
 */
function itemDishes(db: Db, merchant_id: number): StoredDish[] {
  const menus = restaurantAt(db, merchant_id)?.menus.map(({ id }) => id)
  if (!menus) return []
  return inShop(db.productCates, merchant_id).flatMap((shelf) => {
    const cate = db.dishCates.find(({ title }) => title === shelf.title)
    if (!cate) return []
    return db.stockItems
      .filter(
        (item) => item.cate_id === shelf.id && item.product_status && Number(item.market_price),
      )
      .map((item) => ({
        id: ITEM_DISHES + item.id,
        merchant_id,
        cate_id: cate.id,
        menus,
        title: item.name,
        cover: item.covers[0] ?? '',
        video: '',
        price: toCents(item.market_price),
        unit: item.unit || '份',
        description: item.sketch,
        isSingle: false,
      }))
  })
}

export const dishesOf = (db: Db, shopId: number) => [
  ...inShop(db.dishes, shopId),
  ...itemDishes(db, shopId),
]

export const shopOf = (db: Db, id: unknown) =>
  findOrRefuse(
    db.merchants.filter(({ status }) => status),
    id,
    '商家不存在或已停业',
  )

/** The newest version of a booking at this shop. */
export const bookingAt = (db: Db, shopId: number, rootId: unknown) =>
  db.plans.find(
    (plan) =>
      plan.root_id === Number(rootId) &&
      plan.merchant_id === shopId &&
      plan.plan_status &&
      !plan.copy_to,
  )

/** A guest's request counts as accepted once a member of staff has saved it. */
export const isAccepted = (plan: Plan) =>
  plan.status === '1' && !!(plan.updater_name || plan.order_id)

/** An online booking is cancelled only when its order is closed or refunded. */
export const isCalledOff = (plan: Plan) => !!plan.order_id && plan.status === '0'

export const isCustomer = (member: Member, plan: Plan) =>
  plan.member_id === member.id ||
  (!!member.mobile && [plan.member_phone, plan.member2_phone].includes(member.mobile))

/** Why a member cannot order dishes for a booking, or an empty string if they can. */
export function whyNoDishes(db: Db, member: Member, plan: Plan): string {
  if (worksFor(db, member, plan.merchant_id)) return ''
  if (!isCustomer(member, plan)) return '只有预定人可以点菜，请使用预定时的手机号登录'
  return plan.options.reservation ? '' : '本次预定未开通在线点菜，请联系您的专属经理'
}

export const dishSheetsOf = (db: Db, plan: Plan) =>
  db.stockSheets.filter(
    (sheet) => sheet.plan_id === plan.root_id && sheet.type === KITCHEN && !sheet.steps.void,
  )

export function dishPage({ merchant_id, book_id, root_id, options }: Plan) {
  const menu = options.reservation_cate_id ? `&ccate=${options.reservation_cate_id}` : ''
  return `/pages/store/cook/select?mchid=${merchant_id}&b=${book_id}${menu}&oid=${root_id}`
}

/**
 * The button on a booking's card with which staff open its dish orders or, without any, the menu.
 */
export function dishButton(db: Db, member: Member, plan: Plan) {
  const { merchant_id, root_id } = plan
  if (!restaurantAt(db, merchant_id) || !worksFor(db, member, merchant_id)) return undefined
  const { length } = dishSheetsOf(db, plan)
  if (!length && !plan.options.reservation) return undefined
  const records = `/pages/staff/stock/order?display=stock&mid=${merchant_id}&oid=${root_id}`
  return {
    reservation_btn: 1,
    reservation_text: length ? `(${length})` : '',
    reservation_url: length ? records : dishPage(plan),
  }
}

export interface Portions {
  /** the id of the saved line, or 0 for a new one */
  id: number
  dish: StoredDish
  num: number
}

/** Reads the dish and quantity of each line. Everything else comes from the menu. */
export function readPortions(db: Db, shopId: number, sent: unknown): Portions[] {
  const lines = readList<Call['body']>(sent)
  if (!lines.length) refuse('请先选择菜品')
  const menu = dishesOf(db, shopId)
  const read = lines.map((line) => {
    const dish = findOrRefuse(menu, line?.product_id, `本店没有“${text(line?.name)}”`)
    const num = Number(line.num)
    if (!(num > 0 && num < 10000 && Number.isInteger(num * 2)))
      refuse(`“${dish.title}”的数量不正确`)
    if (dish.isSingle && num !== 1) refuse(`“${dish.title}”限点一份`)
    return { id: Number(line.id) || 0, dish, num }
  })
  return new Set(read.map(({ dish }) => dish)).size < read.length ? refuse('菜品重复') : read
}

/** Half portions can cost half a cent, so only the sum is rounded. */
export const centsOf = (portions: readonly Portions[]) =>
  Math.round(portions.reduce((sum, { dish, num }) => sum + dish.price * num, 0))

/** A shop's private rooms, smallest first. */
export const roomsOf = (db: Db, shopId: number) =>
  db.books
    .filter((book) => book.merchant_id === shopId && book.status && isRoom(book))
    .sort((a, b) => Number(a.hold_max) - Number(b.hold_max))
