import { randomUUID } from 'node:crypto'
import { gather } from '../../area'
import { findOrRefuse, fromJson, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import { balanceOf, changeAccount } from '../members/rules'
import type { Member } from '../members/samples'
import type { Payment } from './samples'

const ways: Record<number, { name: string; setting: string }> = {
  1: { name: '微信支付', setting: 'order_wechat_pay' },
  2: { name: '支付宝支付', setting: 'order_ali_pay' },
  5: { name: '预存款支付', setting: 'order_balance_pay' },
  7: { name: '抖音支付', setting: 'order_bytedance_pay' },
}
const balanceWay = 5

export interface Bill<Subject> {
  title: string
  /** in cents, always calculated by the platform */
  amount: number
  /** what `check` and `complete` need to know about the purchase */
  subject: Subject
}

/** A completed payment, in cents. */
export interface Paid {
  payer: Member
  balance: number
  outside: number
  /** the payment method as the payer sees it, such as "微信支付" */
  way: string
}

/** Something that can be paid for, such as an order or a top-up. */
export interface PayGroup<Subject = unknown> {
  /** Creates the bill for a payment request's `data`. Refuses if this member cannot pay it. */
  bill(db: Db, member: Member, data: Record<string, unknown>): Bill<Subject>
  /** Refuses if it was paid, closed or sold out since the bill. It runs before any money moves. */
  check?(db: Db, subject: Subject, paid: Paid): void
  complete(db: Db, subject: Subject, paid: Paid): void
  /** the balance pays as much as it can, and a payment provider the rest */
  mixed?: boolean
  /** the reason why the balance cannot pay for it */
  noBalance?: string
  /** ignores the site settings that disable payment methods */
  everyWay?: boolean
}

function groupNamed(db: Db, name: string): PayGroup {
  return gather(db.areas, (area) => area.payGroups).get(name) ?? refuse('暂不支持这种支付')
}

/** Completes a payment and hands over what was paid for. */
function complete(db: Db, payment: Omit<Payment, 'id' | 'status' | 'created_at'>) {
  const { subject, balance, outside } = payment
  const group = groupNamed(db, payment.group)
  const payer = findOrRefuse(db.members, payment.member_id)
  const { name } = ways[payment.pay_type]
  const paid = { payer, balance, outside, way: balance && outside ? `预存款+${name}` : name }
  group.check?.(db, subject, paid)
  if (balance) changeAccount(db, payer, 'money', -balance, `支付：${payment.title}`)
  group.complete(db, subject, paid)
}

/** Pays from the balance at once, or starts a payment with a payment provider. */
export function startPayment(db: Db, member: Member, sent: Record<string, unknown>) {
  const pay_type = Number(sent.pay_type)
  const way = ways[pay_type] ?? refuse('请选择支付方式')
  const group = text(sent.order_group)
  const { bill, mixed, noBalance, everyWay } = groupNamed(db, group)
  if (!everyWay && db.settings[way.setting] !== '1') refuse(`${way.name}暂未开放`)
  const { title, amount, subject } = bill(db, member, fromJson(sent.data) ?? {})

  const purse = balanceOf(db, member)
  if (pay_type === balanceWay) {
    if (mixed) refuse('请选择第三方支付！')
    if (noBalance) refuse(noBalance)
    const parts = { balance: amount, outside: 0 }
    complete(db, { member_id: member.id, pay_type, title, ...parts, group, subject })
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
    group,
    subject,
    created_at: now(),
  }
  db.payments.push(payment)
  const config = { payment: payment.id }
  return { config: pay_type === 2 ? { config: JSON.stringify(config) } : config }
}

/** Handles the provider's result of a payment. Only the first result counts. */
export function settlePayment(db: Db, payment: Payment, result: Payment['status']) {
  if (payment.status !== 'waiting') return
  payment.status = result === 'paid' ? 'failed' : result
  if (result !== 'paid') return
  // This refuses if the order was paid or closed in the meantime, and then nothing is charged.
  complete(db, payment)
  payment.status = 'paid'
}
