import * as api from '../../../src/api/dating'
import { add, type Call, findOrRefuse, type Module, mentions, now, refuse, text } from '../../core'
import { orderFee } from '../orders/fees'
import { closeOrder } from '../orders/rules'
import { activityView, applicantRecord, isDue } from './record'
import {
  applicationOf,
  applicationsTo,
  isOpen,
  needPlace,
  organises,
  payRoute,
  readAnswers,
  review,
  routeOf,
  waitingOrder,
} from './rules'
import type { Application } from './samples'

function isSought(application: Application, query: Call['query']) {
  const { answers, money } = application
  const is = (value: unknown, asked?: string) => !asked || String(value) === asked
  return (
    mentions(query.key, `${answers.realname} ${answers.mobile}`) &&
    mentions(query.remark, application.remark) &&
    mentions(query.self_remark, application.self_remark) &&
    is(answers.sex, query.sex) &&
    is(application.status, query.status) &&
    is(money ? '0.01' : '0', query.money) &&
    is(application.order_status, query.order_status)
  )
}

export const applyingModule: Module = ({ db, get, post, form }) => {
  const activityOf = (id: unknown) => findOrRefuse(db.activities, id, '活动不存在或已下架')

  function entering(call: Call) {
    const member = call.me()
    const activity = activityOf(call.query.id)
    if (!isOpen(activity)) refuse('报名已截止', 409)
    return { member, activity, own: applicationOf(db, activity, member) }
  }

  function organised(call: Call, id: unknown) {
    const member = call.me()
    const activity = activityOf(id)
    return organises(member, activity) ? activity : refuse('只有主办方可以查看报名', 403)
  }

  get(api.activityView, ({ query, viewer }) => activityView(db, activityOf(query.id), viewer))

  form(api.activityApply, {
    post(call) {
      const { member, activity, own } = entering(call)
      if (own) refuse('您已报名，请勿重复提交', 409)
      const answers = readAnswers(activity, call)
      needPlace(db, activity, answers)
      const { id } = add(db.applications, {
        activity_id: activity.id,
        member_id: member.id,
        answers,
        status: 3,
        remark: '',
        self_remark: '',
        money: activity.money,
        order_status: 0,
        order_id: 0,
        promo_code: text(call.query.promo_code),
        updated_at: now(),
      })
      return { id }
    },
    put(call) {
      const { activity, own } = entering(call)
      if (own?.status !== 4) refuse('报名未被退回，不能修改', 409)
      const answers = readAnswers(activity, call)
      needPlace(db, activity, answers, own)
      Object.assign(own, { answers, status: 3, remark: '', updated_at: now() })
    },
  })

  get(api.activityOrder, (call) => {
    const own = findOrRefuse(call.mine(db.applications), call.query.application_id, '报名不存在')
    const activity = activityOf(own.activity_id)
    if (!isDue(activity, own)) refuse('这次报名无需付款', 409)
    // An application is paid through its latest order only.
    const earlier = waitingOrder(db, own)
    if (earlier) closeOrder(db, earlier)
    const order = orderFee(db, call.me(), {
      merchant_id: activity.merchant_id,
      title: `报名费：${activity.title}`,
      picture: activity.covers[0],
      route: routeOf(activity),
      amount: own.money,
    })
    own.order_id = order.id
    return { route: payRoute(order) }
  })

  get(api.activityApplicant, (call) => {
    const activity = organised(call, call.query.id)
    const found = applicationsTo(db, activity)
      .filter((it) => isSought(it, call.query))
      .reverse()
    return {
      list: call.page(found).map((it) => applicantRecord(activity, it)),
      totalCount: `共${found.length}人报名`,
      options: { isAuthed: 1 },
    }
  })

  post(api.applyEdit, (call) => {
    call.me()
    const application = findOrRefuse(db.applications, call.query.id, '报名不存在')
    const activity = organised(call, application.activity_id)
    review(db, application, call.body.status, call.body.remark)
    application.self_remark = text(call.body.self_remark)
    return applicantRecord(activity, application)
  })
}
