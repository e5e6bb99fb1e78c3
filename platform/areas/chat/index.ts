/*
 * Registers the customer-service area: its tables, question endpoints, menus for members and
 * merchants, and the backstage actions and views.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { actions, views } from './backstage'
import { questionsModule } from './endpoints'
import { type ChatMessage, messages, questions } from './samples'

/**
 * `chats` holds functions instead of records. It starts empty; `openChat` adds one function for
 * its socket and removes it on close.
 */
const tables = {
  messages,
  questions,
  /** the open customer-service chats, which are called with every new message */
  chats: () => new Set<(line: ChatMessage, route: string) => void>(),
}

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '客服',
  tables,
  endpoints: [questionsModule],
  private: { member: { messages: ['content'] } },
  menus: {
    member: [
      { title: '联系客服', icon: 'iconkefu1', url: '/pages/product/service/index', order: 90 },
    ],
    merchant: [
      {
        group: '店铺管理',
        title: '商户客服',
        icon: 'iconkefu1',
        url: '/pages/merchant/service/index',
      },
    ],
  },
  actions,
  views,
} satisfies Area
