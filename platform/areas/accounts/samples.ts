import { toCents } from '../../amounts'
import { daysAgo } from '../../core'
import { commissions } from '../promoters/samples'
import { withdrawals } from '../withdrawals/samples'
import { type Holder, ofMember, ofShop, withdrawnKind } from './holders'

/** The accounts of a member: balance, points and growth value. A shop has only the balance. */
export type CreditKind = 'money' | 'integral' | 'growth'

/**
 * One entry in an account's log. Every amount earned, paid, refunded or withdrawn is one of these.
 */
export interface Credit extends Holder {
  id: number
  kind: CreditKind | 'brokerage'
  /** cents or whole points; positive for income */
  num: number
  /** reverses an earlier entry: a refund lowers the spent total instead of counting as income */
  undoes?: boolean
  remark: string
  created_at: number
}

type Entry = Omit<Credit, 'id'>

/** Amounts of money are given in yuan. */
const story = (
  holder: Holder,
  kind: CreditKind,
  lines: [days: number, num: number, remark: string][],
): Entry[] =>
  lines.map(([days, num, remark]) => ({
    ...holder,
    kind,
    num: kind === 'money' ? toCents(num) : num,
    remark,
    created_at: daysAgo(days),
  }))

const earned = (): Entry[] =>
  commissions()
    .filter(({ state }) => state === 1)
    .map((each) => ({
      ...ofMember(each.member_id),
      kind: 'brokerage',
      num: each.amount,
      remark: '佣金结算',
      created_at: each.accomplish_time,
    }))

const withdrawn = (): Entry[] =>
  withdrawals().flatMap(({ member_id, merchant_id, cash, state, created_at }) => {
    const holder = { member_id, merchant_id }
    const asked = { ...holder, kind: withdrawnKind(holder), num: -cash, created_at }
    const back = { ...asked, num: cash, undoes: true, created_at: created_at + 3600 }
    return [{ ...asked, remark: '提现' }, ...(state < 0 ? [{ ...back, remark: '提现退回' }] : [])]
  })

/** The history behind the balances of the sample members and the sample shop, oldest first. */
export const credits = (): Credit[] =>
  [
    ...story(ofMember(1), 'integral', [
      [120, 100, '注册赠送'],
      [53, 200, '购物送积分'],
      [50, 20, '评价送积分'],
    ]),
    ...story(ofMember(2), 'money', [
      [150, 4600, '余额充值'],
      [149, -238, '支付：金卡会员'],
      [96, -1682, '支付：喜糖礼盒'],
      [62, 20000, '余额充值'],
      [61.99, 400, '充值赠送'],
      [35, -3080, '支付：婚纱照定金'],
    ]),
    ...story(ofMember(2), 'integral', [
      [160, 100, '注册赠送'],
      [89, 1820, '购物送积分'],
      [35, -800, '下单抵扣'],
      [23, 3080, '购物送积分'],
    ]),
    ...story(ofMember(2), 'growth', [
      [149, 1000, '开通会员卡'],
      [89, 180, '完成订单'],
      [23, 320, '完成订单'],
    ]),
    ...story(ofShop(1), 'money', [
      [88, 46800, '订单结算：锦绣厅婚宴'],
      [74, 12800, '订单结算：寿宴'],
      [70, -2400, '年度软件服务费'],
      [52, 38600, '订单结算：草坪婚礼'],
      [31, 6880, '订单结算：宝宝宴'],
      [16, 21800, '订单结算：答谢宴'],
      [4, 3288.5, '订单结算：试菜宴'],
    ]),
    ...earned(),
    ...withdrawn(),
  ]
    .sort((a, b) => a.created_at - b.created_at)
    .map((entry, at) => ({ id: at + 1, ...entry }))
