import dayjs from 'dayjs'
import { CUSTOM_FORM, STANDARD_FORM } from '../../../src/features/activity/application'
import type * as app from '../../../src/features/activity/types'
import { money } from '../../amounts'
import { findOrRefuse } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import {
  applicationOf,
  fullText,
  isOpen,
  organises,
  payRoute,
  placesLeft,
  waitingOrder,
} from './rules'
import { type Activity, type Application, OPTIONS } from './samples'

const list = (...lines: string[]) => `<ol>${lines.map((it) => `<li>${it}</li>`).join('')}</ol>`

const AGREEMENT = list(
  '报名者须年满22周岁且为单身，所填资料真实有效。',
  '资料仅供主办方审核和安排活动，不向其他嘉宾公开。',
  '报名经红娘审核后生效；活动开始前可在订单中申请退款。',
  '请勿在活动中推销、借贷或拍摄他人。',
)
const PLANNING = list(
  '13:30 签到，领取号码牌',
  '14:00 破冰游戏',
  '14:40 轮桌交流',
  '16:30 心动互选，红娘牵线',
)
const NOTICE = list(
  '请携带身份证，提前十五分钟到场。',
  '着装整洁得体。',
  '不能到场请提前一天告知。',
)

const RESULTS = {
  0: '很遗憾，您的报名未通过审核',
  1: '报名已通过，请准时到场',
  3: '报名已提交，请等待红娘审核',
  4: '',
}

const formOf = (activity: Activity) => (activity.custom ? CUSTOM_FORM : STANDARD_FORM)
const dateText = (activity: Activity) => dayjs.unix(activity.start_time).format('M月D日')

export const activityCard = (activity: Activity) =>
  ({
    id: activity.id,
    title: activity.title,
    cover: activity.covers[0],
    description: `${dateText(activity)} · ${activity.description}`,
    status_code: isOpen(activity) ? 1 : 0,
    status_text: isOpen(activity) ? '正在报名' : '已结束',
  }) satisfies app.ActivityRow

function activityRecord(db: Db, activity: Activity) {
  const shop = findOrRefuse(db.merchants, activity.merchant_id)
  const organiser = findOrRefuse(db.members, activity.organiser_id)
  const [men, women] = activity.places
  const facts = [
    ['时间', `${dateText(activity)} 14:00–17:00`],
    ['地点', shop.address_details],
    ['名额', activity.custom ? `${men + women}位` : `男士${men}位，女士${women}位`],
  ]
  const lines = facts.map(([label, value]) => `<p><b>${label}</b>　${value}</p>`).join('')
  return {
    ...activityCard(activity),
    merchant_id: shop.id,
    super_type: formOf(activity),
    covers: activity.covers,
    bcovers: activity.bcovers,
    video: activity.video,
    content: `<h2>${activity.title}</h2><p>${activity.description}。红娘全程主持，一个人来也不会冷场。</p>${lines}`,
    planning: PLANNING,
    notice: NOTICE,
    author_name: shop.title,
    updated_at: activity.updated_at,
    money: money(activity.money),
    origin_money: money(activity.origin_money),
    phone: [{ title: `红娘 ${organiser.nickname}`, phone: organiser.mobile, display: 1 }],
    address: [
      {
        title: shop.title,
        address: shop.address_details,
        lat: shop.latitude,
        long: shop.longitude,
        remark: '签到处',
        remark2: '近地铁',
        display: 1,
      },
    ],
    data: { time_visible: 1, custom: activity.custom ?? [], config: activity.config },
  } satisfies app.Activity
}

/** An application as its applicant sees it. */
const applicationRecord = (activity: Activity, application: Application) =>
  ({
    ...application.answers,
    id: application.id,
    activity_id: activity.id,
    merchant_id: activity.merchant_id,
    super_type: formOf(activity),
    status: String(application.status),
    remark: application.remark,
    money: money(application.money),
    order_status: application.order_status,
    updated_at: application.updated_at,
    state: 1,
  }) satisfies app.Application

/** An application as the organiser sees it, without the ID number. */
export function applicantRecord(activity: Activity, application: Application) {
  const { identity_card: _, ...shown } = applicationRecord(activity, application)
  return { ...shown, self_remark: application.self_remark } satisfies app.Application
}

const blankApplication = (viewer: Member | null): app.Application => ({
  id: 0,
  status: '',
  state: 0,
  realname: viewer?.realname ?? '',
  mobile: viewer?.mobile ?? '',
  year: viewer?.birthday ?? '',
  covers: [],
  strengths: [],
})

/** A fee is due until it is paid, unless the application was rejected or the activity is over. */
export const isDue = (activity: Activity, { money, order_status, status }: Application) =>
  money > 0 && !order_status && status !== 0 && isOpen(activity)

function orderPay(db: Db, activity: Activity, own?: Application): app.FormConfig['orderPay'] {
  if (own?.order_status)
    return {
      nopayableTitle: '已付款',
      route: own.order_id ? `/pages/order/detail?id=${own.order_id}` : '',
    }
  if (!own || !isDue(activity, own)) return {}
  const remark = '报名费还未支付，请在活动开始前完成'
  const waiting = waitingOrder(db, own)
  const route = waiting && payRoute(waiting)
  return { nopayableTitle: '去付款', payable: 1, route, id: activity.id, applyId: own.id, remark }
}

export function activityView(db: Db, activity: Activity, viewer: Member | null) {
  const own = applicationOf(db, activity, viewer)
  const sexes = OPTIONS.sex.items
  const left = sexes.map((sex) => placesLeft(db, activity, sex, own))
  const hasRoom = placesLeft(db, activity, undefined, own) > 0
  const closed = isOpen(activity) ? (hasRoom ? '' : fullText()) : '报名已截止，敬请关注下一期'
  return {
    model: activityRecord(db, activity),
    form: own ? applicationRecord(activity, own) : blankApplication(viewer),
    formConfig: {
      hide: activity.hide,
      agree: { title: '我已阅读并同意《报名规则》', remark: '资料仅用于本次活动的审核' },
      pay: { title: '报名费', origin_money: '原价', remark: '退款办法见《报名规则》' },
      orderPay: orderPay(db, activity, own),
      phoneShow: {
        display: 1,
        title: '咨询',
        phoneNum: 1,
        phoneTitle: '咨询电话',
        addressNum: 1,
        addressTitle: '活动地点',
      },
      btns: { process: '流程', notice: '须知', list: '名单' },
    },
    selecteds: {
      warning: closed ? [closed] : [],
      result: own ? [RESULTS[own.status], own.remark].filter(Boolean) : [],
      is_applied: own ? 1 : 0,
      is_appliable: closed ? 0 : 1,
      is_editable: !own || own.status === 4 ? 1 : 0,
      display_applicant: organises(viewer, activity) ? 1 : 0,
      items: { ...OPTIONS, date: { label: '可到场日期' }, covers: { label: '近期照片' } },
      sex_left: left,
      sex_addition: left.map((places) => (places ? `余${places}位` : '已满')),
      sex_0_warning: sexes.map(fullText),
      sex_warning: '',
    },
    config: { agreement: AGREEMENT },
    share: {
      share_title: activity.title,
      share_desc: activityCard(activity).description,
      share_cover: activity.covers[0],
    },
  } satisfies app.ActivityView
}
