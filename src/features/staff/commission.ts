import type { Id, Num } from '@/utils'
import type { ShareRequest } from './useShareReview'

/** The three values of a commission, with their labels and units. */
export const figureFields = [
  { name: 'base_money', label: '基础卖价', unit: '元' },
  { name: 'base_commission', label: '基础分佣', unit: '元' },
  { name: 'over_percent', label: '超标比例%', unit: '%' },
] as const
export const figureLabels = Object.fromEntries(figureFields.map(({ name, label }) => [name, label]))
export type Figures = Partial<Record<(typeof figureFields)[number]['name'], Num>>

export const figuresOf = (record: Figures) =>
  figureFields.map(({ name, label }) => ({
    title: label,
    value: `${record[name] ?? ''}` || '\u00a0',
  }))

/** A shop's special commission on one of its products. */
export interface CommissionRule extends Figures {
  id?: Id
  merchant_id?: Id
  title: string
  product_id: Id
  product?: { name?: string } | null
  status: Num
  create_at?: Num
  update_at?: Num
}

/** A member's application for a commission rule, with the values agreed for that member. */
export interface RuleAuth extends ShareRequest, Figures {
  book_id?: Id
  rule_template_id?: Id
  realname: string
  mobile: string
  identity_card?: string
  /** the applicant's reason */
  title: string
  /** whether the applicant agrees */
  status: Num
  /** the shop's decision: 0 rejected, 1 approved, 2 in review */
  state: Num
}
