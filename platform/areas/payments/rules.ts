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
  /** in cents, always the platform's own sum */
  amount: number
  /** what the group needs to know once the money has come */
  subject: Subject
}

/** Money that has come, in cents. */
export interface Paid {
  payer: Member
  balance: number
  outside: number
  /** as the payer reads it: "微信支付" */
  way: string
}

/** One kind of thing that can be paid. */
export interface PayGroup<Subject = unknown> {
  /** what `data` from the app asks to pay; refuses what this member can't */
  bill(db: Db, member: Member, data: Record<string, unknown>): Bill<Subject>
  /** refuses, before any money moves, what was paid, closed or sold out since the bill */
  check?(db: Db, subject: Subject, paid: Paid): void
  complete(db: Db, subject: Subject, paid: Paid): void
  /** the balance pays what it can, an outside way the rest */
  mixed?: boolean
  /** why the balance can't pay it */
  noBalance?: string
  /** The site's switches for the ways of paying do not apply to it. */
  everyWay?: boolean
}

function groupNamed(db: Db, name: string): PayGroup {
  return gather(db.areas, (area) => area.payGroups).get(name) ?? refuse('暂不支持这种支付')
}

/** The money is there: whatever it was for happens now, once. */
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

/** Pays from the balance at once, or begins a payment at an outside way. */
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

/** What the outside way says of a payment. Its first word counts. */
export function settlePayment(db: Db, payment: Payment, result: Payment['status']) {
  if (payment.status !== 'waiting') return
  payment.status = result === 'paid' ? 'failed' : result
  if (result !== 'paid') return
  // Nothing is charged for an order that was paid or closed meanwhile.
  complete(db, payment)
  payment.status = 'paid'
}
