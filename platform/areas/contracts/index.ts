/*
 * Registers the contracts area and ties it to orders. A newly placed order goes to draftFor, which
 * creates the contract it needs, and a repriced one to followPrice, which updates the amounts and
 * may require a new signature.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { draftFor, followPrice } from './drafting'
import { memberContractsModule } from './memberContracts'
import { orderContractsModule } from './orderContracts'
import { contracts, contractTemplates, memberContracts } from './samples'
import { templatesModule } from './templates'

/**
 * These keys become the table names on Db, such as db.contractTemplates.
 */
const tables = { contracts, contractTemplates, memberContracts }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '合同',
  tables,
  endpoints: [orderContractsModule, templatesModule, memberContractsModule],
  private: {
    shop: { contracts: ['name_a', 'content'], contractTemplates: [] },
    member: { memberContracts: ['name_a', 'content'] },
  },
  menus: {
    merchant: [
      {
        group: '订单管理',
        title: '合同模板',
        icon: 'iconzhipiao',
        url: '/pages/merchant/contracts/index',
        order: 30,
      },
    ],
  },
  on: { orderPlaced: draftFor, orderRepriced: followPrice },
} satisfies Area
