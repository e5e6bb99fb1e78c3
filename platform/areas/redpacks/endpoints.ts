/*
 * Lets a shop list, create and edit its red packets. The lists in options serve twice, as choices
 * in the form and as the values that readPacket checks against. Rows are stored in cents:
 * readPacket converts what the form sends, and packetRecord formats the amounts for the answer.
 * The budget is taken from the member's balance once, when a packet is created.
 */
import * as api from '../../../src/api/merchantCentre'
import type { Redpack, RedpackOptions } from '../../../src/features/redpack/redpack'
import { money, toCents } from '../../amounts'
import {
  type AtLeast,
  add,
  type Call,
  findOrRefuse,
  inShop,
  type Module,
  now,
  refuse,
  text,
} from '../../core'
import {
  type Choice,
  nameOf,
  onOrOff,
  readCents,
  readChoice,
  readCount,
  writeMinute,
} from '../../fields'
import { changeAccount } from '../members/rules'
import type { RedPacket } from './samples'

const amountKinds: Choice<1 | 2>[] = [
  { name: '固定金额', value: 1 },
  { name: '随机金额', value: 2 },
]

const options = {
  title: {
    label: '红包名称',
    display_title: '顾客看到的红包',
    display_footer: '活动预算从账户余额中支付',
  },
  pay_money: {
    label: '活动预算',
    data: [100, 200, 500, 1000].map((value) => ({ name: `${value}元`, value })),
  },
  coupon_type: {
    label: '领取方式',
    data: [
      { name: '分享得红包', value: 1 },
      { name: '进店得红包', value: 2 },
    ],
  },
  give_money_type: { label: '红包类型', data: amountKinds },
  give_money: { label: '红包金额' },
  min_price: { label: '最小金额' },
  max_price: { label: '最大金额' },
  editable: { day_join_num: 1, all_join_num: 1 },
  red_wishing: {
    label: '祝福语',
    data: ['恭喜发财', '百年好合', '喜事连连', '万事如意'].map((name) => ({ name, value: name })),
  },
  url: {
    label: '领取后打开',
    data: [
      { name: '店铺首页', value: 'shop' },
      { name: '领券中心', value: 'coupons' },
    ],
  },
  ok_no: { label: '开启状态', data: onOrOff },
  submit: { label: '提交' },
} satisfies RedpackOptions

const newPacket = { give_type: 1, give_money_type: 1, all_join_num: 1, url: 'shop', status: 1 }

/**
 * The amounts and pay_time are taken out of the rest, so the answer has only their formatted
 * versions. The balance is what remains of the budget: 50000 - 18640 = 31360 cents.
 */
const packetRecord = ({ budget, given, least, most, pay_time, ...packet }: RedPacket) =>
  ({
    ...packet,
    name: `${packet.red_name}红包`,
    pay_money: money(budget),
    balance: money(budget - given),
    already_give: money(given),
    min_price: money(least),
    give_money: money(most),
    pay_time_name: writeMinute(pay_time),
    give_money_type_name: nameOf(amountKinds, packet.give_money_type),
    status_name: nameOf(onOrOff, packet.status),
  }) satisfies AtLeast<Redpack>

function readPacket(sent: Call['body'], budget: number) {
  const red_name = text(sent.red_name) || refuse('请填写红包名称')
  const give_money_type = readChoice(sent.give_money_type, amountKinds, '红包类型')
  const most = readCents(sent.give_money, '红包金额')
  // A fixed amount has no range, so least equals most and the checks below serve both kinds. They
  // ensure 0 < least <= most <= budget; a range from 100 to 880 cents thus needs a budget of at
  // least 880.
  const least = give_money_type === 2 ? readCents(sent.min_price, '最小金额') : most
  if (!least) refuse('红包金额必须大于0')
  if (least > most) refuse('最小金额不能大于最大金额')
  if (most > budget) refuse('红包金额不能大于活动预算')
  return {
    red_name,
    give_money_type,
    least,
    most,
    give_type: readChoice(sent.give_type, options.coupon_type.data, '领取方式'),
    day_join_num: readCount(sent.day_join_num, '每日领取'),
    all_join_num: readCount(sent.all_join_num, '每人总共领取'),
    red_wishing: readChoice(sent.red_wishing, options.red_wishing.data, '红包祝福语'),
    url: readChoice(sent.url, options.url.data, '领取后打开的页面'),
    status: readChoice(sent.status, onOrOff, '开启状态'),
  }
}

export const redPacketsModule: Module = ({ db, get, form }) => {
  // Both form handlers look for a packet only in this list, which is limited to the caller's shop.
  function own(call: Call) {
    const { id } = call.myShop()
    return inShop(db.redPackets, id)
  }
  // An id that is missing, 0 or not a number means a new packet and gives undefined. Any other id
  // must be in the list.
  const asked = (call: Call, packets: RedPacket[]) =>
    Number(call.query.id) ? findOrRefuse(packets, call.query.id, '红包不存在') : undefined

  // Reversed, so that the packets added last come first.
  get(api.redpackList, (call) => ({ models: call.page(own(call).reverse()).map(packetRecord) }))

  form(api.redpackEditing, {
    get(call) {
      const packet = asked(call, own(call))
      return { model: packet ? packetRecord(packet) : newPacket, options }
    },
    post(call) {
      const packet = asked(call, own(call))
      // An edit is checked against the stored budget, not against a submitted one. The fields that
      // readPacket returns do not include budget, given or pay_time, so these keep their values.
      if (packet) return packetRecord(Object.assign(packet, readPacket(call.body, packet.budget)))
      // The form sends whole yuan, but the budget is stored in cents.
      const budget = toCents(readChoice(call.body.pay_money, options.pay_money.data, '活动预算'))
      const fields = readPacket(call.body, budget)
      // The form is read completely before the balance changes, so a refused form costs nothing.
      // The row is added only afterwards, so a charge that fails leaves no packet behind.
      changeAccount(db, call.me(), 'money', -budget, `红包活动：${fields.red_name}`)
      const paid = { merchant_id: call.myShop().id, budget, given: 0, pay_time: now() }
      return packetRecord(add(db.redPackets, { ...fields, ...paid }))
    },
  })
}
