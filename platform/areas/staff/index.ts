import type { Area } from '../../area'
import type { Tables } from '../../db'
import { staff } from './samples'

const tables = { staff }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '员工',
  tables,
  private: { shop: { staff: ['id_number', 'remark'] } },
} satisfies Area
