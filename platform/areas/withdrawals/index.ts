/*
 * Assembles the withdrawal area: tables, endpoints, the merchant menu and the backstage review.
 * The view lists the requests in state 0 with their ids, and the two actions take such an id to
 * accept or refuse it. withdrawRules is registered beside the tables but holds a single settings
 * object.
 */
import { money } from '../../amounts'
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { modules } from './endpoints'
import { acceptWithdrawal, refuseWithdrawal } from './rules'
import { accountTypeNames, bankAccounts, withdrawals, withdrawRules } from './samples'

const tables = { bankAccounts, withdrawals, withdrawRules }

/**
 * Gives db.bankAccounts, db.withdrawals and db.withdrawRules their types wherever Db is used.
 */
declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

/**
 * The entries differ only in title, icon and page, so they stay together in one group.
 */
const entry = (title: string, icon: string, page: string) =>
  ({ group: '财务管理', title, icon, url: `/pages/merchant/${page}`, order: 20 }) as const

export default {
  title: '提现',
  tables,
  endpoints: modules,
  private: {
    member: {
      bankAccounts: ['realname', 'account_number', 'ali_number'],
      withdrawals: ['realname', 'number'],
    },
  },
  menus: {
    merchant: [
      entry('申请提现', 'iconwoyaotixian', 'cash/cash'),
      entry('提现记录', 'icontixianjilu', 'cash/list'),
      entry('提现账号', 'icontixianzhanghao', 'withdraw/withdraw'),
    ],
  },
  views: [
    {
      title: '待审核的提现',
      heads: ['编号', '申请人', '金额', '提现到'],
      // A withdrawal to the balance has type 4, which has no entry in accountTypeNames, so the
      // fallback name is shown and the number is empty.
      rows: (db) =>
        db.withdrawals
          .filter(({ state }) => state === 0)
          .map(({ id, realname, cash, account_type, number }) => [
            id,
            realname,
            money(cash),
            `${accountTypeNames[account_type] ?? '余额'} ${number}`,
          ]),
    },
  ],
  actions: [
    {
      title: '通过提现',
      fields: { id: '提现编号' },
      run: (db, { id }) => acceptWithdrawal(db, id),
    },
    {
      title: '拒绝提现',
      fields: { id: '提现编号', reason: '原因' },
      // A blank reason is refused, and the request then stays in review.
      run: (db, { id, reason }) => refuseWithdrawal(db, id, reason),
    },
  ],
} satisfies Area
