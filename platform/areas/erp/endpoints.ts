/*
 * Answers the requests for ERP orders, group orders, their income and expenses, and the money log.
 * Each handler builds a `View` for the calling member, finds bookings through it and has a record
 * function shape them. Some paths are shared with plain bookings, so a `when` condition decides
 * which requests are handled here. Saving goes through `savePlan`, with the ERP checks and terms
 * added by a callback.
 */
import * as erp from '../../../src/api/erp'
import * as api from '../../../src/api/shop'
import { type Call, type Module, text } from '../../core'
import { calendarAnswer } from '../bookings/calendar'
import { versionsOf } from '../bookings/endpoints'
import type { Plan } from '../bookings/plan'
import { bookRecord } from '../bookings/record'
import { sharedPlan, type View, viewOf, WRITE } from '../bookings/rights'
import { savePlan } from '../bookings/save'
import { codesOf } from '../staff/rules'
import { isErp, mayTakeMoney, recount } from './account'
import { logAnswer } from './log'
import {
  flowsOf,
  groupRecord,
  inOutRecord,
  onlineIncome,
  orderRecord,
  orderRow,
  versionRecord,
  withoutOptions,
} from './record'
import { payType } from './samples'
import { checkUnpaid, readTerms } from './terms'

function bookOf(view: View, plan: Plan) {
  const book = view.bookFor(plan)
  return book && bookRecord(view, book)
}

/** Whether a request saves an ERP order or a group order. Plain bookings use the same path. */
const savesOrder = ({ query, body }: Call) =>
  query.operateType !== 'delete' && (Number(body.mode) === 2 || 'planDate' in body)

export const erpModule: Module = ({ db, get, post, put }) => {
  const viewFor = (call: Call) => viewOf(db, call.me())
  const payTypesFor = ({ member }: View, shopId: number) =>
    mayTakeMoney(db, member, shopId) ? payType : []

  get(
    api.allPlans,
    (call) => calendarAnswer(viewFor(call), call, { keeps: isErp, draw: orderRow }),
    {
      when: ({ query }) => query.mode === '2',
    },
  )

  get(api.planHistory, (call) => {
    const view = viewFor(call)
    // An empty `id` falls through to `rid`. The answer reads the shop from the first version, so
    // there must be at least one.
    const versions = versionsOf(view, text(call.query.id) || call.query.rid)
    return {
      plans: call.page(versions).map((plan) => versionRecord(view, plan)),
      totalCount: versions.length,
      payType: payTypesFor(view, versions[0].merchant_id),
    }
  })

  get(api.planUpdateMoney, (call) => {
    const view = viewFor(call)
    const [plan] = versionsOf(view, call.query.id)
    // This GET can write. The recount has to come before `orderRecord`, which would otherwise draw
    // the old paid sum.
    recount(db, plan.root_id, view.member)
    return { model: orderRecord(view, plan) }
  })

  function readOrder(call: Call) {
    const view = viewFor(call)
    const plan = text(call.query.id) ? sharedPlan(view, call.query.id) : undefined
    // Without an id, the request prepares the form for a new order. The shop is then that of the
    // view's first book, or 0 if it has no books.
    const shopId = plan?.merchant_id ?? view.books[0]?.merchant_id ?? 0
    // For an existing order, the payment types need both write access to its `paid` field and the
    // right to take money in its shop. A new order needs only the latter.
    const mayPay = !plan || view.rightsFor(plan)?.paid === WRITE
    return {
      ...(plan && { model: orderRecord(view, plan), book: bookOf(view, plan) }),
      erpAuth: codesOf(db, view.member, shopId, 'erp'),
      payType: mayPay ? payTypesFor(view, shopId) : [],
    }
  }
  get(api.authorizedPlanEdit, readOrder, { when: ({ query }) => query.display === 'erp' })

  function save(call: Call, id?: string) {
    const view = viewFor(call)
    const { body } = call
    const plan = savePlan(view, {
      id,
      body,
      // `savePlan` gets back what `readTerms` returns, after `checkUnpaid` has compared the stored
      // booking with the next one.
      also(next, stored) {
        checkUnpaid(stored, next, body)
        return readTerms(view, next, body)
      },
    })
    return { model: orderRecord(view, plan) }
  }
  post(api.authorizedPlanEdit, (call) => save(call), { when: savesOrder })
  put(api.authorizedPlanEdit, (call) => save(call, call.query.id), { when: savesOrder })

  get(erp.erpOrder, (call) => {
    const { planType } = call.query
    // Any `planType` other than '0' or '1' keeps all bookings. A booking without a state counts as
    // 1, so '1' finds it too.
    const asksState = planType === '0' || planType === '1'
    const { plans: models, ...answer } = calendarAnswer(viewFor(call), call, {
      keeps: ({ terms }) => !asksState || (terms.state ?? 1) === Number(planType),
      draw: (view, plan) => withoutOptions(groupRecord(view, plan)),
    })
    return { ...answer, models }
  })

  get(erp.authorizedOrderEdit, (call) => {
    const view = viewFor(call)
    const plan = sharedPlan(view, call.query.id)
    return { model: groupRecord(view, plan), book: bookOf(view, plan) }
  })

  // Lists the bookings with money in the requested direction. If both directions are requested,
  // ERP orders appear even before any money has moved.
  get(erp.inOutList, (call) => {
    const view = viewFor(call)
    // Reduces the type to -1 for expenses, 1 for income or 0 for both. A missing type gives NaN,
    // which also ends up as 0.
    const direction = Math.sign(Number(call.query.type)) || 0
    return calendarAnswer(view, call, {
      // Leave out moved versions, because they would list the same money twice.
      keeps: (plan) =>
        !plan.copy_to &&
        (flowsOf(view, plan, direction).length ||
          onlineIncome(view, plan, direction) ||
          (!direction && isErp(plan))),
      draw: (_, plan) => inOutRecord(view, plan, direction),
    })
  })

  get(erp.moneyLog, (call) => logAnswer(viewFor(call), call))
}
