import type { Id, Num } from '@/utils'

/** A balance with its totals. Spent amounts are negative. */
export interface MoneyAccount {
  user_money?: Num
  accumulate_money?: Num
  consume_money?: Num
  frozen_money?: Num
}

export interface AccountAnswer {
  account?: MoneyAccount
  /** why a shop's money is frozen; `explain` is HTML */
  frozen_text?: { title?: string; text?: string; explain?: string }
}

/** An entry in the history of a balance, of points or of the growth value. */
export interface Movement {
  id?: Id
  remark: string
  created_at: Num
  num: Num
  /** the balance after this entry */
  new_num?: Num
}

export interface RechargeOffer {
  price: Num
  give_price: Num
}

/** A bank or Alipay account for withdrawals. */
export interface BankAccount {
  id: Id
  /** our choice: the kind of account as a code of `ACCOUNT_TYPES`. */
  account_type?: Num
  account_type_name?: string
  realname: string
  mobile: string
  account_number: string
  ali_number: string
  branch_bank_name: string
  is_default: Num
  /** whether the platform currently pays to this type of account */
  is_open?: Num | boolean
}

export interface WithdrawConfig {
  /** 0: withdrawals are disabled */
  withdraw_is_open?: Num
  withdraw_account?: Num[]
  withdraw_lowest_money?: Num
  promoter?: { user_money?: Num; user_brokerage?: Num }
}

export interface Withdrawal {
  withdraw_no: string
  realname: string
  account_type: Num
  mobile: string
  cash: Num
  created_at: Num
  state: Num
  payment_date: Num
  memo?: string
}
