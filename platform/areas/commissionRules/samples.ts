import { DAY, now } from '../../core'
import { products } from '../products/samples'

/** The base amount and commission in yuan and the rate in per cent, as typed. Empty if not set. */
export interface Figures {
  base_money: string
  base_commission: string
  over_percent: string
}

/** A shop's special commission on one of its products. */
export interface CommissionRule extends Figures {
  id: number
  merchant_id: number
  title: string
  product_id: number
  status: 0 | 1
  create_at: number
  update_at: number
}

/** A member's application for a commission rule, with the figures agreed for that member. */
export interface RuleAuth extends Figures {
  id: number
  merchant_id: number
  member_id: number
  rule_template_id: number
  realname: string
  mobile: string
  /** the applicant's reason */
  title: string
  /** whether the applicant agrees */
  status: 0 | 1
  /** 0 rejected, 1 approved, 2 in review */
  state: 0 | 1 | 2
  create_at: number
  update_at: number
}

const figures = { base_money: '2888', base_commission: '120', over_percent: '20' }
// A rule's link contains its time of creation. A fixed time keeps the sample links valid.
const founded = Date.UTC(2025, 2, 1) / 1000

export const commissionRules = (): CommissionRule[] =>
  products()
    .filter((product) => product.merchant_id === 1)
    .slice(0, 2)
    .map((product, at) => ({
      id: at + 1,
      merchant_id: 1,
      title: at ? '淡季推荐奖励' : '婚宴转介绍',
      product_id: product.id,
      ...figures,
      status: at ? 0 : 1,
      create_at: founded,
      update_at: founded,
    }))

export const ruleAuths = (): RuleAuth[] =>
  (
    [
      [7, '何俊杰', '常年带新人看场地', 1],
      [5, '许红梅', '介绍成功的新人都要订酒席', 2],
    ] as const
  ).map(([member_id, realname, title, state], at) => ({
    id: at + 1,
    merchant_id: 1,
    member_id,
    rule_template_id: 1,
    realname,
    mobile: `${13800000000 + member_id}`,
    title,
    ...figures,
    status: 1,
    state,
    create_at: now() - (9 - at * 8) * DAY,
    update_at: now() - DAY,
  }))
