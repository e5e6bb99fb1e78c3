import { randomUUID } from 'node:crypto'
import { rechargeBonus, toCents } from '../../amounts'
import { findOrRefuse, fromJson, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import { changeAccount } from '../members/rules'
import type { Member } from '../members/samples'
import { dueOf, orderOf, receiveMoney } from '../orders/rules'
import type { Order, Payment, PaySubject } from '../orders/samples'

const ways: Record<number, { name: string; setting: string }> = {
  1: { name: '微信支付', setting: 'order_wechat_pay' },
  2: { name: '支付宝支付', setting: 'order_ali_pay' },
  5: { name: '预存款支付', setting: 'order_balance_pay' },
  7: { name: '抖音支付', setting: 'order_bytedance_pay' },
}
const balanceWay = 5
const mostRecharge = toCents(100000)

interface Bill {
  title: string
  /** in cents, always the platform's own sum */
  amount: number
  subject: PaySubject
}

const timesPaid = (orders: Order[]) => orders.reduce((sum, order) => sum + order.receipts.length, 0)

/** Of a checkout's orders those count that still wait: for their first money, else for the rest. */
function billFor(all: Order[]): Bill {
  const waiting = [0, 202].map((status) => all.filter((order) => order.order_status === status))
  const orders = waiting.find((some) => some.length) ?? all
  const amount = orders.reduce((sum, order) => sum + dueOf(order), 0)
  const title = `订单${orders.map((order) => order.order_sn).join('、')}`
  const ids = orders.map((order) => order.id)
  return { title, amount, subject: { kind: 'orders', ids, paid: timesPaid(orders) } }
}

/** The orders of one checkout. */
export function ordersOfTrade(db: Db, member: Member, tradeNumber: unknown): Order[] {
  const orders = db.orders.filter(
    (order) => order.member_id === member.id && order.out_trade_no === text(tradeNumber),
  )
  return orders.length ? orders : refuse('订单不存在', 404)
}

/** What a member wants to pay. Only a friend's call opens another member's order. */
function readBill(db: Db, member: Member, group: unknown, data: Record<string, unknown>): Bill {
  switch (group) {
    case 'order':
    case 'orderUnite':
      return billFor([orderOf(db, member, data.order_id)])
    case 'orderBatch':
    case 'orderUniteBatch':
      return billFor(ordersOfTrade(db, member, data.out_trade_no))
    case 'orderPeer': {
      const call = findOrRefuse(db.peerPays, data.peer_pay_id, '代付已失效')
      return billFor([findOrRefuse(db.orders, call.order_id)])
    }
    case 'recharge': {
      const amount = toCents(Number(data.money))
      if (db.settings.is_open_recharge !== '1') refuse('暂未开放充值')
      if (!(amount > 0 && amount <= mostRecharge)) refuse('请输入正确的充值金额')
      return { title: '余额充值', amount, subject: { kind: 'recharge' } }
    }
    case 'memberCard': {
      const card = findOrRefuse(db.memberCards, data.member_card_id, '会员卡已下架')
      const rule = card.rules.find((each) => each.validity === data.validity)
      if (!rule) refuse('请选择会员卡期限')
      const subject: PaySubject = { kind: 'card', card_id: card.id, validity: rule.validity }
      return { title: card.name, amount: toCents(rule.price), subject }
    }
  }
  refuse('暂不支持这种支付')
}

/** The money is there: whatever it was for happens now, once. */
function complete(db: Db, payment: Omit<Payment, 'id' | 'status' | 'created_at' | 'title'>) {
  const { subject, balance, outside } = payment
  const payer = findOrRefuse(db.members, payment.member_id)
  const way = ways[payment.pay_type].name
  const takeBalance = () => {
    if (balance) changeAccount(db, payer, 'money', -balance / 100, '支付')
  }
  if (subject.kind === 'orders') {
    const orders = subject.ids.map((id) => findOrRefuse(db.orders, id))
    const dues = orders.map(dueOf)
    // A presale's rest may be as much as its deposit was.
    if (timesPaid(orders) !== subject.paid) refuse('这笔款项已支付，请勿重复支付', 409)
    if (dues.reduce((sum, due) => sum + due, 0) !== balance + outside)
      refuse('订单金额已变动，请重新支付', 409)
    takeBalance()
    let left = balance
    for (const [at, order] of orders.entries()) {
      const part = Math.min(left, dues[at])
      left -= part
      const receipt = { payer_id: payer.id, balance: part, outside: dues[at] - part }
      receiveMoney(db, order, receipt, balance && outside ? `预存款+${way}` : way)
    }
  } else if (subject.kind === 'recharge') {
    const bonus = rechargeBonus(db.rechargeOffers, outside)
    changeAccount(db, payer, 'money', outside / 100, '余额充值')
    if (bonus) changeAccount(db, payer, 'money', bonus / 100, '充值赠送')
  } else {
    const card = findOrRefuse(db.memberCards, subject.card_id)
    const rule = card.rules.find((each) => each.validity === subject.validity)
    takeBalance()
    const end = Math.max(now(), payer.member_card?.end_time ?? 0) + (rule?.days ?? 0) * 86400
    payer.member_card = { id: card.id, name: card.name, status: 1, end_time: end }
  }
}

/** Pays from the balance at once, or begins a payment at an outside way. */
export function startPayment(db: Db, member: Member, sent: Record<string, unknown>) {
  const pay_type = Number(sent.pay_type)
  const way = ways[pay_type] ?? refuse('请选择支付方式')
  if (db.settings[way.setting] !== '1') refuse(`${way.name}暂未开放`)
  const { title, amount, subject } = readBill(
    db,
    member,
    sent.order_group,
    fromJson(sent.data) ?? {},
  )

  const purse = toCents(member.account.user_money)
  const mixed = String(sent.order_group).startsWith('orderUnite')
  if (pay_type === balanceWay) {
    if (mixed) refuse('请选择第三方支付！')
    if (subject.kind === 'recharge') refuse('充值不能使用预存款支付')
    complete(db, { member_id: member.id, pay_type, balance: amount, outside: 0, subject })
    return { config: [] }
  }
  if (mixed && !(purse > 0 && purse < amount)) refuse('当前余额不可使用混合支付')
  const balance = mixed ? purse : 0
  const payment: Payment = {
    id: randomUUID(),
    member_id: member.id,
    pay_type,
    title,
    outside: amount - balance,
    balance,
    status: 'waiting',
    subject,
    created_at: now(),
  }
  db.payments.push(payment)
  const config = { payment: payment.id }
  return { config: pay_type === 2 ? { config: JSON.stringify(config) } : config }
}

/** What the outside way says of a payment. Its first word counts. */
export function settlePayment(db: Db, payment: Payment, result: Payment['status']) {
  if (payment.status !== 'waiting') return
  payment.status = result === 'paid' ? 'failed' : result
  if (result !== 'paid') return
  // Nothing is charged for an order that was paid or closed meanwhile.
  complete(db, payment)
  payment.status = 'paid'
}
