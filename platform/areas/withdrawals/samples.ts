import { daysAgo } from '../../core'
import { type Holder, ofMember, ofShop } from '../accounts/holders'

export const accountTypeNames: Record<number, string> = { 1: '银联卡', 2: '微信', 3: '支付宝' }
/** The account type for a withdrawal to the member's own balance. */
export const toBalance = 4

export interface BankAccount extends Holder {
  id: number
  account_type: number
  realname: string
  mobile: string
  account_number: string
  ali_number: string
  branch_bank_name: string
  is_default: 0 | 1
}

export interface Withdrawal extends Holder {
  id: number
  withdraw_no: string
  /** The member who applied. A withdrawal to the balance goes to this member. */
  applicant_id: number
  account_type: number
  /** a copy of the account's details at the time of the request */
  realname: string
  mobile: string
  number: string
  /** in cents */
  cash: number
  /** 0 in review, 1 paid, -1 rejected */
  state: 0 | 1 | -1
  memo: string
  payment_date: number
  created_at: number
}

export const withdrawRules = () => ({
  isOpen: true,
  /** the account types that can receive money */
  accountTypes: [1, 3],
  /** the minimum withdrawal in cents */
  lowest: 1000,
})

export const banks = ['工商', '农业', '建设', '交通', '招商', '江苏', '南京'].map((name, at) => ({
  id: at + 1,
  bank_name: `${name}银行`,
}))

const zhou = { ...ofShop(1), realname: '周志强', mobile: '13800000003' }
const he = { ...ofMember(7), realname: '何俊杰', mobile: '13800000007' }

export function bankAccounts(): BankAccount[] {
  const none = { account_number: '', ali_number: '', branch_bank_name: '', is_default: 0 } as const
  const card = (account_number: string, branch_bank_name: string) =>
    ({ ...none, account_type: 1, account_number, branch_bank_name, is_default: 1 }) as const
  return [
    { id: 1, ...zhou, ...card('6222024301000012345', '工商银行鼓楼支行') },
    { id: 2, ...zhou, ...none, account_type: 3, ali_number: 'jinxiu@example.com' },
    { id: 3, ...he, ...card('6214830250006789', '招商银行新街口支行') },
    { id: 4, ...he, ...none, account_type: 2, account_number: 'junjie_he' },
  ]
}

export function withdrawals(): Withdrawal[] {
  const sample = (
    id: number,
    who: typeof he,
    days: number,
    cash: number,
    memo = '',
  ): Withdrawal => ({
    id,
    ...who,
    withdraw_no: `TX${100000 + id}`,
    applicant_id: who.member_id || 3,
    account_type: 1,
    number: bankAccounts().find(({ mobile }) => mobile === who.mobile)?.account_number ?? '',
    cash: cash * 100,
    state: memo ? -1 : 1,
    memo,
    payment_date: memo ? 0 : daysAgo(days - 1),
    created_at: daysAgo(days),
  })
  return [
    sample(1, zhou, 66, 50000),
    sample(2, he, 45, 1400),
    sample(3, zhou, 28, 30000, '开户行名称有误，请核对后重新申请'),
    sample(4, zhou, 25, 30000),
    sample(5, he, 20, 1000, '持卡人姓名与实名信息不一致'),
    sample(6, he, 18, 1000),
  ]
}
