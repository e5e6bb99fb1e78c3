/*
 * Assembles the restaurant area from its tables, endpoint modules, menu entries, views and one
 * action. When a booking is saved, `followBooking` carries its new date, time and place over to
 * the kitchen sheets linked to it. Room requests that wait for acceptance come from the single
 * filter `waiting`, which feeds both the second view and the action, so the action can accept just
 * what that view lists.
 */
import type { Area } from '../../area'
import { dayOf, findOrRefuse } from '../../core'
import type { Db, Tables } from '../../db'
import type { MenuEntry } from '../../menus'
import type { Plan } from '../bookings/plan'
import type { Member } from '../members/samples'
import { worksFor } from '../staff/rules'
import { KITCHEN } from '../stock/steps'
import { kitchenModule } from './kitchen'
import { menuModule } from './menu'
import { openOrdersModule } from './openOrders'
import { roomsModule } from './rooms'
import { isAccepted } from './rules'
import { dishCates, dishes, restaurants } from './samples'
import { siteModule } from './site'

const tables = { restaurants, dishCates, dishes }

declare module '../../db' {
  // The table types are derived from `tables`, so a table added there also appears on `Db`.
  interface Db extends Tables<typeof tables> {}
}

/**
 * Gives the first restaurant in table order that the member works for, or undefined. The menu
 * entries use it both as their condition and for the id in their link.
 */
const workplace = (db: Db, member: Member) =>
  db.restaurants.find(({ merchant_id }) => worksFor(db, member, merchant_id))?.merchant_id

/**
 * Each route ends in an open query parameter, to which `url` appends the shop's id, as in
 * `/pages/store/catering?id=1`.
 */
const entries = [
  ['点菜下单', 'cuIcon-form', '/pages/store/cook/select?mchid='],
  ['开台收款', 'iconcash_payment', '/pages/store/cook/oselect?mchid='],
  ['点餐主页', 'cuIcon-shop', '/pages/store/catering?id='],
  ['餐厅介绍', 'cuIcon-home', '/pages/store/share?id='],
].map(
  ([title, icon, route]): MenuEntry => ({
    group: '餐厅服务',
    title,
    icon,
    url: (db, member) => route + workplace(db, member),
    when: workplace,
  }),
)

/** Dishes that were ordered ahead are served where and when the booking is now. */
function followBooking(db: Db, _: Member, { root_id, date_time, ampm, location }: Plan) {
  // Sheets are matched by `root_id`, which a booking's versions share. A sheet without a serving
  // time keeps it empty, while one that has a time gets the booking's day and `ampm`.
  const date = dayOf(date_time)
  for (const sheet of db.stockSheets)
    if (sheet.type === KITCHEN && sheet.plan_id && sheet.plan_id === root_id)
      Object.assign(sheet, { date, location, use_time: sheet.use_time && `${date} ${ampm}` })
}

const waiting = (db: Db) => db.plans.filter((plan) => plan.status === '1' && !isAccepted(plan))

export default {
  title: '餐厅',
  tables,
  endpoints: [siteModule, roomsModule, menuModule, kitchenModule, openOrdersModule],
  menus: { staff: entries, merchant: entries },
  on: { planSaved: followBooking },
  views: [
    {
      title: '桌上的二维码',
      heads: ['餐厅', '点菜', '包间预定'],
      rows: (db) =>
        db.restaurants.map(({ merchant_id: id }) => [
          findOrRefuse(db.merchants, id).title,
          `/pages/store/catering?id=${id}`,
          `/pages/store/share?id=${id}`,
        ]),
    },
    {
      title: '等待接受的包间预定',
      heads: ['编号', '包间', '时间'],
      rows: (db) =>
        waiting(db).map((plan) => [
          plan.id,
          plan.location,
          `${dayOf(plan.date_time)} ${plan.ampm}`,
        ]),
    },
  ],
  actions: [
    {
      title: '餐厅接受包间预定',
      fields: { id: '预定编号' },
      run(db, { id }) {
        // Any name here makes `isAccepted` true, so this assignment alone takes the booking off
        // the waiting list. Running the action again with the same id is refused.
        findOrRefuse(waiting(db), id, '没有这条待接受的预定').updater_name = '前台'
      },
    },
  ],
} satisfies Area
