import type { Area } from '../../area'
import type { Tables } from '../../db'
import { homeModule } from './endpoints'
import { decorations, storefront } from './samples'

const tables = { storefront, decorations }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '首页',
  tables,
  endpoints: [homeModule],
} satisfies Area
