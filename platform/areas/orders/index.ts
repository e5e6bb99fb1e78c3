import type { Area } from '../../area'
import type { Tables } from '../../db'
import { actions, views } from './backstage'
import { ordersModule } from './endpoints'
import { payGroups } from './paying'
import { passTime } from './rules'
import { orders } from './samples'

const tables = { orders }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '订单',
  tables,
  endpoints: [ordersModule],
  private: {
    member: {
      // A friend who is asked to pay sees what was bought, but neither where nor when it is needed.
      orders: [
        'buyer_message',
        'receiver',
        'invoice',
        'pickup',
        'lines.location',
        'lines.planDate',
        'lines.fleet',
      ],
    },
  },
  payGroups,
  passTime,
  actions,
  views,
} satisfies Area
