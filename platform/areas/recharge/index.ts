/*
 * Registers recharging as an area: the table of offers, the endpoint that lists them, and the pay
 * group that bills and credits a recharge.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { rechargeModule } from './endpoints'
import { recharge } from './paying'
import { rechargeOffers } from './samples'

const tables = { rechargeOffers }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '充值',
  tables,
  endpoints: [rechargeModule],
  payGroups: { recharge },
} satisfies Area
