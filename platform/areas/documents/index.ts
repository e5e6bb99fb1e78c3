/*
 * Registers the documents area with its tables, endpoints and staff menu entry, and names
 * `synopsis` and `content` as private fields.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { documentsModule } from './endpoints'
import { type DocumentGrant, documents } from './samples'

/**
 * `documentGrants` starts empty and gets a row each time a document is shared.
 */
const tables = { documents, documentGrants: (): DocumentGrant[] => [] }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '内部资料',
  tables,
  endpoints: [documentsModule],
  private: { shop: { documents: ['synopsis', 'content'] } },
  menus: {
    staff: [
      {
        group: '更多服务',
        title: '内部资料',
        icon: 'iconguizewendang',
        url: '/pages/staff/single/list',
        order: 10,
      },
    ],
  },
} satisfies Area
