import type { BookingAction } from './actions'
import { type Capsule, importTags, originTags, writerCapsules } from './card'
import type { Plan } from './types'

/** What the cards of one page show of a booking, and what they offer. */
export interface CardKind<Row extends Plan = Plan> {
  /** stands before the status name */
  status?: string
  /** the tags that say where the booking came from */
  origins: (plan: Plan) => string[]
  tables?: boolean
  /** in place of the three amounts */
  money?: (plan: Row) => Capsule[]
  /** the capsules after the advisor's */
  people: (plan: Row) => Capsule[]
  /** a customer's purchases lead to the booking's own page */
  opensDetail?: boolean
  actions: BookingAction[]
}

export const venueCard: CardKind = {
  origins: originTags,
  people: writerCapsules,
  opensDetail: true,
  actions: ['history', 'delete', 'erp', 'edit'],
}

export const detailCard: CardKind = {
  origins: importTags,
  tables: true,
  people: (plan) => writerCapsules(plan, true),
  actions: ['dishes', 'share', 'history', 'delete', 'edit'],
}

export const roomCard: CardKind = { ...detailCard, opensDetail: true }

export const gridCard: CardKind = {
  status: '状态：',
  origins: importTags,
  tables: true,
  people: writerCapsules,
  actions: ['share', 'history', 'delete', 'edit'],
}
