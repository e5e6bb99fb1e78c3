/*
 * Provides the first contents of the notice and announcement tables. Both functions write their
 * samples as short tuples and then expand them into full records, with ids taken from the position
 * and times counted back from now. The two lists run in opposite directions: notices go from
 * oldest to newest, as if appended, while announcements start with the newest.
 */
import { art } from '../../art'
import { DAY, now } from '../../core'
import { film } from '../files/film'

/** A notice to a member. `target_type` and `target_id` name the record that it is about. */
export interface Notice {
  id: number
  member_id: number
  is_read: boolean
  title: string
  content: string
  target_type: string
  target_id: number
  /** "custom" opens `url` instead of the target */
  action: string
  /**
   * Also goes out as `params.url` in the notice list.
   */
  url: string
  /** added to the route that a notice about a changed booking opens */
  paramsQuery: string
  /** only for notices of the dating channel: the chip that lists them */
  dating?: 'like' | 'matchmaker' | 'system'
  /**
   * Unix seconds, as given by `now()`.
   */
  created_at: number
}

export function notices(): Notice[] {
  // Ordinary notices. They name a target type or a page to open, and the one for the coupon has
  // just the target type.
  const told: [member: number, title: string, content: string, target: string, url?: string][] = [
    [
      1,
      '欢迎来到 Pomari',
      '完善举办日和举办地，为您推荐有档期的服务。',
      '',
      '/pages/user/userinfo/userinfo',
    ],
    [1, '优惠券到账', '一张满减券已放入您的账户，婚庆服务通用。', 'coupon_give'],
    [2, '会员卡已生效', '金卡会员权益已开通，预订享会员价。', '', '/pages/user/account/center'],
  ]
  // Notices of the dating channel, kept apart because each also needs the chip that lists it.
  const dated: [
    member: number,
    kind: Notice['dating'],
    title: string,
    content: string,
    url: string,
  ][] = [
    [
      5,
      'system',
      '有会员等待跟进',
      '今天的跟进计划已排好，记得按时联系。',
      '/pages/dating/manage/todo',
    ],
    [
      6,
      'system',
      '完成实名认证',
      '认证后的资料会被更多人看到。',
      '/pages/user/userinfo/personVerify?from=person',
    ],
    [
      6,
      'matchmaker',
      '红梅姐为您服务',
      '您好，我是您的红娘，有想认识的人随时告诉我。',
      '/pages/dating/matchmaker?id=5',
    ],
    [
      6,
      'like',
      '有人喜欢你',
      '清清喜欢了你，去看看TA吧。',
      '/pages/dating/discover/person?amid=111',
    ],
  ]
  // Brings both tuple shapes to the same fields. The order matters, since ids follow it: the three
  // ordinary notices get 1 to 3, the four dating ones 4 to 7.
  const all = [
    ...told.map(([member_id, title, content, target_type, url = '']) => ({
      member_id,
      title,
      content,
      target_type,
      url,
    })),
    ...dated.map(([member_id, dating, title, content, url]) => ({
      member_id,
      dating,
      title,
      content,
      target_type: '',
      url,
    })),
  ]
  // Spaces the notices two hours (7200 seconds) apart. With seven of them, the first is 7 * 7200
  // seconds or 14 hours old and the last 2 hours. `action` becomes "custom" if there is a page to
  // open and stays empty otherwise, as for the coupon.
  return all.map((notice, index) => ({
    ...notice,
    id: index + 1,
    is_read: false,
    target_id: 0,
    action: notice.url && 'custom',
    paramsQuery: '',
    created_at: now() - (all.length - index) * 7200,
  }))
}

/** A public announcement of the platform (`merchant_id` 0) or of a shop. */
export interface Announcement {
  id: number
  /**
   * Compared exactly with the requested shop, so a shop's list does not include the platform's
   * announcements.
   */
  merchant_id: number
  /** the channel that shows it, or undefined for all */
  mode?: 'dating'
  title: string
  cover: string
  /**
   * Empty if the announcement has no film.
   */
  video: string
  synopsis: string
  /** HTML */
  content: string
  author_name: string
  created_at: number
  updated_at: number
}

export function announcements(): Announcement[] {
  // `mode` comes last, so the dating entry has to pass an empty cover to reach it.
  const notices: [
    merchant: number,
    title: string,
    synopsis: string,
    text: string,
    cover?: string,
    mode?: 'dating',
  ][] = [
    [
      0,
      '国庆假期服务安排',
      '假期期间客服照常在线，档期确认不受影响。',
      '<p>10 月 1 日至 7 日，平台客服服务时间为每天 9:00 至 21:00。</p><p>假期订单由商家在当日确认。</p>',
    ],
    [
      0,
      '秋季婚博会开幕',
      '近百家商家现场接受预订，到场即送伴手礼。',
      '<p>活动时间：每周六、周日 10:00 至 18:00。</p><p>凭平台会员码入场，可领取伴手礼一份。</p>',
      art('stage', 'expo', { wide: true }),
    ],
    [
      1,
      '锦绣厅翻新完成',
      '全新灯光与舞台，欢迎预约参观。',
      '<p>锦绣厅已完成翻新，可容纳三十桌，配备全新舞台灯光和音响。</p>',
      art('hall', 'renewed', { wide: true }),
    ],
    [
      0,
      '交友安全提示',
      '初次见面请选公共场所，不要向对方转账。',
      '<p>初次见面请选在公共场所，并把行程告诉家人。</p><p>凡是借钱、推荐投资的，请立即举报。</p>',
      '',
      'dating',
    ],
  ]
  // Each entry is a day older than the one before: the first is from now, the fourth from three
  // days ago. A nonzero `merchant_id` marks a shop's announcement, which gets the film and the
  // shop byline.
  return notices.map(([merchant_id, title, synopsis, content, cover = '', mode], index) => ({
    id: index + 1,
    mode,
    merchant_id,
    title,
    cover,
    video: merchant_id ? film : '',
    synopsis,
    content,
    author_name: merchant_id ? '店铺公告' : 'Pomari',
    created_at: now() - index * DAY,
    updated_at: now() - index * DAY,
  }))
}
