import * as member from '@/api/member'
import * as centre from '@/api/merchantCentre'
import * as merchants from '@/api/merchants'
import * as promoter from '@/api/promoter'
import { loadMember } from '@/features/member/member'
import { $http } from '@/utils'
import type { MenuEntry } from '@/utils/constData'
import type { Answer } from '@/utils/http'
import type { AccountAnswer } from './types'

/**
 * Whose money a page shows. The pages are shared, and the tables in this file contain the
 * differences.
 */
export type MoneyKind = 'member' | 'merchant' | 'promoter'
/** The kinds with an account history. */
export type AccountKind = Exclude<MoneyKind, 'promoter'>
/** The kinds that can withdraw money. */
export type PayoutKind = Exclude<MoneyKind, 'member'>

interface Account {
  load: () => Promise<Answer<AccountAnswer>>
  titles: { held: string; gained: string; spent: string }
  entries: MenuEntry[]
  /** the endpoint of the account's history */
  log: string
}

const billEntries = (url: string, income: string, spending: string): MenuEntry[] => [
  { title: '账单记录', icon: 'iconchongzhijilu', url },
  { title: income, icon: 'iconerjiye-yucunkuan', url: `${url}?state=2` },
  { title: spending, icon: 'icondaifukuan', url: `${url}?state=3` },
]

export const ACCOUNTS: Record<AccountKind, Account> = {
  member: {
    load: loadMember,
    titles: { held: '总资产(元)', gained: '累计充值(元)', spent: '累计消费(元)' },
    entries: [
      ...billEntries('/pages/user/account/bill', '充值记录', '消费记录'),
      { title: '积分中心', icon: 'iconjifenqia', url: '/pages/user/account/integral' },
    ],
    log: member.creditsLogList,
  },
  merchant: {
    load: () => $http.get(centre.merchantAccount),
    titles: { held: '当前资产(元)', gained: '累计收入(元)', spent: '累计支出(元)' },
    entries: billEntries('/pages/merchant/account/bill', '收入记录', '支出记录'),
    log: centre.creditsLogList,
  },
}

/** For each kind: its endpoints, its pages, and the field with the amount that can be withdrawn. */
export const PAYOUTS = {
  merchant: { api: merchants, pages: '/pages/merchant', available: 'user_money' },
  promoter: { api: promoter, pages: '/pages/distribution', available: 'user_brokerage' },
} as const satisfies Record<PayoutKind, object>
