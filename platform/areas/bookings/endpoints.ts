import * as api from '../../../src/api/shop'
import type { Call, Module } from '../../core'
import { orderRecord } from '../orders/record'
import { restaurantAt } from '../restaurants/rules'
import { worksFor } from '../staff/rules'
import { calendarAnswer } from './calendar'
import type { Plan } from './plan'
import { bookRecord, dayPlans, ordersOf, planRecord } from './record'
import { READ, type Right, sharedPlan, type View, viewOf } from './rights'
import { deletePlan, savePlan } from './save'

/** All versions of the booking with this id, the newest first. */
export function versionsOf(view: View, id: unknown) {
  const { root_id } = sharedPlan(view, id)
  return view.db.plans.filter((plan) => plan.root_id === root_id && view.rightsFor(plan)).reverse()
}

/** An order reveals its buyer and what was paid, so these rights are needed to see it. */
const ORDER_RIGHTS: Right[] = ['member_name', 'plan_member_phone', 'member2_phone', 'money', 'paid']

/**
 * The order that created a booking. The shop's staff also see the other orders of its customers.
 */
function ordersWith(view: View, plan: Plan) {
  const { db } = view
  const rights = view.rightsFor(plan)
  if (!rights || ORDER_RIGHTS.some((right) => rights[right] < READ)) return []
  // Other members with access could enter any phone number in a booking to see its owner's orders.
  const phones = worksFor(db, view.member, plan.merchant_id)
    ? [plan.member_phone, plan.member2_phone]
    : []
  const theirs = phones.flatMap((phone) => ordersOf(db, plan, phone) ?? [])
  return db.orders
    .filter((order) => order.id === plan.order_id || theirs.includes(order))
    .map((order) => orderRecord(db, order))
    .map((order) => ({ ...order, merchantinfo: order.merchant }))
    .reverse()
}

export const bookingsModule: Module = ({ db, get, form }) => {
  const viewFor = (call: Call) => viewOf(db, call.me())

  get(api.allPlans, (call) => calendarAnswer(viewFor(call), call, { draw: planRecord }))

  get(api.allGridViewPlans, (call) => {
    const view = viewFor(call)
    return calendarAnswer(view, call, {
      draw: planRecord,
      more: (book, day) => ({ plans: dayPlans(view, book, day) }),
    })
  })

  get(api.onePlan, (call) => {
    const view = viewFor(call)
    const [plan] = versionsOf(view, call.query.id)
    const order = ordersWith(view, plan)
    return { plan: planRecord(view, plan), ...(order.length && { order }) }
  })

  function save(call: Call, id?: string) {
    const view = viewFor(call)
    return { model: planRecord(view, savePlan(view, { id, body: call.body })) }
  }

  form(api.authorizedPlanEdit, {
    get(call) {
      const view = viewFor(call)
      const plan = sharedPlan(view, call.query.id)
      const book = view.bookFor(plan)
      return {
        model: planRecord(view, plan),
        book: book && bookRecord(view, book),
        options: { reservationCates: restaurantAt(db, plan.merchant_id)?.menus ?? [] },
      }
    },
    post: (call) => save(call),
    put: (call) =>
      call.query.operateType === 'delete'
        ? deletePlan(viewFor(call), call.query.id)
        : save(call, call.query.id),
  })
}
