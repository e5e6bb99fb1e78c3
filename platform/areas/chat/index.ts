import type { Area } from '../../area'
import type { Tables } from '../../db'
import { actions } from './backstage'
import { type ChatMessage, messages } from './samples'

const tables = {
  messages,
  /** the open customer-service chats: each hears every new line */
  chats: () => new Set<(line: ChatMessage) => void>(),
}

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '客服',
  tables,
  menus: {
    member: [
      { title: '联系客服', icon: 'iconkefu1', url: '/pages/product/service/index', order: 90 },
    ],
  },
  actions,
} satisfies Area
