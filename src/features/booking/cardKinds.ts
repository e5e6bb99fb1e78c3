import type { BookingAction } from './actions'
import { type Capsule, importTags, originTags, writerCapsules } from './card'
import type { Plan } from './types'

/** The content and buttons of booking cards on one page. */
export interface CardKind<Row extends Plan = Plan> {
  /** the label before the status */
  status?: string
  /** the tags for where the booking came from */
  origins: (plan: Plan) => string[]
  tables?: boolean
  /** replaces the three amounts */
  money?: (plan: Row) => Capsule[]
  /** the capsules after the advisor's */
  people: (plan: Row) => Capsule[]
  /** a tap on a customer's online orders opens the booking's own page */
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
