import type { Status } from '@/components/status-tag/status'
import { statusOptions } from '@/components/status-tag/status'
import { formatDate, int, keepTwoDecimal, type Num, toCents } from '@/utils'
import type { BankAccount, RechargeOffer, Withdrawal } from './types'

/** Formats a time with a two-digit year, for narrow rows. */
export const shortTime = (time: unknown) => formatDate(time, 'YY/MM/DD HH:mm:ss')

/** Whether this is a valid amount for a payment: above 0 and without fractions of a cent. */
export const isPositiveAmount = (typed: Num) =>
  /^\d*\.?\d{0,2}$/.test(String(typed)) && Number(typed) > 0

/** The bonus for a top-up: that of the highest offer whose amount is reached. */
export const bonusOf = (offers: readonly RechargeOffer[], amount: Num): Num =>
  offers.filter(({ price }) => toCents(price) <= toCents(amount)).pop()?.give_price ?? 0

// our choice: the codes 1 to 3 of `account_type`.
export const BANK_CARD = 1
const WECHAT = 2
export const ALIPAY = 3
/** The account type for withdrawals to the member's own balance on the platform. */
export const TO_BALANCE = 4
export const ACCOUNT_TYPES: Record<string, string> = { 1: '银联卡', 2: '微信', 3: '支付宝' }

/** The code of an account's type, or undefined if it is missing or unknown. */
export const accountTypeCode = ({ account_type }: Partial<BankAccount>) =>
  ACCOUNT_TYPES[int(account_type)] ? int(account_type) : undefined

/** An account's type, found by its code, by its name, or by the field that contains its number. */
export function accountTypeOf(account: BankAccount): number {
  const { account_type_name, ali_number, account_number } = account
  const named = [WECHAT, ALIPAY].find((code) => account_type_name?.includes(ACCOUNT_TYPES[code]))
  const otherwise = ali_number && !account_number ? ALIPAY : BANK_CARD
  return accountTypeCode(account) ?? named ?? otherwise
}

/** The branch after a bank was picked: its name changes, but what was typed of the branch stays. */
export function branchAt(bank: string, typed: string, banks: readonly string[]): string {
  const names = banks
    .map((name) => name.replace(/^中国(?!银行$)/, ''))
    .flatMap((name) => [name, `中国${name}`])
  const before = names.filter((name) => typed.startsWith(name)).sort((a, b) => b.length - a.length)
  return bank + typed.slice(before[0]?.length ?? 0)
}

export const isOpenAccount = ({ is_open }: BankAccount) => Number(is_open) > 0
export const accountNumber = (account: BankAccount) => account.account_number || account.ali_number
export const accountHolder = ({ realname, branch_bank_name, mobile }: BankAccount) =>
  [realname, branch_bank_name, mobile].filter(Boolean).join(' ')

/** Why this amount cannot be withdrawn, or undefined if it can. */
export function withdrawalObstacle(typed: string, lowest: Num, available: Num): string | undefined {
  if (!typed) return '请输入提现金额'
  if (!isPositiveAmount(typed)) return '请输入正确的提现金额'
  if (toCents(typed) < toCents(lowest)) return `至少提现${keepTwoDecimal(lowest)}元`
  if (toCents(typed) > toCents(available)) return '超出可提现金额'
  return undefined
}

export const withdrawalTarget = ({ account_type, mobile }: Withdrawal) =>
  int(account_type) === TO_BALANCE ? '余额' : `${ACCOUNT_TYPES[account_type] ?? '账号'} - ${mobile}`

export const WITHDRAWAL_STATES: Record<string, Status> = {
  0: { text: '审核中', tone: 'waiting' },
  1: { text: '已通过', tone: 'done' },
  [-1]: { text: '已拒绝', tone: 'failed' },
}

/** A tab for all records and one for each state. The first one sends no state. */
export const stateTabs = (states: Record<string, Status>) => [
  { label: '全部', value: '' },
  ...statusOptions(states),
]
