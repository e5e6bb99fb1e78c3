/*
 * Assembles the card area from its tables, endpoints, payment group and order hooks. Growth is
 * earned when an order finishes and taken back on a refund; the held cards start empty.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { cardsModule } from './endpoints'
import { earnGrowth, takeBackGrowth } from './growth'
import { memberCard } from './paying'
import { type HeldCard, memberCards } from './samples'

const tables = { memberCards, heldCards: (): HeldCard[] => [] }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '会员卡',
  tables,
  endpoints: [cardsModule],
  payGroups: { memberCard },
  on: { orderFinished: earnGrowth, orderRefunded: takeBackGrowth },
} satisfies Area
