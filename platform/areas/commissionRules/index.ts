/*
 * Registers the special commission area: its tables, the endpoints for rules and applications, the
 * fields listed as private and the merchant's menu entry.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { applicationsModule, rulesModule } from './endpoints'
import { commissionRules, ruleAuths } from './samples'

const tables = { commissionRules, ruleAuths }

/**
 * Takes the types from `tables`, so a table added there also appears on Db.
 */
declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '特殊佣金',
  tables,
  endpoints: [rulesModule, applicationsModule],
  private: { shop: { commissionRules: ['title'], ruleAuths: ['realname', 'mobile'] } },
  menus: {
    merchant: [
      {
        group: '营销推广',
        title: '特殊佣金',
        icon: 'icontuiguangzhuanqian',
        url: '/pages/merchant/exrule/index',
        order: 70,
      },
    ],
  },
} satisfies Area
