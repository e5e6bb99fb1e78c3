import type { Area } from '../../area'
import type { Tables } from '../../db'
import { views } from './backstage'
import { virtualsModule } from './endpoints'
import { virtualCodes } from './samples'

const tables = { virtualCodes }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '核销码',
  tables,
  endpoints: [virtualsModule],
  menus: {
    member: [{ title: '核销码', icon: 'iconerweima', url: '/pages/user/virtual/index', order: 30 }],
  },
  views,
} satisfies Area
