import type { Area } from '../../area'
import type { Tables } from '../../db'
import { objectStoreModule } from './endpoints'

const tables = {
  /** the upload tokens, each with the path it may write to and when it expires */
  storeGrants: () => new Map<string, { path: string; expires_at: number }>(),
  storedObjects: () => new Map<string, Blob>(),
}

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '对象存储',
  tables,
  endpoints: [objectStoreModule],
  menus: {
    member: [
      { title: '文件管理', icon: 'iconziliaoguanli', url: '/pages/user/file/index', order: 90 },
    ],
  },
} satisfies Area
