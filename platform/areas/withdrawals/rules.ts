/*
 * Takes a withdrawal from request to decision, counting in cents. askToWithdraw checks the amount,
 * stores the request and books the deduction; decide later settles it exactly once. After that,
 * acceptance credits the applicant only if the target is the balance, and refusal books the amount
 * back to the holder.
 */
import { money, toCents } from '../../amounts'
import { add, findOrRefuse, nextId, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import { type Holder, withdrawnKind } from '../accounts/holders'
import { book, heldBy, logOf, totalsOf } from '../accounts/log'
import { changeAccount, notify } from '../members/rules'
import type { Member } from '../members/samples'
import { toBalance, type Withdrawal } from './samples'

/** The amount that can be withdrawn now, in cents. */
export const availableTo = (db: Db, holder: Holder) =>
  totalsOf(logOf(db, holder, withdrawnKind(holder))).held

/** The amount paid out so far, in cents. */
export const drawnBy = (db: Db, holder: Holder) =>
  heldBy(db.withdrawals, holder).reduce((sum, { state, cash }) => sum + (state === 1 ? cash : 0), 0)

type Sent = Record<string, unknown>

/**
 * Copies the details into the request, so later changes to the account do not alter where it was
 * sent. The balance needs no account; otherwise the account must belong to the holder and have a
 * type that the rules allow.
 */
function targetOf(db: Db, holder: Holder, { realname, nickname, mobile }: Member, sent: Sent) {
  if (Number(sent.account_type) === toBalance)
    return { account_type: toBalance, realname: realname || nickname, mobile, number: '' }
  const own = heldBy(db.bankAccounts, holder)
  const account = findOrRefuse(own, sent.bank_account_id, '提现账号不存在')
  if (!db.withdrawRules.accountTypes.includes(account.account_type)) refuse('暂不支持该提现方式')
  return {
    account_type: account.account_type,
    realname: account.realname,
    mobile: account.mobile,
    number: account.account_number || account.ali_number,
  }
}

/**
 * The money is deducted at once, so that it cannot be requested again while the request is in
 * review.
 */
export function askToWithdraw(db: Db, holder: Holder, applicant: Member, sent: Sent) {
  const { isOpen, lowest } = db.withdrawRules
  if (!isOpen) refuse('暂不支持提现')
  // At most two decimals, so the amount is a whole number of cents: 12.5 passes, while 12.345, -5
  // and 1e3 do not.
  if (!/^\d+(\.\d{1,2})?$/.test(text(sent.cash))) refuse('请输入正确的提现金额')
  const cash = toCents(text(sent.cash))
  // The 1 keeps a request for zero out even if the minimum is set to 0.
  if (cash < Math.max(lowest, 1)) refuse(`至少提现${money(lowest)}元`)
  if (cash > availableTo(db, holder)) refuse('超出可提现金额')
  // targetOf runs before add is called, so a refusal there leaves neither a request nor a booking.
  add(db.withdrawals, {
    ...holder,
    ...targetOf(db, holder, applicant, sent),
    withdraw_no: `TX${100000 + nextId(db.withdrawals)}`,
    applicant_id: applicant.id,
    cash,
    state: 0,
    memo: '',
    payment_date: 0,
    created_at: now(),
  })
  book(db, holder, { kind: withdrawnKind(holder), num: -cash, remark: '提现' })
}

/**
 * Refuses a request that is already settled, which keeps its money from being paid or returned
 * twice. Callers must therefore move money only after this returns.
 */
function decide(db: Db, id: unknown, verdict: Partial<Withdrawal>, title: string): Withdrawal {
  const withdrawal = findOrRefuse(db.withdrawals, id, '提现申请不存在')
  if (withdrawal.state !== 0) refuse('该申请已处理', 409)
  // The verdict is written to the row first, so the memo read here is already the reason for a
  // refusal.
  const { applicant_id, merchant_id, cash, memo } = Object.assign(withdrawal, verdict)
  const url = `/pages/${merchant_id ? 'merchant' : 'distribution'}/cash/list`
  const content = `提现金额${money(cash)}元。${memo}`
  notify(db, applicant_id, { title, content, action: 'custom', url })
  return withdrawal
}

export function acceptWithdrawal(db: Db, id: unknown) {
  const paid = decide(db, id, { state: 1, payment_date: now() }, '提现已到账')
  // For other targets nothing more is booked, since the amount was deducted at the request.
  if (paid.account_type !== toBalance) return
  const applicant = findOrRefuse(db.members, paid.applicant_id)
  changeAccount(db, applicant, 'money', paid.cash, '提现至余额')
}

export function refuseWithdrawal(db: Db, id: unknown, reason: string) {
  // Checked before decide, so that a missing reason leaves the request open.
  const memo = text(reason) || refuse('请填写原因')
  const refused = decide(db, id, { state: -1, memo }, '提现未通过')
  const num = refused.cash
  // The withdrawal carries its holder's fields and can stand in as the holder. The positive amount
  // cancels the negative one booked at the request.
  book(db, refused, { kind: withdrawnKind(refused), num, remark: '提现退回', undoes: true })
}
