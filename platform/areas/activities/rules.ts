import { firstFault, missingAnswers } from '../../../src/features/activity/application'
import type { ChoiceColumn, CustomField } from '../../../src/features/activity/types'
import { type Call, findOrRefuse, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import { readPictures } from '../../fields'
import { notify } from '../members/rules'
import type { Member } from '../members/samples'
import { closeOrder, refundLine } from '../orders/rules'
import type { Order } from '../orders/samples'
import { type Activity, type Answers, type Application, OPTIONS } from './samples'

export const STATUS_NAMES = { 0: '不通过', 1: '通过', 3: '审核中', 4: '再申请' }

export const isOpen = (activity: Activity) => activity.start_time > now()

export const routeOf = (activity: Activity) => `/pages/dating/view?id=${activity.id}`

/**
 * The activities shown to everybody, the next one first: open for sign-up and without a password.
 */
export const openActivities = (db: Db) =>
  db.activities
    .filter((it) => isOpen(it) && !findOrRefuse(db.activityCates, it.cate_id).password)
    .sort((a, b) => a.start_time - b.start_time)

export const organises = (member: Member | null, activity: Activity) =>
  member?.id === activity.organiser_id || member?.merchant_id === activity.merchant_id

export const applicationsTo = (db: Db, activity: Activity) =>
  db.applications.filter((it) => it.activity_id === activity.id)

export const applicationOf = (db: Db, activity: Activity, member: Member | null) =>
  applicationsTo(db, activity).find((it) => it.member_id === member?.id)

/** The free places for one sex, or in total without `sex`. The application `own` is not counted. */
export function placesLeft(db: Db, activity: Activity, sex?: string, own?: Application) {
  const [men, women] = activity.places
  const taken = applicationsTo(db, activity).filter(
    (it) => it !== own && it.status !== 0 && (!sex || it.answers.sex === sex),
  )
  const places = sex ? activity.places[OPTIONS.sex.items.indexOf(sex)] : men + women
  return Math.max(0, places - taken.length)
}

export const fullText = (sex?: string) => (sex ? `${sex}士名额已满` : '名额已满')

export function needPlace(db: Db, activity: Activity, { sex }: Answers, own?: Application) {
  if (!placesLeft(db, activity, sex, own)) refuse(fullText(sex), 409)
}

const TEXTS = [
  'realname',
  'year',
  'date',
  'nation',
  'identity_card',
  'mobile',
  'wechat',
  'height',
  'weight',
  'address_name',
  'company_name',
  'staff_type',
] as const
const CHOICES: ChoiceColumn[] = ['sex', 'marriage_status', 'car', 'degree', 'incom', 'house']

function standardAnswers({ hide }: Activity, body: Call['body']): Answers {
  if (Number(body.state) !== 1) refuse('请先阅读并同意报名规则')
  const answers: Answers = {
    strengths: OPTIONS.strengths.items.filter((item) => [body.strengths].flat().includes(item)),
    covers: readPictures(body.covers),
  }
  for (const column of TEXTS) answers[column] = text(body[column])
  for (const column of CHOICES)
    answers[column] = OPTIONS[column].items.find((item) => item === body[column]) ?? ''
  for (const id of ['province_id', 'city_id', 'area_id'] as const)
    answers[id] = Number(body[id]) || 0
  for (const column of hide) delete answers[column]
  const fault = firstFault(answers, hide)
  return fault ? refuse(fault.message) : answers
}

/** The questions come from the activity. Only the answers are read from the request. */
function customAnswers(fields: CustomField[], body: Call['body'], member: Member): Answers {
  const data = fields.map((field, at): CustomField => {
    const sent = body[at]?.value
    if (field.type === 'image') return { ...field, value: readPictures(sent) }
    return field.type === 'input' ? { ...field, value: text(sent) } : field
  })
  const missing = missingAnswers(data)
  if (missing) refuse(missing)
  return { data, realname: member.realname || member.nickname, mobile: member.mobile }
}

export const readAnswers = (activity: Activity, call: Call) =>
  activity.custom
    ? customAnswers(activity.custom, call.body, call.me())
    : standardAnswers(activity, call.body)

export const waitingOrder = (db: Db, { order_id }: Application) =>
  db.orders.find((order) => order.id === order_id && order.order_status === 0)

export const payRoute = ({ id }: Order) => `/pages/user/money/pay?order_id=${id}`

function dropFee(db: Db, application: Application) {
  const order = db.orders.find(({ id }) => id === application.order_id)
  if (order && application.order_status) refundLine(db, order, order.lines[0])
  else if (order?.order_status === 0) closeOrder(db, order)
  // A fee without an order was paid at the store, which refunds it.
  application.order_status = 0
}

/** The organiser's decision. A rejected applicant frees their place and pays no fee. */
export function review(db: Db, application: Application, sent: unknown, remark: unknown) {
  if (!Object.keys(STATUS_NAMES).includes(text(sent))) refuse('请选择审核状态')
  const status = Number(sent) as Application['status']
  const activity = findOrRefuse(db.activities, application.activity_id)
  if (status && !application.status) needPlace(db, activity, application.answers)
  application.remark = text(remark)
  if (status === application.status) return
  application.status = status
  if (!status) dropFee(db, application)
  notify(db, application.member_id, {
    title: '活动报名审核',
    content: `“${activity.title}”：${STATUS_NAMES[status]}。${application.remark}`,
    action: 'custom',
    url: routeOf(activity),
  })
}
