/*
 * Gives shops and promoters the same endpoints for payout accounts and withdrawals. withdrawing is
 * called once for each side, with that side's paths and a function that names the holder a call
 * acts for. Accounts and requests are then looked up through that holder, so an id that belongs to
 * somebody else is not found. Account bodies go through readAccount before they are stored, and
 * requests go on to askToWithdraw.
 */
import * as merchants from '../../../src/api/merchants'
import * as promoter from '../../../src/api/promoter'
import { money } from '../../amounts'
import { add, type Call, findOrRefuse, type Module, refuse, remove, text } from '../../core'
import { readFlag } from '../../fields'
import { type Holder, ofMember, ofShop } from '../accounts/holders'
import { heldBy } from '../accounts/log'
import { askToWithdraw, availableTo } from './rules'
import { accountTypeNames, type BankAccount, banks } from './samples'

/**
 * Type 1 needs an account number and a branch, type 2 a number, and type 3 an ali_number. Fields
 * that the type does not use are blanked, so switching from 1 to 3 on an update leaves no old bank
 * details behind.
 */
function readAccount(body: Call['body']): Omit<BankAccount, 'id' | keyof Holder> {
  const account_type = Number(body.account_type)
  // Text that is no number becomes NaN, finds no name and is refused too.
  if (!accountTypeNames[account_type]) refuse('请选择账号类型')
  const required = (name: string, label: string) => text(body[name]) || refuse(`请输入${label}`)
  return {
    account_type,
    realname: required('realname', '真实姓名'),
    mobile: required('mobile', '手机号码'),
    account_number: account_type === 3 ? '' : required('account_number', '账号'),
    ali_number: account_type === 3 ? required('ali_number', '支付宝账号') : '',
    branch_bank_name: account_type === 1 ? required('branch_bank_name', '开户支行') : '',
    is_default: readFlag(body.is_default),
  }
}

/** Shops and promoters have the same endpoints under different paths. */
const withdrawing =
  (api: typeof merchants | typeof promoter, holderOf: (call: Call) => Holder): Module =>
  ({ db, get, post, put, del }) => {
    const accountsOf = (call: Call) => heldBy(db.bankAccounts, holderOf(call))
    const asked = (call: Call) => findOrRefuse(accountsOf(call), call.query.id, '提现账号不存在')
    // An account can have a named type that the rules do not currently pay to. With accountTypes
    // [1, 3], an account of type 2 is still listed, but is_open is false.
    const record = (account: BankAccount) => ({
      ...account,
      account_type_name: accountTypeNames[account.account_type],
      is_open: db.withdrawRules.accountTypes.includes(account.account_type),
    })
    // Keeps at most one default per holder by clearing the flag on the others. It must receive the
    // stored object itself, not a copy, because that row is told apart by identity.
    function stored(call: Call, account: BankAccount) {
      if (account.is_default)
        for (const other of accountsOf(call)) if (other !== account) other.is_default = 0
      return record(account)
    }

    // The default account comes first; the rest keep their order, as sort is stable.
    get(api.bankAccountIndex, (call) =>
      call.page(accountsOf(call).sort((a, b) => b.is_default - a.is_default)).map(record),
    )
    get(api.bankAccountView, (call) => record(asked(call)))
    post(api.bankAccountCreate, (call) =>
      stored(call, add(db.bankAccounts, { ...holderOf(call), ...readAccount(call.body) })),
    )
    // readAccount returns neither an id nor a holder, so an update cannot move an account to
    // somebody else.
    put(api.bankAccountUpdate, (call) =>
      stored(call, Object.assign(asked(call), readAccount(call.body))),
    )
    del(api.bankAccountDelete, (call) => remove(db.bankAccounts, asked(call)))

    get(api.withdrawConfig, (call) => {
      const holder = holderOf(call)
      const { isOpen, accountTypes, lowest } = db.withdrawRules
      // A shop's holder has a merchant_id; without one, the amount goes out under the promoter's
      // field name.
      const field = holder.merchant_id ? 'user_money' : 'user_brokerage'
      return {
        withdraw_is_open: isOpen ? '1' : '0',
        withdraw_account: accountTypes.map(String),
        withdraw_lowest_money: money(lowest),
        promoter: { [field]: money(availableTo(db, holder)) },
      }
    })
    post(api.withdrawCreate, (call) => askToWithdraw(db, holderOf(call), call.me(), call.body))
    get(api.withdrawList, (call) => {
      // The state arrives as text, so "0" is truthy and does select the requests in review, while
      // an empty state selects them all.
      const { state } = call.query
      const own = heldBy(db.withdrawals, holderOf(call)).reverse()
      return call
        .page(own.filter((each) => !state || String(each.state) === state))
        .map((each) => ({
          ...each,
          account_type: String(each.account_type),
          cash: money(each.cash),
        }))
    })
  }

export const modules: Module[] = [
  withdrawing(merchants, (call) => ofShop(call.myShop().id)),
  withdrawing(promoter, (call) => ofMember(call.me().id)),
  ({ get }) => get(promoter.bankNumberIndex, () => banks),
]
