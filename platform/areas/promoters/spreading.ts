/*
 * Serves what a promoter needs to invite others: a poster, a share card, an invitation code and
 * the programme's description. The poster is not drawn here; the response holds a background and a
 * list of placed elements. Poster and code are refused to members who are not promoters, while the
 * information endpoint answers any member, with a null promoter record if there is none.
 */
import * as api from '../../../src/api/promoter'
import { art } from '../../art'
import { type Call, type Module, refuse } from '../../core'
import type { Member } from '../members/samples'
import { customerRow, promoterRecord } from './record'

/**
 * The drawing and the positions in `posterOf` depend on each other. The ring is centred at 375,
 * 530, as is the 540 wide picture placed at 105, 260. The white panel spans 860 to 1150 and holds
 * the code and the member's details.
 */
const background = `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="1180">
<linearGradient id="a" x2="0" y2="1"><stop stop-color="#ff6f8b"/><stop offset="1" stop-color="#d81b4a"/></linearGradient>
<rect width="750" height="1180" fill="url(#a)"/>
<circle cx="375" cy="530" r="286" fill="none" stroke="#ffe9bd" stroke-width="4"/>
<rect x="30" y="860" width="690" height="290" rx="28" fill="#fff"/></svg>`

function posterOf({ nickname, head_portrait, promo_code }: Member) {
  const headline = { type: 'text', dx: 375, align: 'center', color: '#fff' }
  // Text that starts at 60 and is 390 wide ends at 450, just short of the QR code at 455.
  const line = { type: 'text', dx: 60, size: 26, weight: 'normal', color: '#606266', width: 390 }
  // The shared style is spread first, so an entry can override it, as the second headline does
  // with its weight.
  const config = [
    { type: 'qrcode', size: 250, dx: 455, dy: 880 },
    { ...headline, value: '把喜事交给 Pomari', size: 60, dy: 110 },
    { ...headline, value: '婚礼 · 宴会 · 活动，看档期直接订', size: 30, dy: 185, weight: 'normal' },
    { type: 'image', value: art('couple', 'poster'), size: 540, dx: 105, dy: 260, round: 1 },
    { type: 'image', value: head_portrait, size: 96, dx: 60, dy: 895, round: 1 },
    { type: 'text', value: nickname, size: 34, dx: 176, dy: 943, width: 270 },
    { ...line, value: '邀请您扫码加入', dy: 1045 },
    { ...line, value: `邀请码 ${promo_code}`, dy: 1095 },
  ]
  // The SVG must be encoded, because the `#` of its colours and of `url(#a)` would otherwise begin
  // a fragment and cut the data URL short.
  return {
    width: '750',
    height: '1180',
    bg: `data:image/svg+xml,${encodeURIComponent(background)}`,
    config: config.map((entry) => ({ ...entry, status: '1' })),
    skip_url: '',
  }
}

const setting = {
  description:
    '<p>好友通过您的海报或链接注册后即加入您的团队。好友的订单付款后计入佣金，订单完成后结算，可申请提现；退款部分不计佣金。</p>',
  agent_description: '<p>区域代理按级别比例，获得代理地区内所有商家订单的佣金。</p>',
}

/**
 * Returns the member, so handlers can check and fetch in one step.
 */
const promoterOf = (call: Call) => (call.me().promoter ? call.me() : refuse('您还不是推广员', 403))

/** The promoters' posters, links and programme information. */
export const spreadingModule: Module = ({ db, get }) => {
  get(api.distributionPosterIndex, (call) => {
    const member = promoterOf(call)
    return {
      poster: posterOf(member),
      member: customerRow(member),
      miniProgramUrl: '',
      share: {
        title: `${member.nickname}邀请您加入 Pomari`,
        desc: '婚礼、宴会、活动，看档期直接订',
        logo: art('couple', 'poster'),
      },
    }
  })

  get(api.memberQrCode, (call) => ({
    promo_code: promoterOf(call).promo_code,
    qr_code_skip_url: '',
    url: '',
  }))

  get(api.distributionMemberInfo, (call) => ({
    ...customerRow(call.me()),
    promoter: promoterRecord(db, call.me()),
    // The page that reads this response shows the levels if these are 1. Everywhere else, 1 hides
    // them.
    display_config: {
      platform_function_del_level: 1 - db.display.platform_function_del_level,
      platform_function_del_region_level: 1 - db.display.platform_function_del_region_level,
    },
    setting,
    tableShow: 1,
  }))
}
