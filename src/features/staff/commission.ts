import type { Id, Num } from '@/utils'
import type { ShareRequest } from './useShareReview'

/** The three figures of a commission, with their labels and units. */
export const figureFields = [
  { name: 'base_money', label: '基础卖价', unit: '元' },
  { name: 'base_commission', label: '基础分佣', unit: '元' },
  { name: 'over_percent', label: '超标比例%', unit: '%' },
] as const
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

/** Somebody's application to earn by a rule, with the figures that hold for them. */
export interface RuleAuth extends ShareRequest, Figures {
  book_id?: Id
  rule_template_id?: Id
  realname: string
  mobile: string
  identity_card?: string
  /** the applicant's reason */
  title: string
  /** the applicant agrees */
  status: Num
  /** the shop's review: 0 refused, 1 approved, 2 not yet decided */
  state: Num
}
